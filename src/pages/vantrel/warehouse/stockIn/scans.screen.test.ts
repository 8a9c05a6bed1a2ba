/*
 * Drives the stock-in page with simulated scans and checks which batch is current, what the
 * entries show and which requests reach the backend. A batch is saved without a shelf by
 * insertPendingData, and its shelf follows in a separate updateShelfArea request, so the tests
 * read the two logs side by side. Answers are held, lost or replaced to show that the order of the
 * scans decides the result, not the order of the answers. Replies that the page needs while
 * loading must be set before openWork.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { StockInPendingEntry } from '@/business/warehouse/live/service'
import { useApp } from '@/testing/app'
import { back, button, message, pause, scan } from '@/testing/phone'
import { label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()

/** Opens a purchase of screws and motors that is to be put into stock. */
async function openWork() {
  await openInWarehouse(app, 'purchase_G3', '宁波紧固件有限公司')
  await expect.element(button('按批次入库')).toBeVisible()
}

const screws = (batchNo: string) => label({ batchNo, itemCode: 'M-2001', arrivalNo: 'DH1' })
/**
 * Reads the log anew on each call, so the function itself can be passed to expect.poll.
 */
const savedEntries = () => app.backend.sent('insertPendingData') as StockInPendingEntry[]
const shelfChanges = () => app.backend.sent('updateShelfArea') as StockInPendingEntry[]
const entryOf = (batchNo: string) => page.getByRole('group').filter({ hasText: batchNo })
const currentBatch = page.getByRole('status').filter({ hasText: '当前批次' })

test('each scanned shelf is for the batch scanned before it, however late the answers come', async () => {
  await openWork()
  const releaseFirstBatch = app.hold('queryBatchInfo', 'P-1')
  const releaseSecondBatch = app.hold('insertPendingData', 'P-2')
  // The suffix is the level of the place: 1 for a warehouse, 2 for an area, 3 for a shelf. The
  // switch to W102 comes last and must not affect the shelves scanned before it.
  await scan(screws('P-1'), 'W101-A-01&3', screws('P-2'), 'W101-B-02&3', screws('P-3'), 'W101-B&2', 'W102&1')
  await expect.element(currentBatch).toHaveTextContent('P-3')
  releaseSecondBatch()
  await pause()
  // P-2 is free to be saved, but it waits in the queue behind P-1, whose lookup is still held.
  expect(savedEntries()).toEqual([])
  releaseFirstBatch()
  await expect.poll(shelfChanges).toHaveLength(3)
  await expect.element(currentBatch).toHaveTextContent('P-3B区/--')
  await expect.element(entryOf('P-1')).toHaveTextContent('原料仓/A区/A-01')
  await expect.element(entryOf('P-2')).toHaveTextContent('原料仓/B区/B-02')
  expect(savedEntries().map(({ batchNo }) => batchNo)).toEqual(['P-1', 'P-2', 'P-3'])
  expect(savedEntries()[0]).toMatchObject({ quantity: 50, warehouseCode: 'W101', shelfAreaCode: null, shelfInfoList: [] })
  expect(shelfChanges()[1]).toEqual({
    shelfAreaCode: 'W101-B',
    shelfCode: 'W101-B-02',
    stockShelfId: expect.stringMatching(/^stockInShelf/),
    batchNoStockId: expect.stringMatching(/^batchNoStock/),
    materialNo: 'M-2001',
    modelName: '六角法兰面螺栓',
    modelSpec: 'M8×30 8.8级',
    factoryCode: 'F1',
    warehouseCode: 'W101',
    stockDetailId: savedEntries()[1].stockDetailId,
    type: 'PURCHASE_IN',
  })
})

