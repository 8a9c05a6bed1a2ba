/*
 * Checks what becomes of a user's input when a colleague changes the same document in the
 * meantime, or when a response is lost. The user works through the page, while `callAsColleague`
 * sends requests directly to the same backend. On the next save or after `sleep()`, the page takes
 * over the newer state and merges it with the input. A save that meets changes shows
 * `changedMessage` and sends nothing until the user taps again. A document that was submitted
 * meanwhile is closed instead. The tests then compare the stored data or the recorded requests.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, press, scan, sleep, tap } from '@/testing/phone'
import { callAsColleague, label, openDelivery, openReceipt, takeDocument } from '@/testing/warehouse'
import type { BatchInStock, StockInPendingLine, StockMoveRecord, StockOutDocument, StockOutWork, StockTakeTask } from './service'

const app = useApp()
useFakeHost()
const changedMessage = '内容刚刚更新，请核对后再提交'
const agree = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const sent = (ending: string) => app.backend.sent(ending) as Record<string, never>[]
/** Body of the last request to a path. */
const lastRequest = (ending: string) => app.backend.sent(ending).at(-1) as object

/**
 * Waits for the second quantity field, so the task is loaded, and its query recorded, before a
 * colleague repeats that query.
 */
async function openStockTake() {
  await app.open('/pages/kzrim/takeTock/index')
  await page.getByText('原料仓/A区/--').click()
  await expect.element(field('盘点数量', 1)).toBeVisible()
}
/** Changes and saves the same stock take as a colleague. */
async function countAsColleague(change: (task: StockTakeTask) => unknown) {
  // Repeating the page's last query leads to the same task. It is read as stored, so input that
  // the user has not saved is missing from it.
  const task = (await callAsColleague(
    app,
    'inventoryTask/queryInventoryById',
    lastRequest('queryInventoryById'),
  )) as StockTakeTask
  change(task)
  await callAsColleague(app, 'inventoryTask/updateInventoryTask', task)
}

test('counts of two keepers for one stock take are merged, until one of them submits it', async () => {
  await openStockTake()
  await field('盘点数量').fill('170')
  await countAsColleague(({ detailList }) => {
    // The colleague changes the second line while the user's unsaved 170 is in the first, so both
    // counts can be kept.
    detailList![1].checkQuantity = 7
    detailList![1].batchNoList = [{ batchNo: 'P9', quantity: 7, serialList: [] }]
  })
  // This tap only brings in the colleague's changes and reports them. The save itself follows with
  // the next tap.
  await tap('保存')
  await message(changedMessage)
  await expect.element(field('盘点数量', 1)).toHaveValue('7')
  await message('批次号: P9')
  // A line and a batch that the user deletes are not reported as changes.
  await tap('删除批次号P9')
  await agree()
  await message('批次号删除成功')
  press(page.getByText('删除', { exact: true }).last())
  await agree()
  await message('删除成功')
  await tap('保存')
  await message('操作成功')
  const { detailList } = lastRequest('updateInventoryTask') as StockTakeTask
  // The user's count is sent as typed, as text, and the colleague's as the number 7. Batch P9 is
  // gone from the second line, but the count that came with it stays.
  expect(detailList!.slice(0, 2).map(({ checkQuantity, batchNoList }) => [checkQuantity, batchNoList])).toEqual([
    ['170', []],
    [7, []],
  ])

  // The colleague's result does not apply to the user's own count.
  await page.getByText('原料仓/A区/--').click()
  await field('盘点数量').fill('171')
  // Both change the first line here. The user's 171 wins over 180, and as the two differ,
  // `updateResults` determines the result again: 171 is below the book quantity, so 盘盈 must not be
  // taken over.
  await countAsColleague(task => Object.assign(task.detailList![0], { checkQuantity: 180, inventoryResults: '盘盈' }))
  await tap('保存')
  await message(changedMessage)
  await tap('保存')
  await message('操作成功')
  expect((lastRequest('updateInventoryTask') as StockTakeTask).detailList![0]).toMatchObject({
    checkQuantity: '171',
    inventoryResults: '盘亏',
  })

  await page.getByText('原料仓/A区/--').click()
  await field('盘点数量').fill('172')
  await countAsColleague(task => (task.inventoryState = 'counted'))
  // Taken after the colleague's save, so that only a request from the page could raise the number.
  const countBefore = sent('updateInventoryTask').length
  await tap('保存并提交')
  await message('盘点单已提交，不能再修改')
  await expect.element(page.getByLabelText('盘点数量').first()).toBeDisabled()
  await expect.element(button('保存并提交')).toBeDisabled()
  expect(sent('updateInventoryTask')).toHaveLength(countBefore)
})

