/*
 * Drives the delivery pages of several editions with a faked backend and scanner, and checks what
 * the user sees as well as what is sent on saving. Replies and scan codes are set just before the
 * step that needs them, since `app` and `device` are shared by all tests. The steps then follow
 * the user's path, and `lastRequest` returns the body of the saved document where the sent data
 * matter. An index passed to `tap` or `field` picks one of several equal controls, counted from 0,
 * so 1 is mostly the second line.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, scan, tap } from '@/testing/phone'
import { label, openDelivery } from '@/testing/warehouse'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
/** The batches of M-3001. */
const [olderBatch, newerBatch] = ['P26120017', 'P26120018']

/**
 * Waits first, because a tap on a save button may return before the request has reached the
 * backend. If several were sent, the latest one counts.
 */
async function lastRequest() {
  await expect.poll(() => app.backend.sent('stock-out/stock-out-work').length).toBeGreaterThan(0)
  return app.backend.sent('stock-out/stock-out-work').pop() as StockOutWorkRequest
}

test('batches are selected with their quantities, and all entries stay after an error of the service', async () => {
  await openDelivery(app)
  await tap('保存并提交')
  await message('物料编码M-3002出库数量应大于0，请修改！')
  await field('本次出库数量').fill('30')
  await tap('手动添加', 1)
  await tap('确定')
  await message('请勾选需要添加的批次号!')
  await choice('全选').click()
  await tap('确定')
  await message(`批次号: ${olderBatch},${newerBatch} 不能为空或者0!`)
  // A second click on the same choice takes the selection back, so that only the batch with a
  // typed quantity is added.
  await choice('全选').click()
  // Typing a quantity also selects the batch.
  await field(`本次出库${newerBatch}`).fill('2')
  await tap('确定')
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')

  app.backend.reply('stock-out/stock-out-work', refuse(400, '仓库正在盘点'))
  await tap('保存并提交')
  await message('仓库正在盘点')
  await expect.element(field('本次出库数量')).toHaveValue('30')
  // The refused request is the one examined: the typed 30 is sent as text, while 2 is a number,
  // being computed from the selected batches.
  const { stockOutWorkDetailCommandList: lines } = await lastRequest()
  expect(
    lines.map(line => [
      line.currentQuantity,
      line.stockOutWorkBatchCommandList.map(({ batchNo, quantity }) => [batchNo, quantity]),
    ]),
  ).toEqual([
    ['30', []],
    [2, [[newerBatch, 2]]],
  ])
})

test('linking pieces or adding a batch keeps the quantities of one batch number on two shelves', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  const line = { id: '1', materialNo: 'M-1', modelName: '变频控制柜', stockOutQuantity: 40, shelfModelId: '55', ...place }
  // The saved batches carry no stock record, so the page itself has to assign the two P-1 entries
  // to the two P-1 shelves.
  const replySaved = (...quantities: number[]) => {
    const savedBatches = quantities.map(quantity => ({ batchNo: 'P-1', quantity }))
    app.backend.reply('query-work-info', { stockOutWorkDetailVoList: [{ ...line, stockOutWorkDetailBatchVoList: savedBatches }] })
  }
  replySaved(3, 2)
  // Yields the stock records 90, 91 and 92. The line's own 55 is none of them, so the expected 91
  // proves that the second entry got the second shelf.
  const stock = ['P-1', 'P-1', 'P-2'].map((batchNo, at) => ({ id: at, batchNo, shelfModelId: `9${at}`, availableQuantity: 4 }))
  app.backend.reply('get-batch-nos', stock)
  await openDelivery(app)
  await tap('关联序列号', 1)
  await expect.poll(() => app.backend.sent('get-serial-nos')).toMatchObject([{ shelfModelId: '91' }])
  // A colleague changes the saved quantities in the meantime.
  replySaved(1, 3)
  // Going back loads the document again: 1 + 3 = 4 replaces the earlier 3 + 2 = 5.
  await back()
  await expect.element(field('本次出库数量')).toHaveValue('4')
  await tap('手动添加')
  await field('本次出库P-2').fill('1')
  await tap('确定')
  // 1 + 3 + 1 = 5. If the entries were merged by their batch number, one of the two P-1 quantities
  // would be lost here.
  await expect.element(field('本次出库数量')).toHaveValue('5')
})

test('a batch that was saved for another warehouse is issued from the one in which it is selected now', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  // W103 stands after the spread and therefore overrides the W102 of `place`, for the batch but
  // not for its line.
  const savedBatches = [{ batchNo: 'P-1', quantity: 4, ...place, warehouseCode: 'W103' }]
  const line = { id: '1', materialNo: 'M-1', modelName: '变频控制柜', stockOutQuantity: 40, ...place }
  app.backend.reply('query-work-info', { stockOutWorkDetailVoList: [{ ...line, stockOutWorkDetailBatchVoList: savedBatches }] })
  // The stock names no warehouse, so the W102 expected below comes from the line. The quantity
  // stays at the saved 4, although 6 are available.
  app.backend.reply('get-batch-nos', [{ id: 1, batchNo: 'P-1', shelfModelId: '91', availableQuantity: 6 }])
  app.backend.reply('stock-out/stock-out-work', null)
  await openDelivery(app)
  await tap('手动添加')
  await expect.element(field('本次出库P-1')).toHaveValue('4')
  await tap('确定')
  await tap('保存')
  const [{ stockOutWorkBatchCommandList: sentBatches }] = (await lastRequest()).stockOutWorkDetailCommandList
  expect(sentBatches).toMatchObject([{ quantity: 4, shelfModelId: '91', warehouseCode: 'W102' }])
})

