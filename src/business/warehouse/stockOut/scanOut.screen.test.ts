/*
 * Drives the scan-out pages in a browser against a fake backend. A test opens the page of an
 * edition, scans a material or batch, usually takes a document, types quantities and reads fields
 * and messages. What finally counts is the request that reaches the backend, or that none does.
 * Steps within a test build on each other, since the form keeps its entries until a booking or
 * another material clears them. Some tests replace backend replies first, so that stock and saved
 * quantities have known numbers.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { field, message, pause, pick, scan, tap } from '@/testing/phone'
import { label, takeDocument } from '@/testing/warehouse'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
useFakeHost()
/** A batch of M-3001. */
const olderBatch = 'P26120017'

/**
 * Waits for a booking with a document and returns the newest one. An earlier booking already
 * satisfies the wait, so a test that saves twice has to wait for the success message before it
 * calls this.
 */
async function lastRequest() {
  await expect.poll(() => app.backend.sent('stock-out/stock-out-work').length).toBeGreaterThan(0)
  return app.backend.sent('stock-out/stock-out-work').pop() as StockOutWorkRequest
}

test('scanning another material clears the document and the batches of the previous one', async () => {
  await app.open('/pages/kzrim/scanOut/index')
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  await takeDocument()
  await expect.element(field('单据编号')).toHaveValue('XS26121022')
  await expect.element(field('单据类型')).toHaveValue('销售出库')
  await scan('W102&1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('成品仓')
  await scan(label({ batchNo: olderBatch, quantity: 3 }))
  await expect.element(field('批次数量1')).toHaveValue('3')
  // The card of the batch also fits on the narrow screen of a handheld.
  await page.viewport(320, 640)
  const card = document.querySelector('.batch-card')!
  // A difference of 0 means that no content is wider than the card. It is polled because the
  // layout may follow the new viewport with a delay.
  await expect.poll(() => card.scrollWidth - card.clientWidth).toBe(0)
  await page.viewport(390, 844)
  // Another box of the same batch.
  await scan(label({ batchNo: olderBatch, quantity: 1 }))
  // Boxes of one batch are added up in the same entry: 3 + 1 = 4.
  await expect.element(field('批次数量1')).toHaveValue('4')
  await scan(label({ batchNo: olderBatch, quantity: 1 }))
  await message('批次数量超出可用库存数量，请修改！')
  // The refused box leaves the total at 4 instead of raising it to 5.
  await expect.element(field('本次出库数量')).toHaveValue('4')
  // The tap on save also ends the input. A quantity that is cleared by it must not be sent as empty.
  await field('批次数量1').fill('9')
  await tap('保存')
  await message('批次数量超出可用库存数量，请修改！')
  // The message above shows that the check has finished, so the list can be read without polling.
  expect(app.backend.sent('stock-out/stock-out-work')).toEqual([])

  // A code that is not a material does not clear the form permanently.
  await scan('4006381333931')
  await message('物料编码不存在，请重新输入或扫码')
  // While no material is found, saving is refused, although the previous entries have not been
  // lost: they come back with M-3001 below.
  await tap('保存')
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  await expect.element(field('单据编号')).toHaveValue('XS26121022')
  await expect.element(page.getByText(olderBatch)).toBeVisible()

  await scan('M-3002')
  await message('输送线支架')
  // Unlike the unknown code, a different material that is found discards the document, the place
  // and the batches for good.
  await expect.element(field('单据编号')).toHaveValue('')
  await expect.element(field('仓库/库区/库位')).toHaveValue('')
  await expect.element(page.getByText('批次号:')).not.toBeInTheDocument()
  await tap('保存')
  await message('单据类型|单据编号不能为空，请修改！')
})

test('a batch is issued without a document, with matching quantities in two units', async () => {
  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  await message('请扫描批次号，或选择物料')
  await scan('P26120001')
  await expect.element(field('出库数量')).toHaveValue('175.5')
  await field('出库数量（辅）').fill('2')
  // Leaving the auxiliary field converts its value. One auxiliary unit equals 20 here, so 2
  // becomes 40.
  await field('出库数量').click()
  await expect.element(field('出库数量')).toHaveValue('40')
  await field('出库数量').fill('1.234')
  await tap('出库')
  await message('移出数量不能超过2位小数！')
  // The tap itself has changed the main quantity, which the user has not seen yet.
  await field('出库数量（辅）').fill('3')
  // The tap takes focus from the auxiliary field, which turns 3 into 60 before the check runs. The
  // booking stops so that the user can compare the new number.
  await tap('出库')
  await message('出库数量有变动，请核对')
  await expect.element(field('出库数量')).toHaveValue('60')
  // Neither the quantity with three decimals nor the unconfirmed 60 has been sent.
  expect(app.backend.sent('stock-order-out-work')).toEqual([])
  // Focusing a field without typing changes nothing. Converted back and forth, 33.3 would become 33.4.
  await field('出库数量').fill('33.3')
  await field('出库数量（辅）').click()
  // 33.3 / 20 = 1.665 is rounded to 1.67. Converting that back would give 33.4, so a mere change
  // of focus must not trigger it.
  await expect.element(field('出库数量（辅）')).toHaveValue('1.67')
  await field('出库数量').click()
  await expect.element(field('出库数量')).toHaveValue('33.3')
  await field('出库数量').fill('20')
  // This tap changes the auxiliary quantity to 20 / 20 = 1, but not the main one, so the booking
  // goes through without another look. The typed value is sent as text, the calculated one as a
  // number.
  await tap('出库')
  await expect
    .poll(() => app.backend.sent('stock-order-out-work'))
    .toMatchObject([
      { materialNo: 'M-1001', batchNo: 'P26120001', warehouseCode: 'W101', currentQuantity: '20', auxiliaryQuantity: 1 },
    ])
  // The next batch starts with an empty page.
  await message('请扫描批次号，或选择物料')

  // With a document, the scanned batch is issued as well, and not the oldest one.
  await scan('P26120002')
  await takeDocument()
  await field('批次数量1').fill('7')
  await tap('保存并提交')
  const { stockOutWorkDetailCommandList: lines } = await lastRequest()
  // The line total is a number summed from its batches, while the batch keeps the text that was
  // typed.
  expect(lines[0]).toMatchObject({
    currentQuantity: 7,
    stockOutWorkBatchCommandList: [{ batchNo: 'P26120002', quantity: '7' }],
  })
})

test('the user is asked when one of two coils is issued with the weight of both, also with a document', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W101', warehouseName: '原料仓' }
  // The reply has no coefficient, so neither quantity is derived from the other: 8 stays in place
  // when one of the two coils is entered.
  const coils = { batchNo: 'P26120001', availableQuantity: 8, auxiliaryStockQuantity: 2 }
  app.backend.reply('queryItemModelShelfByCode', { materialNo: 'M-1001', ...place, ...coils })
  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  await scan('P26120001')
  await field('出库数量（辅）').fill('1')
  await tap('出库')
  await message('M-1001的出库数量仍为全部库存8，是否继续？')
  await tap('取消')
  // Cancelling has kept the form, so the next attempt starts from the same entries with the
  // auxiliary quantity emptied.
  await field('出库数量（辅）').fill('')
  await tap('出库')
  await message('出库数量（辅）不能为空！')
  expect(app.backend.sent('stock-order-out-work')).toEqual([])
  await field('出库数量（辅）').fill('1')
  await takeDocument()
  await expect.element(field('批次数量1')).toHaveValue('8')
  await tap('保存并提交')
  await message('M-1001的出库数量仍为全部库存8，是否继续？')
  await tap('取消')
  await field('批次数量1').fill('7')
  // Lowering the batch to 7 leaves the 1 that was typed for the auxiliary quantity.
  await expect.element(field('出库数量（辅）')).toHaveValue('1')
  // A quantity above the stock is rejected here as well, and the auxiliary quantity does not change the batch total.
  await field('出库数量（辅）').fill('3')
  await tap('保存并提交')
  await message('移出数量（辅）不能大于库存数量（辅）！')
  // The rejected 3 has been removed from the field, so a second tap reports an empty quantity and
  // cannot slip through.
  await tap('保存并提交')
  await message('出库数量（辅）不能为空！')
  // Now it is the other way round: both coils leave, but 7 of 8 by weight. The question therefore
  // names the auxiliary quantity.
  await field('出库数量（辅）').fill('2')
  await tap('保存并提交')
  await message('M-1001的出库数量（辅）仍为全部库存2，是否继续？')
  await tap('确定')
  expect((await lastRequest()).stockOutWorkDetailCommandList[0]).toMatchObject({ currentQuantity: 7, auxiliaryQuantity: '2' })
})