test('serial numbers that two keepers find for one batch are merged', async () => {
  await openStockTake()
  // Replaces the batches of the first line with a single batch P1, so the two calls below differ
  // only in its serial numbers.
  const pieces = (serialList: string[]) => (task: StockTakeTask) =>
    (task.detailList![0].batchNoList = [{ id: 'b1', batchNo: 'P1', quantity: 3, serialList }])
  await countAsColleague(pieces(['S1', 'S2']))
  await sleep()
  await tap('关联序列号（2）')
  await page.getByPlaceholder('请输入/扫码录入').fill('S4')
  // Starting from S1 and S2, the user adds S4, while the colleague removes S2 and adds S3. Merging
  // both changes gives S1, S3 and S4. Simply joining the two lists would bring S2 back.
  await countAsColleague(pieces(['S1', 'S3']))
  await tap('确定')
  await tap('关联序列号（3）')
  await message('序列号合计：3')
  for (const piece of ['S1', 'S3', 'S4']) await message(piece)
})

test('a stock take that was submitted without a response is not submitted again', async () => {
  await openStockTake()
  await expect.element(page.getByLabelText('盘点数量')).toHaveLength(8)
  // A 0 is a valid count, so with all eight lines filled no question about uncounted lines holds
  // up the submission.
  for (const count of page.getByLabelText('盘点数量').all()) await count.fill('0')
  app.loseOnce('updateInventoryTask')
  await tap('保存并提交')
  await message('操作成功')
  await expect.element(field('盘点数量')).not.toBeInTheDocument()
  // Success was reported although the response was lost, and the single request shows that this
  // was not achieved by sending the task again.
  expect(sent('updateInventoryTask')).toHaveLength(1)
})

/**
 * The counterpart of `countAsColleague` for stock moves: reads the stored move again, changes it
 * and saves it as a whole.
 */
const moveAsColleague = async (change: (move: StockMoveRecord) => unknown) => {
  const move = (await callAsColleague(app, 'stock-move/query-stock-move', lastRequest('query-stock-move'))) as StockMoveRecord
  change(move)
  await callAsColleague(app, 'stock-move/update-stock-move', move)
}

test('lines of a stock move are recognized after each save, and a move that a colleague has submitted is read-only', async () => {
  await app.open('/pages/_pelmora/kzrfim/stockMove/index', 'pelmora')
  await page.getByText('新建').click()
  // The new move is already stored at this point, which is why the colleague can query it by the
  // page's last request.
  await field('移动数量').fill('20')
  await moveAsColleague(({ moveDetailList: lines }) => lines!.push({ itemCode: 'M-2002', moveQuantity: 9 }))
  await tap('提交')
  await message(changedMessage)
  await expect.element(field('移动数量', 1)).toHaveValue('9')
  await expect.element(field('移动数量')).toHaveValue('20')
  // The line has a new id after the colleague has saved.
  press(page.getByText('删除', { exact: true }).first())
  await expect.element(field('移动数量', 1)).not.toBeInTheDocument()
  await expect.element(button('保存')).toBeEnabled()
  await tap('保存')
  await message('保存成功！')
  // Only the colleague's line is left. The user's line was removed even though its id had changed
  // since the page first loaded it.
  expect(lastRequest('update-stock-move')).toMatchObject({ moveDetailList: [{ itemCode: 'M-2002', moveQuantity: 9 }] })

  await page.getByText('新建').click()
  await field('移动数量').fill('8')
  // A confirmed move is no longer merged with the user's 8. The page closes it for input and
  // removes the submit button.
  await moveAsColleague(move => (move.status = 'confirmed'))
  await sleep()
  await message('单据已提交，不能再修改')
  await expect.element(page.getByLabelText('移动数量').first()).toBeDisabled()
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await expect.element(page.getByText('新建')).not.toBeInTheDocument()
})

