/*
 * Tests the way from the list of stock-in documents to a booked receipt, in several editions. A
 * test opens a document, fills in places, quantities or batches, submits, and then compares the
 * messages and the recorded requests. Replies set on the fake backend create the cases that its
 * own data does not offer, such as questions, lost answers and unusual batches. They have to be
 * set before the step that requests them.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, scan, sleep, tap } from '@/testing/phone'
import { afterNextCall, openReceipt } from '@/testing/warehouse'
import type { StockInWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
const confirm = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const requests = () => app.backend.sent('stock-in/create-stock-in-work') as StockInWorkRequest[]

test('one place can be applied to all lines, and the user has to confirm a warning of the service', async () => {
  await openReceipt(app)
  await tap('保存并提交')
  await message('物料编码：M-2001 请选择厂别')
  // The codes are used up one per scan: the first line gets the shelf, the second line later gets
  // the warehouse.
  device.codes = ['W102-A-01&3', 'W101&1']
  await tap('扫描库位')
  await expect.element(field('仓库/库区/库位')).toHaveValue('成品仓/A区/A-01')
  await tap('批量赋值')
  await expect.element(field('仓库/库区/库位', 2)).toHaveValue('成品仓/A区/A-01')
  // Scanned after the place was applied to all lines, so this line differs from its neighbours.
  // Its label names no area or shelf, which are shown as "--".
  await tap('扫描库位', 1)
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  // The service repeats its question until `canEditFlag` is set, so a request that was sent again
  // without the user's consent would not get through.
  app.backend.reply('stock-in/create-stock-in-work', ({ body }: { body: StockInWorkRequest }) =>
    body.canEditFlag ? {} : refuse(200, '成品仓正在盘点，是否继续入库？'),
  )
  await tap('保存')
  await message('成品仓正在盘点，是否继续入库？')
  await tap('取消')
  await expect.element(button('保存并提交')).toBeEnabled()
  await tap('保存')
  await confirm()
  await message('部分入库')
  // The first draft was cancelled and the second was questioned. Agreeing to that one sent the
  // goods a third time, as a booking and no longer as a draft.
  await expect
    .poll(() => requests().map(({ operationType, canEditFlag }) => [operationType, canEditFlag]))
    .toEqual([
      ['draft', false],
      ['draft', false],
      ['confirmed', true],
    ])
  expect(
    requests()[2].stockInWorkDetailCommandList.map(({ batchNoStockCommandList: [batch] }) => [
      batch.warehouseCode,
      batch.shelfCode,
      batch.quantity,
    ]),
  ).toEqual([
    ['W101', '', 500],
    ['W102', 'W102-A-01', 3],
  ])
})

test('the page scrolls to the line with a fault', async () => {
  const stockInShelfVO = { id: '1', factoryCode: 'F1', warehouseCode: 'W1', warehouseName: '原料仓' }
  // The quantities run from 8 down to 0, so only the last of the nine lines has a fault. The
  // batches have no number, so the quantity of the line counts and not that of the batch.
  const lines = Array.from({ length: 9 }, (_, at) => ({
    stockInDetailId: at,
    materialNo: `M${at}`,
    applyQuantity: 8,
    currentQuantity: 8 - at,
    batchNoStockVOList: [{ id: at, stockInShelfVO }],
  }))
  app.backend.reply('get-stock-in-pending-work', lines)
  await openReceipt(app)
  await tap('保存并提交')
  await message('物料编码：M8 本次入库数量不可为空或0')
  // The message alone would not prove that the user can see the line, which is the ninth in a long
  // page.
  await expect.element(field('本次入库数量', 8)).toBeInViewport()
})

test('goods without a batch number are listed beside a batch, and can be removed', async () => {
  const stockInShelfVO = { id: '1', factoryCode: 'F1', warehouseCode: 'W101', warehouseName: '原料仓' }
  // Together the batches hold 6 + 4 = 10, more than the 8 requested, although the line itself says
  // 4. All batches are received, so their total has to be checked too.
  const batches = [
    { id: 'b1', batchNo: '', quantity: 6, stockInShelfVO },
    { id: 'b2', batchNo: 'LOT-A', quantity: 4, stockInShelfVO },
  ]
  const line = { stockInDetailId: '1', materialNo: 'M1', applyQuantity: 8 }
  const replyBatches = (batchNoStockVOList: object[]) =>
    app.backend.reply('get-stock-in-pending-work', [{ ...line, currentQuantity: 4, batchNoStockVOList }])
  replyBatches(batches)
  app.backend.reply('create-batch-no-stock', null)
  await app.open('/pages/kzrim/purchase/index')
  await page.getByText('宁波紧固件有限公司').click()
  await message('无批次号')
  await tap('保存并提交')
  await message('物料编码：M1 本次入库数量必须小于等于待入库数量')
  await tap('删除无批次号')
  // Set before confirming, because the lines are loaded again after the removal. LOT-A alone has 4
  // of 8 and fits.
  replyBatches(batches.slice(1))
  await confirm()
  await expect.element(page.getByText('无批次号')).not.toBeInTheDocument()
  // A batch is removed through the same address that stores batches, with a mark on the entry.
  expect(app.backend.sent('create-batch-no-stock')).toMatchObject([[{ batchNoStockId: 'b1', deleted: true }]])
  await message('批次号: LOT-A')
})

test('entered batches replace a typed quantity, and saving them needs no second tap', async () => {
  await openReceipt(app)
  device.codes = ['W101&1']
  await tap('扫描库位')
  await tap('批量赋值')
  // Stays in the field until batches exist. From then on their total of 3 replaces the 5.
  await field('本次入库数量').fill('5')
  await tap('添加批次号')
  await page.getByPlaceholder('请输入/扫码录入').fill('B1')
  await tap('手动添加')
  await field('数量1').fill('3')
  await tap('确定')
  // Waits until the reloaded line is on the page. A submission during the reload would be turned
  // down with a request to check the data.
  await message('批次号: B1')
  await expect.element(page.getByText('3', { exact: true }).first()).toBeVisible()
  await tap('保存')
  await expect.poll(() => requests()).toHaveLength(1)
})

test('documents and arrivals are found by their business codes, and show their supplier', async () => {
  await app.open('/pages/kzrim/purchase/index')
  await message('宁波紧固件有限公司')
  // `all` does not wait for elements, so the message above has to show first that the list is
  // loaded.
  const stockInNo = page
    .getByText(/^CG2612\d+$/)
    .all()[2]
    .element().textContent
  // Clearing the search brings the first supplier back. Otherwise the check that this supplier is
  // gone would pass at once in the second round, whatever the scan did.
  for (const code of [`IM01|stockInNo|${stockInNo}`, `MC01|arrivalNo|${stockInNo}`]) {
    await scan(code)
    await expect.element(page.getByText('宁波紧固件有限公司')).not.toBeInTheDocument()
    await page.getByPlaceholder('单据编号').fill('')
    await userEvent.keyboard('{Enter}')
    await message('宁波紧固件有限公司')
  }
  await scan('SM01|id|1')
  await message('不识别此功能二维码')
  await scan(`IM01|stockInNo|${stockInNo}`)
  await page.getByText('洛阳轴承销售中心').click()
  // The field starts with what is still pending: 80 requested less 30 received.
  await expect.element(field('本次入库数量')).toHaveValue('50')
  await expect.element(page.getByText(String(stockInNo)).last()).toBeVisible()
  await expect.element(page.getByText('洛阳轴承销售中心').last()).toBeVisible()
})

test('lumbrisk: the supplier and the pending quantity are read from fields of its own', async () => {
  const supplier = page.getByText('洛阳轴承销售中心')
  await app.open('/pages/lumbrisk/kzriim/purchase/index', 'lumbrisk')
  // Each card has a button with this label, so the card is found by its supplier first.
  const card = page.getByRole('article').filter({ has: supplier })
  await card.getByRole('button', { name: '单据明细' }).click()
  await message('30/80')
  await expect.element(supplier.last()).toBeVisible()
  await tap('返回')
  await supplier.click()
  await message('30/80')
  await expect.element(supplier.last()).toBeVisible()
  device.codes = ['W101&1']
  await tap('扫描库位')
  await tap('批量赋值')
  // 60 is below the 80 requested, but above the pending 80 - 30 = 50, so it is refused.
  await field('本次入库数量').fill('60')
  await tap('保存')
  await message('物料编码：M-2002 本次入库数量必须小于等于待入库数量')
})

test('pelmora: a planned batch can be received with a lower quantity, which survives a reload of its line', async () => {
  await app.open('/pages/_pelmora/kzrfim/purchase/index', 'pelmora')
  await page.getByText('嘉兴电气有限公司').click()
  await expect.element(field('JX-2612的数量')).toHaveValue('6')
  await field('JX-2612的数量').fill('7')
  await tap('保存并提交')
  await message('物料编码：M-2004 本次入库数量必须小于等于待入库数量')
  await field('JX-2612的数量').fill('5')
  await sleep()
  await tap('保存并提交')
  const card = page.getByRole('article').filter({ hasText: '嘉兴电气有限公司' })
  await expect.element(card).toHaveTextContent('部分入库')
  // The line and its batch both carry the typed 5 instead of the planned 6. The batch keeps it as
  // text, just as it came from the field.
  expect(requests()).toMatchObject([
    { stockInWorkDetailCommandList: [{ currentQuantity: 5, batchNoStockCommandList: [{ batchNo: 'JX-2612', quantity: '5' }] }] },
  ])
})

test('a successful booking is reported even if the list fails to load afterwards', async () => {
  await app.open('/pages/_pelmora/kzrfim/purchase/index', 'pelmora')
  await page.getByText('宝山钢材贸易有限公司').click()
  await expect.element(field('本次入库数量')).toHaveValue('260.5')
  // The failure is armed after the booking has been sent, so that it hits the list loaded
  // afterwards and no earlier request.
  afterNextCall(app, 'create-stock-in-work', () => app.loseOnce('list-stock-in'))
  await tap('保存并提交')
  // Both texts have to appear in one message. If the error replaced the success, the user might
  // book the goods again.
  await message(/操作成功\s+网络连接失败/)
})

test('pelmora: the detail page lists the received batches, each with its own pieces', async () => {
  const spindles = { id: '1', materialNo: 'M-5', applyQuantity: 5, stockInQuantity: 5 }
  // One batch has two pieces and the other has null in place of a list. The button shows a count
  // for the first and none for the second.
  const batchNoStockVOList = [
    { batchNo: 'P-11', quantity: 3, serialNoStockVOList: [{ serialNo: 'ZZ-1' }, { serialNo: 'ZZ-2' }] },
    { batchNo: 'P-12', quantity: 2, serialNoStockVOList: null },
  ]
  app.backend.reply('get-stock-in-edit', { stockInDetailExpVOList: [{ ...spindles, batchNoStockVOList }] })
  await app.open('/pages/_pelmora/kzrfim/purchase/index', 'pelmora')
  await tap('单据明细')
  await message('批次号: P-12')
  await tap('关联序列号')
  await message('无关联的序列号')
  await tap('关联序列号（2）')
  await message('ZZ-2')
})

test('the page cannot be left while booking, and after a lost answer the user is asked before sending again', async () => {
  await app.open('/pages/_pelmora/kzrfim/purchase/index', 'pelmora')
  await page.getByText('宝山钢材贸易有限公司').click()
  await expect.element(field('本次入库数量')).toHaveValue('260.5')
  // The hold keeps the booking open while the test tries to leave. Once released, the call ends
  // without an answer.
  const release = app.hold('create-stock-in-work')
  app.backend.reply('stock-in/create-stock-in-work', lostAnswer)
  await tap('保存并提交')
  await expect.poll(() => button('保存并提交').element().hasAttribute('disabled')).toBe(true)
  await tap('返回')
  await back()
  // Leaving would take a moment, so an immediate check could still find the field on a page that
  // is about to close.
  await pause(300)
  await expect.element(field('本次入库数量')).toBeVisible()
  release()
  await message('网络连接失败，请检查网络')
  await tap('保存并提交')
  // After a lost answer nobody knows whether the goods were booked, and sending them again could
  // book them twice. Declining keeps the count of requests at 1.
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(requests()).toHaveLength(1)
  await tap('返回')
  await message('宝山钢材贸易有限公司')
})

test('a place applied to all lines replaces the one that is still being looked up for a line', async () => {
  await openReceipt(app, 'lumbrisk/kzriim', 'lumbrisk')
  await field('供应商').click()
  await tap('确定')
  device.codes = ['W101&1', 'W102&1']
  await tap('扫描库位')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓')
  expect(app.backend.sent('getFacStorageBySgCode')).toMatchObject([{ sgCode: 'W101', type: 'Y' }])
  // Keeps the lookup of W102 for the second line open while the place of the first line is applied
  // to all.
  const release = app.hold('getFacStorageBySgCode')
  await tap('扫描库位', 1)
  await tap('批量赋值')
  release()
  // The late answer for W102 would have shown another warehouse in the second line. The supplier
  // chosen in the first line is not passed on with the place.
  await expect.element(field('仓库/库区/库位', 2)).toHaveValue('原料仓/--/--')
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  await expect.element(field('供应商', 1)).toHaveValue('')
})
