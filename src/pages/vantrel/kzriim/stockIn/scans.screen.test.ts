/*
 * Drives the put-away page by scans against a simulated backend whose answers are held back, lost
 * or replaced, and compares the requests sent with what the page shows. Each test starts with
 * openWork. A batch that is put away takes two requests: kept reads the one that posts it, moved
 * the one that gives it a shelf.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { StockInPendingEntry } from '@/business/warehouse/live/service'
import { useApp } from '@/testing/app'
import { back, button, message, pause, scan } from '@/testing/phone'
import { label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()

/** Opens a purchase of screws and motors that waits to be put away. */
async function openWork() {
  await openInWarehouse(app, 'purchase_G3', '宁波紧固件有限公司')
  await expect.element(button('按批次入库')).toBeVisible()
}

const screws = (batchNo: string) => label({ batchNo, itemCode: 'M-2001', arrivalNo: 'DH1' })
const kept = () => app.backend.sent('insertPendingData') as StockInPendingEntry[]
const moved = () => app.backend.sent('updateShelfArea') as StockInPendingEntry[]
/**
 * hasText also matches part of a text: P-1 would find P-12 too, so batch numbers must not contain
 * one another.
 */
const entryOf = (batchNo: string) => page.getByRole('group').filter({ hasText: batchNo })
const inHand = page.getByRole('status').filter({ hasText: '当前批次' })

test('each shelf is where the batch scanned before it goes, however late the answers come', async () => {
  await openWork()
  // While the lookup of P-1 hangs, all work queued behind it waits, since inOrder starts a step
  // only when the one before has ended.
  const giveFirst = app.hold('queryBatchInfo', 'P-1')
  const giveSecond = app.hold('insertPendingData', 'P-2')
  // The last label switches to W102, but batches and shelves keep the warehouse that was set when
  // they were scanned, W101.
  await scan(screws('P-1'), 'W101-A-01&3', screws('P-2'), 'W101-B-02&3', screws('P-3'), 'W101-B&2', 'W102&1')
  await expect.element(inHand).toHaveTextContent('P-3')
  // P-2 may be answered now, yet nothing is posted: P-1 is still ahead of it.
  giveSecond()
  await pause()
  expect(kept()).toEqual([])
  giveFirst()
  await expect.poll(moved).toHaveLength(3)
  await expect.element(inHand).toHaveTextContent('P-3B区/--')
  await expect.element(entryOf('P-1')).toHaveTextContent('原料仓/A区/A-01')
  await expect.element(entryOf('P-2')).toHaveTextContent('原料仓/B区/B-02')
  expect(kept().map(({ batchNo }) => batchNo)).toEqual(['P-1', 'P-2', 'P-3'])
  // Posted without a shelf, which follows through updateShelfArea.
  expect(kept()[0]).toMatchObject({ quantity: 50, warehouseCode: 'W101', shelfAreaCode: null, shelfInfoList: [] })
  expect(moved()[1]).toEqual({
    shelfAreaCode: 'W101-B',
    shelfCode: 'W101-B-02',
    stockShelfId: expect.stringMatching(/^stockInShelf/),
    batchNoStockId: expect.stringMatching(/^batchNoStock/),
    materialNo: 'M-2001',
    modelName: '六角法兰面螺栓',
    modelSpec: 'M8×30 8.8级',
    factoryCode: 'F1',
    warehouseCode: 'W101',
    stockDetailId: kept()[1].stockDetailId,
    type: 'PURCHASE_IN',
  })
})