test('a batch that is added while the document is being reloaded is not sent before the user has seen it', async () => {
  await app.open('/pages/_bremoth/kzrmim/stockMove/index', 'bremoth')
  await page.getByText('新建').click()
  await expect.element(field('移动数量')).toHaveValue('50')
  // Both answers are held to fix their order: the submission is waiting for the document when the
  // scanned batch arrives, and only then does the document follow. The batch was not on the page
  // when the user tapped 提交, so it has to be shown before it is sent.
  const giveDocument = app.hold('query-stock-move')
  const giveBatch = app.hold('app/queryItemInfo')
  await scan(label({ batchNo: 'P26120001', materialNo: 'M-1001' }))
  press(button('提交'))
  giveBatch()
  await expect.element(field('移动数量', 1)).toBeVisible()
  giveDocument()
  await message(changedMessage)
  expect(sent('update-stock-move')).toEqual([])
})

test('a receipt includes the batches of a colleague, and goods are not booked twice', async () => {
  await openReceipt(app)
  await field('本次入库数量').fill('3')
  await field('本次入库数量', 1).fill('2')
  const { id: stockInId } = lastRequest('get-stock-in-pending-work') as { id: string }
  const lines = (await callAsColleague(app, 'stock-in/get-stock-in-pending-work', { id: stockInId })) as StockInPendingLine[]
  const [{ stockInDetailId, materialNo }] = lines
  // An empty `batchNoStockId` stands for a batch that is not stored yet. Changing or deleting a
  // stored one needs its id.
  const batch = { stockInDetailId, batchNoStockId: '', materialNo, deleted: false, quantity: 7, batchNo: 'B1' }
  await callAsColleague(app, 'stock-in/create-batch-no-stock', [batch])
  await sleep()
  // The quantity that was entered for goods without a batch number does not apply to the batch.
  await message('批次号: B1')
  // The first line now gets its quantity from batch B1 and has lost its own field, along with the
  // 3 entered there. So the field of the second line, with its 2, has become the first on the
  // page.
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await expect.element(page.getByText('7', { exact: true })).toBeVisible()

  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  await callAsColleague(app, 'stock-in/create-stock-in-work', {
    canEditFlag: true,
    operationType: 'confirmed',
    stockInId,
    stockInWorkDetailCommandList: lines.map(line => {
      // The colleague books all that is still open in each line. With 10 applied for and 4
      // received, that would be 6. Nothing is left for the user's own submission.
      const quantity = Number(line.applyQuantity) - Number(line.stockInQuantity)
      const command = { ...place, batchNo: null, batchNoStockId: null, quantity }
      return { stockInDetailId: line.stockInDetailId, currentQuantity: quantity, batchNoStockCommandList: [command] }
    }),
  })
  await tap('保存并提交')
  await message('该单据已没有待入库的物料')
  // The one request is the colleague's, as calls made with `callAsColleague` are recorded too. The
  // user's tap has booked nothing.
  expect(sent('create-stock-in-work')).toHaveLength(1)
  await expect.element(button('保存并提交')).toBeDisabled()
})