test('a shelf that is scanned after a refused batch is not used for another one', async () => {
  await openWork()
  await scan('W101-A-01&3')
  await message('请先扫描批次号！')
  await scan(screws('P-1'))
  await expect.element(currentBatch).toHaveTextContent('P-1请扫描库位')
  await scan(label({ batchNo: 'P-9', itemCode: 'M-9999' }), 'W101-A-01&3')
  await message('前一步没有成功，刚才的条码未生效，请重新扫描')
  // The user may scan the shelf before reading the message.
  await pause(1600)
  // The failed P-9 leaves no current batch. Without that, this shelf would be used for P-1.
  await scan('W101-A-01&3')
  await message('请先扫描批次号！')
  // A shelf of another warehouse and an unknown one change nothing.
  await scan(screws('P-1'))
  await expect.element(currentBatch).toHaveTextContent('P-1请扫描库位')
  await scan('W102-A-01&3', 'W101-Z&2')
  await message('暂无数据')
  expect(shelfChanges()).toEqual([])
  await expect.element(currentBatch).toHaveTextContent('P-1请扫描库位')
  // One lookup each for P-1, P-9 and P-1 again: a batch is looked up before it is compared with
  // the stored entries.
  expect(app.backend.sent('queryBatchInfo')).toHaveLength(3)
  // Scanning a saved batch again only makes it the current one.
  expect(savedEntries()).toHaveLength(1)
})

test('after a lost answer the work is loaded again, and the batch is not saved twice', async () => {
  await openWork()
  const { handle } = app.backend
  // The service may return a known batch without its id.
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('queryBatchInfo')) return answer
    const { data, ...reply } = JSON.parse(String(answer.body))
    // JSON.stringify drops keys that are undefined, so the page has to recognise P-1 without these
    // ids.
    return { ...answer, body: JSON.stringify({ ...reply, data: { ...data, id: undefined, stockShelfId: undefined } }) }
  }
  app.loseOnce('insertPendingData')
  await scan(screws('P-1'))
  await message('网络连接失败，请检查网络')
  // Empties the log, so that the order checked below covers only requests sent after the failure.
  app.backend.calls.splice(0)
  await scan(screws('P-1'), 'W101-A-01&3')
  await expect.poll(shelfChanges).toHaveLength(1)
  const paths = app.backend.calls.map(({ path }) => path.replace(/.*\//, ''))
  expect(paths.indexOf('queryBatchInfo')).toBeGreaterThan(paths.indexOf('getStockInPendingWork'))
  await expect.element(entryOf('P-1')).toHaveTextContent('原料仓/A区/A-01')
  await expect.element(page.getByRole('article').first()).toHaveTextContent('本次入库数量(件/箱)50/0.5')
})

test('a stored batch is recognised whether its ids are numbers or strings', async () => {
  const line = { stockInDetailId: 101, materialNo: 'M-2001', batchNoStockVOList: [{ id: 7, batchNo: 'P-1', quantity: 5 }] }
  app.backend.reply('getStockInPendingWork', [line])
  // The line id is the number 101 in the document and the string '101' here. A strict comparison
  // would not match them.
  app.backend.reply('queryBatchInfo', { ...line, stockInDetailId: '101', batchNo: 'P-1', quantity: 5 })
  await openWork()
  await scan(screws('P-1'))
  await expect.element(currentBatch).toHaveTextContent('P-1请扫描库位')
  expect(savedEntries()).toEqual([])
})

test('the batch of a scanned arrival is saved as soon as its document opens', async () => {
  await openWork()
  // The label must carry the number of this very document, so it is read from the page.
  const arrivalNo = page
    .getByText(/^CG\d+$/)
    .last()
    .element().textContent
  await back()
  await message('筛选')
  await scan(label({ arrivalNo, batchNo: 'P-5', itemCode: 'M-2001' }))
  await expect.element(currentBatch).toHaveTextContent('P-5请扫描库位')
  await expect.poll(savedEntries).toMatchObject([{ batchNo: 'P-5', quantity: 50, warehouseCode: 'W101' }])
  // A deleted batch does not return when the app starts again.
  await entryOf('P-5').getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect.element(entryOf('P-5')).not.toBeInTheDocument()
  // Opens the same address again. The scanned batch must have been removed from the page query by
  // now, or it would be saved once more.
  await app.open(location.hash.slice(1), null)
  await expect.element(currentBatch).toHaveTextContent('请扫描批次号')
  await expect.element(button('按批次入库')).toBeVisible()
  // Gives an unwanted save time to be sent; the check below would otherwise pass too early.
  await pause()
  expect(savedEntries()).toEqual([])
})