test('batch labels are scanned one after the other, and checked for their material and stock', async () => {
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  await expect.element(field('本次出库数量', 1)).toHaveValue('3')
  // The number is right but the material is not: `readBatch` compares M-3002 with the line's
  // material, because batch numbers are not unique across materials.
  device.codes = [label({ batchNo: olderBatch, materialNo: 'M-3002' })]
  await tap('扫码添加', 1)
  await message('此二维码的批次号信息 非该物料批次码或不属于此仓库')
  // Two codes are provided because 继续扫码 scans again. It gets there only with an accepted quantity:
  // 5 is refused, 1 leads on to the newer batch.
  device.codes = [label({ batchNo: olderBatch }), label({ batchNo: newerBatch })]
  await tap('扫码添加', 1)
  await field('本次出库').fill('5')
  await tap('继续扫码')
  await message(`批次：${olderBatch} 本次出库数量不可超过可用库存数量，请修改！`)
  await field('本次出库').fill('1')
  await tap('继续扫码')
  await expect.element(field('批次号')).toHaveValue(newerBatch)
  await field('本次出库').fill('1')
  await tap('确定')
  // 1 + 1 = 2 replaces the proposed 3 instead of being added to it.
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
  expect(page.getByText('批次号:').elements()).toHaveLength(2)
})

test('a business code adds its batch, unless that belongs to another material', async () => {
  // The number is given as `batchNum`, which `recordOf` uses if `batchNo` is missing. DH1 leads to
  // the material of the second line, any other number to M-3002.
  app.backend.reply('api/business/MC01', ({ body }: { body: { arrivalNo: string } }) => ({
    itemCode: body.arrivalNo === 'DH1' ? 'M-3001' : 'M-3002',
    batchNum: newerBatch,
  }))
  await openDelivery(app)
  // SX01 contains none of MC, IM and SM, so it is refused by its type before a record is
  // requested.
  device.codes = ['SX01|a|1']
  await tap('扫码添加', 1)
  await message('不识别此功能二维码')
  device.codes = ['MC01|arrivalNo|DH2']
  await tap('扫码添加', 1)
  await message('此二维码的批次号信息不属于此仓库内')
  device.codes = ['MC01|arrivalNo|DH1']
  await tap('扫码添加', 1)
  await expect.element(field('批次号')).toHaveValue(newerBatch)
  await field('本次出库').fill('2')
  await tap('确定')
  // The first line also needs a quantity above 0, or the document could not be submitted.
  await field('本次出库数量').fill('30')
  await tap('保存并提交')
  const { stockOutWorkDetailCommandList: lines } = await lastRequest()
  expect(lines[1].stockOutWorkBatchCommandList).toMatchObject([{ batchNo: newerBatch, quantity: '2' }])
})

test('goods without batches are issued with the proposed quantity, also after a change of warehouse', async () => {
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  await expect.element(field('本次出库数量')).toHaveValue('30')
  // The batch without a number only carries a quantity: `proposeBatches` takes over its 5, since
  // nobody has changed the 30 in the meantime, and the line stays without batches.
  app.backend.reply('query-work-info-app-batch', [{ batchNo: null, quantity: 5 }])
  device.codes = ['W103&1']
  await tap('扫描库位')
  // Waiting for the 5 matters, as saving earlier could still send the 30.
  await expect.element(field('本次出库数量')).toHaveValue('5')
  await tap('保存')
  const { stockOutWorkDetailCommandList: lines } = await lastRequest()
  expect(lines[0]).toMatchObject({ currentQuantity: 5, warehouseCode: 'W103', stockOutWorkBatchCommandList: [] })
})

test('a single match opens by itself in some editions, and not again after the user has gone back', async () => {
  for (const [address, account, opens] of [
    ['vantrel/kzriim', 'vantrel', true],
    ['_ostrelk/kzrwim', 'ostrelk', false],
  ] as const) {
    await app.open(`/pages/${address}/shipment/index`, account)
    await message('XS26121023')
    await scan(label({ stockOutNo: 'XS26121023' }))
    await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
    await expect.element(page.getByText('XS26121022')).not.toBeInTheDocument()
    if (opens) {
      await expect.element(page.getByText('输送线支架')).toBeVisible()
      await back()
      await expect.element(page.getByText('输送线支架')).not.toBeInTheDocument()
    }
    // A missing text proves nothing until a late opening has had time to happen. The wait covers a
    // first opening where `opens` is false, and a second one where it is true.
    await pause(300)
    expect(page.getByText('输送线支架').elements()).toHaveLength(0)
  }
})

test('pelmora: a goods carrier opens its document, in which a batch can be replaced', async () => {
  await app.open('/pages/_pelmora/kzrfim/shipment/index', 'pelmora')
  await message('XS26121022')
  // The label holds only the number of the carrier. Which document was found is shown by the
  // `stockOutNo` sent at the end.
  await scan(label({ holderCode: 'ZJ-0001' }))
  await message('变频控制柜')
  await field('本次出库数量').fill('1')
  await tap('手动添加', 1)
  await page.getByText(olderBatch).click()
  await tap('确定')
  await button(new RegExp(olderBatch), 0).click()
  await button(new RegExp(newerBatch)).click()
  await tap('确定')
  await tap(/数量:/)
  await field('本次出库').fill('1')
  await tap('确定')
  await tap('保存')
  const { stockOutNo, operationType, stockOutWorkDetailCommandList: lines } = await lastRequest()
  expect([stockOutNo, operationType]).toEqual(['XS26121022', 'draft'])
  // `toMatchObject` also compares the length of arrays, so the older batch must be gone, not just
  // joined by the newer one.
  expect(lines[1].stockOutWorkBatchCommandList).toMatchObject([{ batchNo: newerBatch, quantity: '1' }])
})