test('a draft issues nothing, and its quantity is restored with the batch unless the user has typed another one', async () => {
  await app.open('/pages/kzrim/scanOut/index')
  await scan('M-3001')
  await message('变频控制柜')
  await takeDocument()
  await field('本次出库数量').fill('1')
  await tap('保存')
  await message('保存成功')

  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  const batch = field('批次数量1')
  async function scanBatch() {
    await message('请扫描批次号，或选择物料')
    await scan('P26120001')
    // The full 175.5 also appears after 7 have been saved. If the draft had been booked, 168.5
    // would be left.
    await expect.element(field('出库数量')).toHaveValue('175.5')
  }
  await scanBatch()
  await takeDocument()
  await batch.fill('7')
  await tap('保存')
  await message('保存成功')
  await scanBatch()
  await takeDocument()
  // The saved 7 comes back in the batch and in the total, replacing the 175.5 that the scan had
  // proposed.
  await expect.element(batch).toHaveValue('7')
  await expect.element(field('出库数量')).toHaveValue('7')
  // Scanning the batch again drops the document together with its batch entries, which allows a
  // quantity to be typed before a document is taken.
  await scan('P26120001')
  await expect.element(batch).not.toBeInTheDocument()
  await field('出库数量').fill('20')
  await takeDocument()
  // The 20 typed before the document was taken wins over the saved 7.
  await expect.element(batch).toHaveValue('20')
})