test('serial numbers that two keepers scan for one batch are stored once each, even after a lost response', async () => {
  await openReceipt(app)
  const asStored = async () => {
    const lines = await callAsColleague(app, 'stock-in/get-stock-in-pending-work', lastRequest('get-stock-in-pending-work'))
    return lines as StockInPendingLine[]
  }
  const [{ stockInDetailId, materialNo }] = await asStored()
  const batch = { stockInDetailId, batchNoStockId: '', materialNo, deleted: false, quantity: 5, batchNo: 'B1' }
  await callAsColleague(app, 'stock-in/create-batch-no-stock', [batch])
  // The backend assigns the id when it stores the batch, and serial numbers can refer to the batch
  // only by that id.
  const [{ id: batchNoStockId }] = (await asStored())[0].batchNoStockVOList!
  // Without an id, the command adds a serial number. With one, `deleted` becomes true and the
  // stored number is removed.
  const piece = (serialNo: string, serialNoStockId = '') => ({
    serialNo,
    serialNoStockId,
    batchNoStockId,
    deleted: !!serialNoStockId,
  })
  const pieces = async () => (await asStored())[0].batchNoStockVOList![0].serialNoStockVOList!
  await callAsColleague(app, 'stock-in/create-serial-no-stock', [piece('S1'), piece('S2')])
  await sleep()
  await tap('关联序列号（2）')
  // The colleague removes S1 and adds S3 while the user's page still shows S1 and S2.
  await callAsColleague(app, 'stock-in/create-serial-no-stock', [piece('S1', (await pieces())[0].id), piece('S3')])
  await scan(label({ serialNo: 'S3' }), label({ serialNo: 'S4' }))
  await tap('删除S2')
  await agree()
  await scan(label({ serialNo: 'S2' }))
  // The page does not know of the colleague's changes yet: S1 is still there, S3 and S4 were
  // scanned, and S2 was deleted and scanned again.
  await message('序列号合计：4')
  app.loseOnce('create-serial-no-stock')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await tap('确定')
  await tap('关联序列号（3）')
  // S1 stays deleted, as the colleague wanted. S3 was entered by both but is stored once, and the
  // second tap on 确定 has not doubled S4 or S2.
  expect((await pieces()).map(({ serialNo }) => serialNo)).toEqual(['S3', 'S4', 'S2'])
})

test('batches that two keepers enter for one line are stored once each, even after a lost response', async () => {
  await openReceipt(app)
  const lines = async () =>
    (await callAsColleague(
      app,
      'stock-in/get-stock-in-pending-work',
      lastRequest('get-stock-in-pending-work'),
    )) as StockInPendingLine[]
  const [{ stockInDetailId, materialNo }] = await lines()
  // `more` comes last in the object and so replaces the defaults. With a `batchNoStockId` the call
  // changes a stored batch, and with `deleted` as well it removes it.
  const store = (batchNo: string, quantity: number, more = {}) =>
    callAsColleague(app, 'stock-in/create-batch-no-stock', [
      { stockInDetailId, batchNoStockId: '', materialNo, deleted: false, quantity, batchNo, ...more },
    ])
  const batches = async () => (await lines())[0].batchNoStockVOList!
  await store('B1', 5)
  await store('B2', 6)
  await sleep()
  await message('批次号: B2')
  await tap('添加批次号')
  await scan(label({ batchNo: 'B3' }))
  await field('数量3').fill('7')
  const [one, other] = await batches()
  await store('B1', 50, { batchNoStockId: one.id })
  await store('B2', 6, { batchNoStockId: other.id, deleted: true })
  await tap('确定')
  await message(changedMessage)
  // The user's new B3 and the colleague's B1 remain, while B2 is gone. The user had not touched
  // B1, so its new quantity 50 replaces the 5.
  await message('批次号合计：2')
  await expect.element(field('数量1')).toHaveValue('50')
  app.loseOnce('create-batch-no-stock')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await tap('确定')
  await message('批次号: B3')
  // B3 appears once although it was sent again after the lost response.
  expect((await batches()).map(({ batchNo, quantity }) => [batchNo, Number(quantity)])).toEqual([
    ['B1', 50],
    ['B3', 7],
  ])
})

test('goods that are issued with other documents do not prevent submitting', async () => {
  await app.open('/pages/kzrim/shipment/index')
  await page.getByText('杭州智能装备有限公司').click()
  await field('本次出库数量').fill('2')
  const workBefore = (await callAsColleague(app, 'stock-out/query-work-info', lastRequest('query-work-info'))) as StockOutWork
  await callAsColleague(app, 'stock-out/stock-order-out-work', { materialNo: 'M-3002', currentQuantity: 20 })
  const workNow = await callAsColleague(app, 'stock-out/query-work-info', lastRequest('query-work-info'))
  // Makes sure that the other document has changed what the page would load. Without this
  // difference, the submission below would prove nothing.
  expect(workNow).not.toEqual(workBefore)
  await tap('保存并提交')
  await expect.poll(() => sent('stock-out/stock-out-work')).toHaveLength(1)
})

