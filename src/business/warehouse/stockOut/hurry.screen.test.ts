/*
 * Plays through stock-out pages in a browser with a fake backend and a fake device, mostly with
 * events in an awkward order. A test holds back a reply with app.hold, taps, types or scans in the
 * meantime, and then calls the returned function to let the reply through. Codes for the scan
 * buttons are queued in device.codes, while scan delivers a code directly. The results are read
 * from the fields and messages on the page and from the requests that reached the backend.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, press, scan, sleep, tap } from '@/testing/phone'
import { openDelivery } from '@/testing/warehouse'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
/**
 * Collects the requests of both booking addresses, grouped by address and not by time, so an empty
 * result means that neither was called.
 */
const requests = () => ['stock-out-work', 'stock-order-out-work'].flatMap(ending => app.backend.sent(ending))

test('each scanned batch gets the quantity that was typed for it, even if it is found late', async () => {
  await openDelivery(app)
  // Only the lookup for M-3002, the first line, has to wait. The second scan therefore shows its
  // batch first, although it was started later.
  const release = app.hold('get-batch-nos', 'M-3002')
  device.codes = ['{"batchNo":"P26120019"}', '{"batchNo":"P26120017"}']
  await tap('扫码添加')
  await tap('扫码添加', 1)
  await expect.element(field('批次号')).toHaveValue('P26120017')
  // The late batch arrives while the quantity of the other one is still being asked for. It has to
  // wait its turn, or the 2 would end up on the wrong line.
  release()
  await field('本次出库').fill('2')
  await tap('确定')
  await expect.element(field('批次号')).toHaveValue('P26120019')
  await field('本次出库').fill('30')
  await tap('确定')
  await expect.element(field('本次出库数量', 0)).toHaveValue('30')
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
})

test('nothing is issued that only appeared after the tap on submit', async () => {
  await openDelivery(app)
  await field('本次出库数量').fill('30')
  await field('本次出库数量', 1).fill('2')
  const release = app.hold('get-batch-nos')
  device.codes = ['{"batchNo":"P26120017"}']
  await tap('扫码添加', 1)
  // The submit starts while the batch lookup is still held. The batch appears only after the tap,
  // so the user has not seen it and must check the content again.
  press(button('保存并提交'))
  release()
  await message('内容有变动，请核对后再提交')
  await expect.element(field('批次号')).toHaveValue('P26120017')

  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P26120013')
  await message('伺服电机')
  // The first material is already listed, so there is something to issue while the second scan is
  // still pending.
  const releaseBatch = app.hold('queryItemModelShelfByCode')
  await scan('P26120017')
  press(button('出库'))
  releaseBatch()
  await message('变频控制柜')
  await message('内容有变动，请核对后再提交')
  expect(requests()).toEqual([])
  // A code that was not found does not stay in the search field.
  await scan('P0')
  await message('暂无数据')
  await expect.element(page.getByPlaceholder('批次号')).toHaveValue('P26120017')
})

test('the batches of a line are removed when its warehouse changes', async () => {
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  await message('P26120017')
  // The proposal for the new place fails, so no new list can replace the old batches. If they
  // disappear, the change of warehouse itself has removed them.
  app.backend.reply('query-work-info-app-batch', refuse(500, '系统繁忙'))
  // The first code names a shelf in W102 and leaves the batches alone. The second leads to W103,
  // and that is when they have to go.
  device.codes = ['W102-B-01&3', 'W103&1']
  await tap('扫描库位', 1)
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('成品仓/B区/B-01')
  await message('P26120017')
  await tap('扫描库位', 1)
  await message('系统繁忙')
  await expect.element(page.getByText('P26120017')).not.toBeInTheDocument()
  await expect.element(field('本次出库数量', 1)).toHaveValue('')
})

test('pieces count even if they are scanned before their list is loaded', async () => {
  await openDelivery(app)
  await tap('手动添加', 1)
  // The batch gets a quantity of 1 and then two pieces, which makes the fault at the end possible.
  await field('本次出库P26120017').fill('1')
  await tap('确定')
  const release = app.hold('get-serial-nos')
  await tap('关联序列号')
  // A total of 0 shows that the page is open while its list is still held, so both scans and the
  // confirmation come before the list.
  await message('序列号合计：0')
  await scan('{"serialNo":"P26120017-1"}')
  await scan('{"serialNo":"P26120017-2"}')
  press(button('确定'))
  release()
  await message('关联序列号（2）')
  // Gives the other line a valid quantity, so that the fault left to report is that of the batch
  // with 2 pieces for a quantity of 1.
  await field('本次出库数量').fill('30')
  await tap('保存并提交')
  await message('物料编码M-3001第1个批次关联序列号数量大于批次数量，请修改！')
})