test('the shelf of a batch that is refused takes nothing else', async () => {
  await openWork()
  await scan('W101-A-01&3')
  await message('请先扫描批次号！')
  await scan(screws('P-1'))
  await expect.element(inHand).toHaveTextContent('P-1请扫描库位')
  await scan(label({ batchNo: 'P-9', itemCode: 'M-9999' }), 'W101-A-01&3')
  await message('前一步没有成功，刚才的条码未生效，请重新扫描')
  // Whoever walks to the shelf first has not read the message.
  await pause(1600)
  // The refused P-9 left an empty text as the current id, which matches no entry. Were P-1 still
  // in hand, this shelf would take it.
  await scan('W101-A-01&3')
  await message('请先扫描批次号！')
  // Another warehouse, no such shelf: nothing changes.
  await scan(screws('P-1'))
  await expect.element(inHand).toHaveTextContent('P-1请扫描库位')
  await scan('W102-A-01&3', 'W101-Z&2')
  await message('暂无数据')
  expect(moved()).toEqual([])
  await expect.element(inHand).toHaveTextContent('P-1请扫描库位')
  // Looked up were P-1, P-9 and P-1 again. P-9 was refused before it was posted, and the second
  // P-1 was found among the stored entries.
  expect(app.backend.sent('queryBatchInfo')).toHaveLength(3)
  // Scanned once more, a batch is only taken in hand.
  expect(kept()).toHaveLength(1)
})

test('after a lost answer the work is loaded again, and the batch is not kept twice', async () => {
  await openWork()
  const { handle } = app.backend
  // A known batch may come without its id.
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('queryBatchInfo')) return answer
    const { data, ...reply } = JSON.parse(String(answer.body))
    // JSON.stringify leaves out undefined values, so the batch arrives without the two ids and has
    // to be recognised by the rest.
    return { ...answer, body: JSON.stringify({ ...reply, data: { ...data, id: undefined, stockShelfId: undefined } }) }
  }
  app.loseOnce('insertPendingData')
  await scan(screws('P-1'))
  await message('网络连接失败，请检查网络')
  // Empties the record, so that the order checked below is that of the second scan alone.
  app.backend.calls.splice(0)
  await scan(screws('P-1'), 'W101-A-01&3')
  await expect.poll(moved).toHaveLength(1)
  const paths = app.backend.calls.map(({ path }) => path.replace(/.*\//, ''))
  expect(paths.indexOf('queryBatchInfo')).toBeGreaterThan(paths.indexOf('getStockInPendingWork'))
  await expect.element(entryOf('P-1')).toHaveTextContent('原料仓/A区/A-01')
  // 50 pieces are half a box; kept twice, the batch would make this 100/1.
  await expect.element(page.getByRole('article').first()).toHaveTextContent('本次入库数量(件/箱)50/0.5')
})

test('a batch is known again, whether its ids come as numbers or as texts', async () => {
  const line = { stockInDetailId: 101, materialNo: 'M-2001', batchNoStockVOList: [{ id: 7, batchNo: 'P-1', quantity: 5 }] }
  app.backend.reply('getStockInPendingWork', [line])
  // The line has 101 as a number, this answer has it as a text: compared strictly, P-1 would seem
  // new and be posted.
  app.backend.reply('queryBatchInfo', { ...line, stockInDetailId: '101', batchNo: 'P-1', quantity: 5 })
  await openWork()
  await scan(screws('P-1'))
  await expect.element(inHand).toHaveTextContent('P-1请扫描库位')
  expect(kept()).toEqual([])
})

test('the batch of a scanned arrival is put away as soon as its document opens', async () => {
  await openWork()
  const arrivalNo = page
    .getByText(/^CG\d+$/)
    .last()
    .element().textContent
  await back()
  await message('筛选')
  await scan(label({ arrivalNo, batchNo: 'P-5', itemCode: 'M-2001' }))
  await expect.element(inHand).toHaveTextContent('P-5请扫描库位')
  await expect.poll(kept).toMatchObject([{ batchNo: 'P-5', quantity: 50, warehouseCode: 'W101' }])
  // Deleted, it does not come back when the app starts again.
  await entryOf('P-5').getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect.element(entryOf('P-5')).not.toBeInTheDocument()
  await app.open(location.hash.slice(1), null)
  await expect.element(inHand).toHaveTextContent('请扫描批次号')
  await expect.element(button('按批次入库')).toBeVisible()
  // Gives a late posting time to show up before the list is expected to be empty.
  await pause()
  expect(kept()).toEqual([])
})