test('a typed quantity replaces a saved one, and scanned boxes are added to the saved batches', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  // Sets the document line that the next lookup returns. The argument adds what was saved for it,
  // as a plain quantity or as batches.
  const replySaved = (more: object) =>
    app.backend.reply('stock-out/query-work-info', {
      stockOutWorkDetailVoList: [{ id: '1', materialNo: 'M-3001', stockOutQuantity: 40, shelfModelId: '55', ...place, ...more }],
    })
  const sentLine = async () => (await lastRequest()).stockOutWorkDetailCommandList[0]

  app.backend.reply('stock-out/stock-out-work', null)
  replySaved({ temporaryStorageStockOutQuantity: 2 })
  await app.open('/pages/kzrim/scanOut/index')
  await scan('M-3001')
  await message('变频控制柜')
  // Holding the reply lets the user type 5 before the saved 2 arrives. The late answer must not
  // overwrite the input.
  const release = app.hold('stock-out/query-work-info')
  await takeDocument()
  await field('本次出库数量').fill('5')
  release()
  await tap('保存')
  await message('保存成功')
  expect((await sentLine()).currentQuantity).toBe('5')

  // P-2 was saved when 5 were in stock. The stock of P-3 is unknown, so it has no limit.
  const other = { batchNo: 'P-2', shelfModelId: '92' }
  const unlimited = { batchNo: 'P-3', shelfModelId: '93' }
  replySaved({
    stockOutWorkDetailBatchVoList: [
      { batchNo: 'P-1', quantity: 10 },
      { ...other, quantity: 5, availableQuantity: 5 },
      { ...unlimited, quantity: 28 },
    ],
  })
  // The current stock of P-1 is 30 on shelf 91. The entries for P-2 and P-3 carry a shelf but no
  // available quantity.
  app.backend.reply('get-batch-nos', [{ id: 's1', batchNo: 'P-1', shelfModelId: '91', availableQuantity: 30 }, other, unlimited])
  app.backend.reply('query-available-quantity-by-batch-no', { availableQuantity: 30 })
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  await takeDocument()
  await scan(
    'W102&1',
    label({ batchNo: 'P-1', quantity: 12 }),
    label({ batchNo: 'P-2', quantity: 3 }),
    label({ batchNo: 'P-3', quantity: 4 }),
  )
  await expect.element(field('批次数量1')).toHaveValue('22')
  // 5 + 3 = 8 is accepted although it exceeds the 5 that were stored with the saved batch as
  // available.
  await expect.element(field('批次数量2')).toHaveValue('8')
  await expect.element(field('批次数量3')).toHaveValue('32')
  await tap('保存')
  await message('保存成功')
  // 22 + 8 + 32 = 62. P-1 was saved without a shelf and takes over 91 from the scanned stock, not
  // 55 from the line.
  expect(await sentLine()).toMatchObject({
    currentQuantity: 62,
    stockOutWorkBatchCommandList: [
      { batchNo: 'P-1', quantity: 22, shelfModelId: '91' },
      { ...other, quantity: 8 },
      { ...unlimited, quantity: 32 },
    ],
  })

  // 5 were in stock when the batch was saved.
  replySaved({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P-1', quantity: 5, availableQuantity: 5 }] })
  app.backend.reply('queryItemModelShelfByCode', { materialNo: 'M-3001', batchNo: 'P-1', availableQuantity: 30, ...place })
  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  await scan('P-1')
  await takeDocument()
  await expect.element(field('批次数量1')).toHaveValue('5')
  // 20 lies above the stored 5 but within the 30 that the search returned, so the current stock
  // has to be the limit.
  await field('批次数量1').fill('20')
  await tap('保存')
  await message('保存成功')
  expect((await sentLine()).currentQuantity).toBe(20)
})

const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
test('a box is issued from the shelf on its label, even if the service returns another one', async () => {
  const line = { id: '1', materialNo: 'M-3001', stockOutQuantity: 500, ...place }
  const savedQuantities = [{ batchNo: 'P-1', quantity: 5, ...place, shelfCode: 'A-01' }]
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [{ ...line, stockOutWorkDetailBatchVoList: savedQuantities }],
  })
  // The same batch number lies on two shelves: 5 pieces on shelf 90 and 50 on shelf 91.
  const stock = [5, 50].map((availableQuantity, at) => ({ batchNo: 'P-1', shelfModelId: `9${at}`, availableQuantity }))
  app.backend.reply('get-batch-nos', stock)
  app.backend.reply('query-available-quantity-by-batch-no', { ...place, shelfCode: 'A-01', availableQuantity: 5 })
  app.backend.reply('stock-out/stock-out-work', null)
  await app.open('/pages/kzrim/scanOut/index')
  await scan('M-3001')
  await message('变频控制柜')
  await takeDocument()
  // The label names shelf 91. Its 8 pieces would exceed the 5 at A-01, which the service returns
  // for this batch, but they fit into the 50 on shelf 91.
  await scan('W102&1', label({ batchNo: 'P-1', quantity: 8, shelfModelId: '91' }))
  // The box becomes a second entry. Adding it to the first would mix two shelves under one batch
  // number.
  await expect.element(field('批次数量2')).toHaveValue('8')
  await tap('保存')
  expect((await lastRequest()).stockOutWorkDetailCommandList[0].stockOutWorkBatchCommandList).toMatchObject([
    { quantity: 5, shelfCode: 'A-01' },
    { quantity: 8, shelfModelId: '91' },
  ])
})