test('a document that is scanned twice opens, and not the one that was listed before', async () => {
  const document = (stockOutNo: string) => ({ id: stockOutNo, stockOutNo, status: 'todo', customerName: `客户${stockOutNo}` })
  // The backend finds exactly one document for each search: the one with the number searched for,
  // or CK-5 if the search is empty. A single match opens by itself.
  app.backend.reply('query-sale-delivery-list', ({ body }: { body: { keyWord: string } }) => ({
    list: [document(body.keyWord || 'CK-5')],
    total: 1,
  }))
  await app.open('/pages/vantrel/kzriim/shipment/index', 'vantrel')
  const openedDocuments = () => app.backend.sent('query-work-info-app').map(query => (query as { stockOutNo: string }).stockOutNo)
  await expect.poll(openedDocuments).toEqual(['CK-5'])
  await back()
  await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
  await pause()
  // Both scans happen before the first search is answered, while CK-5 is still the listed
  // document. CK-1 must open once, and CK-5 not again.
  const release = app.hold('query-sale-delivery-list')
  await scan('{"stockOutNo":"CK-1"}')
  await scan('{"stockOutNo":"CK-1"}')
  release()
  await expect.poll(openedDocuments).toEqual(['CK-5', 'CK-1'])
  await expect.element(page.getByText('客户CK-1').last()).toBeVisible()

  // A document that was tapped before the scan does not open either.
  await back()
  await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
  // The tap on CK-1 has to wait for this reply, and the scan of CK-2 overtakes it. If the tap
  // still took effect, CK-1 would be in the list of opened documents twice.
  const releaseStrategy = app.hold('queryOneByCode/batchFifo')
  await page.getByText('客户CK-1').click()
  await scan('{"stockOutNo":"CK-2"}')
  await message('客户CK-2')
  releaseStrategy()
  await expect.poll(openedDocuments).toEqual(['CK-5', 'CK-1', 'CK-2'])
})

test('late lists and proposals change neither an open picker nor a typed quantity', async () => {
  await app.open('/pages/_pelmora/kzrfim/shipment/index', 'pelmora')
  await message('XS26121022')
  await scan('{"holderCode":"ZJ-0001"}')
  await message('变频控制柜')
  await tap('手动添加', 1)
  await page.getByText('P26120017').click()
  await tap('确定')
  const release = app.hold('get-batch-nos')
  await tap(/P26120017/, 0)
  await field('厂别').click()
  await expect.element(button('第二工厂')).toBeVisible()
  release()
  // The button is visible already, so the next expectation would pass at once. The pause gives the
  // late list time to do harm.
  await pause()
  await expect.element(button('第二工厂')).toBeVisible()
  await tap('取消')

  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  const releaseProposal = app.hold('query-work-info-app-batch')
  device.codes = ['W103&1']
  await tap('扫描库位', 1)
  // The proposal is still on its way when the 2 is typed, and its own quantity must not overwrite
  // it.
  await field('本次出库数量', 1).fill('2')
  releaseProposal()
  await pause()
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
})

test('a batch that is found while another page is open waits for its quantity until the user is back', async () => {
  await openDelivery(app)
  const release = app.hold('query-available-quantity-by-batch-no')
  device.codes = ['{"batchNo":"P26120017"}']
  await tap('扫码添加', 1)
  // Leaves for the page for choosing batches while the available quantity of the scanned batch is
  // still being looked up.
  await tap('手动添加', 1)
  await message('选择批次')
  release()
  await back()
  await expect.element(field('批次号')).toHaveValue('P26120017')
  await expect.element(button('确定')).toBeVisible()
  // This step back only closes the question for the quantity. The work page stays open, as its
  // quantity field shows.
  await back()
  await expect.element(field('批次号')).not.toBeInTheDocument()
  await expect.element(field('本次出库数量')).toBeVisible()
})

// If the list names its shelves, B1 can be told from A1 although both hold 4. If it does not, the
// quantities have to help: the lookup reports 4, which fits the second entry and not the first
// with 5.
test.each([
  ['says its places', true, 4],
  ['says only how much there is', false, 5],
])('a batch number on two shelves is issued from the right one if the list %s', async (_, isPlaced, onOther) => {
  const at = (shelfCode: string) => ({
    factoryCode: 'F1',
    warehouseCode: 'W102',
    shelfAreaCode: 'A',
    shelfCode,
    shelfName: shelfCode,
  })
  const stock = [
    { id: 's1', batchNo: 'P-1', shelfModelId: 'at-1', availableQuantity: onOther, ...(isPlaced && at('A1')) },
    { id: 's2', batchNo: 'P-1', shelfModelId: 'at-2', availableQuantity: 4, ...(isPlaced && at('B1')) },
  ]
  app.backend.reply('get-batch-nos', stock)
  app.backend.reply('query-available-quantity-by-batch-no', { ...at('B1'), availableQuantity: 4 })
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [
      {
        id: 'line-1',
        materialNo: 'M-1',
        modelName: '变频控制柜',
        stockOutQuantity: 9,
        ...at('B1'),
        shelfModelId: 'at-2',
        stockOutWorkDetailBatchVoList: [{ batchNo: 'P-1', quantity: 2 }],
      },
    ],
  })
  await openDelivery(app)
  await tap('手动添加')
  // The saved batch names no shelf itself. Its 2 belongs to the row for the shelf of the line, B1,
  // and must not appear in both rows.
  await expect.element(field('本次出库P-1', 1)).toHaveValue('2')
  await expect.element(field('本次出库P-1')).toHaveValue('0')
  await tap('确定')
  await expect.element(field('本次出库数量')).toHaveValue('2')
  // Removes the saved batch first, so that the 3 typed after the scan is the whole quantity and
  // the request holds one batch.
  await tap(/删除批次/)
  await tap('确定')
  device.codes = ['{"batchNo":"P-1"}']
  await tap('扫码添加')
  await field('本次出库').fill('3')
  await tap('确定')
  await tap('保存并提交')
  await expect.poll(requests).toHaveLength(1)
  const [line] = (requests()[0] as StockOutWorkRequest).stockOutWorkDetailCommandList
  expect(line.stockOutWorkBatchCommandList).toMatchObject([{ quantity: '3', shelfModelId: 'at-2', shelfCode: 'B1' }])
})