const olderBatch = 'P26120017'
const newerBatch = 'P26120018'

test('batches that two keepers select for one line are merged, and input is kept when the stock is reloaded', async () => {
  await openDelivery(app)
  await field('本次出库数量').fill('30')
  await tap('手动添加', 1)
  await field(`本次出库${olderBatch}`).fill('1')
  const stock = (await callAsColleague(app, 'stock-out/get-batch-nos', lastRequest('get-batch-nos'))) as BatchInStock[]
  // From now on each batch has only 8 available. The new stock must appear on the page without
  // clearing the 1 that was entered.
  app.backend.reply(
    'get-batch-nos',
    stock.map(batch => ({ ...batch, availableQuantity: 8 })),
  )
  await sleep()
  await expect.element(page.getByText('8', { exact: true }).first()).toBeVisible()
  await expect.element(field(`本次出库${olderBatch}`)).toHaveValue('1')
  await tap('确定')
  await message(`批次号: ${olderBatch}`)

  const { stockOutNo } = lastRequest('query-work-info') as StockOutDocument
  const { id, stockOutWorkDetailVoList: lines } = (await callAsColleague(app, 'stock-out/query-work-info', {
    stockOutNo,
  })) as StockOutWork
  // Issues goods of the same document as a colleague. `quantities` has one number for each line,
  // and `batches` go only to the lines after the first.
  const issue = (operationType: string, quantities: number[], batches: object[]) =>
    callAsColleague(app, 'stock-out/stock-out-work', {
      operationType,
      stockOutId: id,
      stockOutNo,
      stockOutWorkDetailCommandList: lines!.map((line, at) => ({
        ...line,
        currentQuantity: quantities[at],
        stockOutCreateRelationId: line.id,
        stockOutWorkBatchCommandList: at ? batches : [],
      })),
    })
  await issue('draft', [5, 2], [{ ...stock.find(({ batchNo }) => batchNo === newerBatch), id: undefined, quantity: 2 }])
  await tap('保存并提交')
  await message(changedMessage)
  await message(`批次号: ${newerBatch}`)
  // In the first line, the user's 30 wins over the colleague's 5. In the second, both batches are
  // kept, and their quantities add up: 1 of the older and 2 of the newer make 3.
  await expect.element(field('本次出库数量')).toHaveValue('30')
  await expect.element(field('本次出库数量', 1)).toHaveValue('3')

  await issue('confirmed', [30, 3], [])
  await sleep()
  await message('该单据已没有待出库的物料')
  await expect.element(button('保存并提交')).toBeDisabled()
  // Both requests are the colleague's, the draft and the confirmation. The user's tap ended with
  // the message about changes and sent none.
  expect(sent('stock-out/stock-out-work')).toHaveLength(2)
})

test('after a lost response, the user has to confirm before the same goods are issued again, on any page', async () => {
  const list = '/pages/_pelmora/kzrfim/shipment/index'
  // Enters the same quantities each time, because the question is about issuing the same goods
  // again.
  const issue = async () => {
    await field('本次出库数量').fill('10')
    await field('本次出库数量', 1).fill('1')
    await tap('保存并提交')
  }
  await app.open(list, 'pelmora')
  await page.getByText('XS26121022').click()
  app.loseOnce('stock-out/stock-out-work')
  await issue()
  await message('网络连接失败，请检查网络')
  // Opens the list afresh, so the knowledge of the unanswered submission has to outlast the page
  // on which it was made.
  await app.open(list, 'pelmora')
  await message('XS26121022')
  await scan(label({ holderCode: 'ZJ-0001' }))
  await message('10/30')
  await issue()
  await message('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？')
  await tap('取消')

  await app.open('/pages/_pelmora/kzrfim/scanOut/index', 'pelmora')
  await scan('M-3002')
  await message('输送线支架')
  await takeDocument()
  await scan('W102&1')
  // Only one quantity is entered on this page, and the question still has to come.
  await field('本次出库数量').fill('10')
  await tap('保存并提交')
  await message('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？')
  // No submission leaves this page before the user has answered the question.
  expect(sent('stock-out/stock-out-work')).toEqual([])
})