test('a scanned batch is limited to the stock of its shelf, even if more was saved before the shelf was selected', async () => {
  const line = { id: '1', materialNo: 'M-3001', stockOutQuantity: 500, shelfModelId: '55', ...place }
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [{ ...line, stockOutWorkDetailBatchVoList: [{ batchNo: 'P-1', quantity: 397 }] }],
  })
  app.backend.reply('get-batch-nos', [{ batchNo: 'P-1', shelfModelId: '92', availableQuantity: 12 }])
  app.backend.reply('query-available-quantity-by-batch-no', { availableQuantity: 12 })
  app.backend.reply('stock-out/stock-out-work', null)
  await app.open('/pages/kzrim/scanOut/index')
  await scan('M-3001')
  await message('变频控制柜')
  await takeDocument()
  await expect.element(field('批次数量1')).toHaveValue('397')
  // The saved 397 have no shelf yet. Once the shelf with 12 pieces is known, 397 + 3 = 400 is too
  // much, and the box is refused.
  await scan('W102-B-01&3', label({ batchNo: 'P-1', quantity: 3 }))
  await message('批次数量超出可用库存数量，请修改！')
  await tap('保存')
  // The refused scan leaves no trace: the batch keeps its 397 and is sent with shelf 55 of the
  // line, not with 92.
  expect((await lastRequest()).stockOutWorkDetailCommandList[0].stockOutWorkBatchCommandList).toMatchObject([
    { batchNo: 'P-1', quantity: 397, shelfModelId: '55' },
  ])
})