test('a saved quantity above the batch total is kept, and the message of a corrected fault disappears', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  const batches = [3, 2].map((quantity, at) => ({ batchNo: `P-${at}`, quantity }))
  // The batches give 3 + 2 = 5, one less than the saved 6. That is allowed, and the 6 must not be
  // replaced by the total.
  const savedQuantities = { temporaryStorageStockOutQuantity: 6, stockOutWorkDetailBatchVoList: batches }
  const replyStock = (stockQuantity: number) =>
    app.backend.reply('stock-out/query-work-info', {
      stockOutWorkDetailVoList: [
        { id: '1', materialNo: 'M-1', modelName: '变频控制柜', stockOutQuantity: 9, ...place, ...savedQuantities },
        { id: '2', materialNo: 'M-2', modelName: '输送线支架', stockOutQuantity: 9, ...place, stockQuantity },
      ],
    })
  replyStock(5)
  app.backend.reply('stock-out/stock-out-work', null)
  await openDelivery(app)
  await tap('保存并提交')
  await message('物料编码M-2出库数量应大于0，请修改！')
  await field('本次出库数量', 1).fill('1.5')
  // Only the stock differs from what the page loaded. That must not hold up the second submit, as
  // 1.5 is still covered.
  replyStock(4)
  await tap('保存并提交')
  await expect.poll(requests).toHaveLength(1)
  const [{ stockOutWorkDetailCommandList: lines }] = requests() as StockOutWorkRequest[]
  // The saved quantity is sent as the number it was, the typed one as text.
  expect(lines.map(({ currentQuantity }) => currentQuantity)).toEqual([6, '1.5'])
  await expect.element(button('保存并提交')).not.toBeInTheDocument()
  expect(page.getByText(/应大于0/).elements()).toEqual([])
})

test('a proposed quantity is kept when the stock changes, and limited to the remaining quantity', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  const line = { id: '1', materialNo: 'M-3001', modelName: '变频控制柜', stockOutQuantity: 10, ...place }
  const replyStock = (stockQuantity: number, more = {}) =>
    app.backend.reply('query-work-info-app', { stockOutWorkDetailVoList: [{ ...line, stockQuantity, ...more }] })
  const issuedQuantities = () =>
    (requests() as StockOutWorkRequest[]).map(({ stockOutWorkDetailCommandList: [{ currentQuantity }] }) => currentQuantity)
  // The refusal keeps the page open, so the same line can be submitted again and again with
  // different stock.
  app.backend.reply('stock-out/stock-out-work', refuse(400, '仓库正在盘点'))
  // Expects all quantities sent so far, not just the latest. Waiting for the button to be enabled
  // ensures that the next step does not fall into a running submit.
  const submit = async (...quantities: (number | string)[]) => {
    await tap('保存并提交')
    await expect.poll(issuedQuantities).toEqual(quantities)
    await expect.element(button('保存并提交')).toBeEnabled()
  }

  replyStock(5)
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  // The proposal is limited by the stock of 5, although 10 are still to be issued. From here on
  // the quantity stays at 5, whether the stock rises to 9 or falls to 4.
  await expect.element(field('本次出库数量')).toHaveValue('5')
  replyStock(9)
  await submit(5)
  await sleep(() => replyStock(4))
  await submit(5, 5)
  await field('本次出库数量').fill('4')
  replyStock(9)
  await submit(5, 5, '4')
  // A colleague has issued some of it.
  replyStock(9, { alreadyStockOutQuantity: 7 })
  // Now only 10 - 7 = 3 are left for the typed 4. The first tap merely reports the update, and the
  // second one reports the fault.
  await tap('保存并提交')
  await message('内容刚刚更新，请核对后再提交')
  await tap('保存并提交')
  await message('物料编码M-3001本次出库数量不可大于待出库数量，请修改！')

  replyStock(0)
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  await expect.element(field('本次出库数量')).toHaveValue('0')
  // A proposal of 0 is kept as well: the new stock of 9 does not raise it, so the submit fails on
  // the quantity.
  replyStock(9)
  await tap('保存并提交')
  await message('物料编码M-3001出库数量应大于0，请修改！')
  // Opening the page again has started a new record of requests, so the three from before no
  // longer count.
  expect(issuedQuantities()).toEqual([])
})