// The drafts are the quantities saved for CK-1 and CK-2, in this order. A missing entry means that
// nothing was saved for that document.
test.each<
  [string, address: string, edition: 'quondel' | 'standard', batchNo: string, drafts: number[], input: string, expected: object]
>([
  ['as its batch', '_quondel/kzrmim', 'quondel', 'P-001', [], '批次数量1', { currentQuantity: 5, auxiliaryQuantity: 10 }],
  ['over what was kept', '_quondel/kzrmim', 'quondel', '', [2], '出库数量', { currentQuantity: '5', auxiliaryQuantity: 10 }],
  ['for a material', 'kzrim', 'standard', '', [3, 2], '本次出库数量', { currentQuantity: '5' }],
])('a quantity typed %s is kept for another document', async (_, address, edition, batchNo, drafts, input, expected) => {
  // With a coefficient of 2, the typed 5 leads to an auxiliary quantity of 10.
  const stock = { availableQuantity: 10, auxiliaryStockQuantity: 20, coefficient: 2 }
  const numbers = ['CK-1', 'CK-2']
  app.backend.reply('queryItemModelShelfByCode', { materialNo: 'M-3001', batchNo, ...stock, ...place })
  app.backend.reply('getStockOutData', [{ type: 'shipment', stockOutNoList: numbers }])
  app.backend.reply('stock-out/query-work-info', ({ body }: { body: { stockOutNo: string } }) => {
    const temporaryStorageStockOutQuantity = drafts[numbers.indexOf(body.stockOutNo)]
    const line = { id: body.stockOutNo, materialNo: 'M-3001', stockOutQuantity: 30, temporaryStorageStockOutQuantity }
    return { stockOutWorkDetailVoList: [{ ...line, ...place }] }
  })
  app.backend.reply('stock-out/stock-out-work', null)
  await app.open(`/pages/${address}/scanOut/index`, edition)
  await scan('M-3001')
  await pick(field('单据类型'), '销售出库', 'CK-1')
  // Without a draft the whole stock of 10 is proposed, otherwise the draft of CK-1 is shown.
  await expect.element(field(input)).toHaveValue(String(drafts[0] ?? 10))
  await field(input).fill('5')
  await pick(field('单据编号'), 'CK-2')
  // Gives the answer for CK-2 time to arrive. In the last case it brings a draft of 2, which must
  // not replace the typed 5.
  await pause()
  await tap('保存')
  expect((await lastRequest()).stockOutWorkDetailCommandList).toMatchObject([{ id: 'CK-2', ...expected }])
})

test.each<[string, batch: string, quantity: string, fault: string]>([
  ['was emptied', '批次数量1', '', '第1个批次数量应大于0，请修改！'],
  ['was not picked', '批次数量2', '1', '第2个批次号不能为空，请修改！'],
])('bremoth: nothing is issued with a batch that %s', async (_, batch, quantity, fault) => {
  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  await scan('P26120017')
  await takeDocument()
  await field('批次数量1').fill('1')
  // Leaving the field ends the input, and the total then follows the batch.
  await userEvent.tab()
  await expect.element(field('出库数量')).toHaveValue('1')
  // The second batch entry has to be added by hand before it can be filled. It then has a quantity
  // but no batch number.
  if (batch === '批次数量2') await tap('手动添加')
  await field(batch).fill(quantity)
  await tap('保存并提交')
  await message(fault)
  expect(app.backend.sent('stock-out/stock-out-work')).toEqual([])
})

test('pelmora: another material keeps the warehouse, and only its stock there is available', async () => {
  await app.open('/pages/_pelmora/kzrfim/scanOut/index', 'pelmora')
  await scan('M-3001', 'W103&1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('线边仓')
  // The first test shows the place being emptied at this point, whereas this edition keeps W103
  // and looks up the new material there.
  await scan('M-1001')
  await message('冷轧钢板')
  await expect.element(page.getByText('36', { exact: true })).toBeVisible()
})

// An untouched form has several faults at once, and the order of the checks decides which one the
// user reads. One page starts with the quantity, the other with the document.
test.each([
  ['/pages/kzrim/scanOut/index', '本次出库数量应大于0，请修改！'],
  ['/pages/_arvelin/kzrcim/scanOut/index', '单据类型|单据编号不能为空，请修改！'],
])('the edition decides which of several faults is reported first, at %s', async (address, fault) => {
  await app.open(address)
  await tap('保存并提交')
  await message(fault)
})
