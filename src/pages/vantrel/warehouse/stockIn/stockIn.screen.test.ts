/*
 * Drives the stock-in page through its panels, with scans mixed in, and checks the saved entries
 * and the body that is finally posted. Entries are saved one by one with insertPendingData, while
 * submitStockInWork posts the document, so an empty postedBodies shows that a warning or an error
 * stopped the posting. Changes by a colleague go to the backend directly, behind the back of the
 * open page. Most expected quantities follow from screws that count 0.01 in the second unit per
 * piece, so 50 pieces show as 50/0.5.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { StockInLine, StockInPendingEntry } from '@/business/warehouse/live/service'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, scan, tap } from '@/testing/phone'
import { reorderAnswers, callAsColleague, label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()
/**
 * Codes pushed to this device are handed out in order to the scan buttons of the page, whereas
 * scan() delivers a code without a button.
 */
const device = useFakeHost()

/** Opens a purchase that is to be put into stock: by default, one of screws and motors. */
async function openWork(supplier = '宁波紧固件有限公司', warehouse = '原料仓') {
  await openInWarehouse(app, 'purchase_G3', supplier, warehouse)
  await expect.element(button('按批次入库')).toBeVisible()
}

const screws = (batchNo: string) => label({ batchNo, itemCode: 'M-2001', arrivalNo: 'DH1' })
const savedEntries = () => app.backend.sent('insertPendingData') as StockInPendingEntry[]
const postedBodies = () => app.backend.sent('submitStockInWork')
const entryOf = (batchNo: string) => page.getByRole('group').filter({ hasText: batchNo })

test('a batch is divided between two shelves, changed, and posted with its own line only', async () => {
  await openWork()
  await tap('按批次入库')
  await field('批次号').fill('P-1')
  await tap('确定')
  await message('请点击添加确认入库数量')
  await tap('添加')
  // The field proposes what is left of the line: 500 at first, then 500 - 30 = 470 for the second
  // shelf.
  await expect.element(field('数量')).toHaveValue('500')
  await field('数量').fill('30')
  await scan('W101-A-01&3')
  await expect.element(field('库区/库位')).toHaveValue('A区/A-01')
  // Two panels are open, each with this button; -1 takes the last one, which belongs to the shelf.
  await tap('确定', -1)
  await tap('添加')
  await expect.element(field('数量')).toHaveValue('470')
  await field('数量').fill('20')
  await scan('W101-B-02&3')
  await expect.element(field('库区/库位')).toHaveValue('B区/B-02')
  await tap('确定', -1)
  await message('50/0.5')
  await tap('确定并下一项')
  await message('操作成功')
  // The next batch is a new one on the same shelves.
  await expect.element(field('批次号')).toHaveValue('')
  device.codes.push(screws('P-2'))
  await tap('扫描批次号')
  await expect.element(field('批次号')).toHaveValue('P-2')
  await tap('确定')
  await expect.element(entryOf('P-2')).toHaveTextContent('A区/A-01：30/0.3 B区/B-02：20/0.2')
  // Each batch is saved once with its total, 30 + 20 = 50, and not once per shelf. The shelf id is
  // empty because the entries are new.
  expect(savedEntries().map(({ stockShelfId, quantity }) => [stockShelfId, quantity])).toEqual([
    ['', 50],
    ['', 50],
  ])

  // A single scan does not undo the division without a question.
  await scan('W101-A-02&3')
  await message('批次P-2已分放在A区/A-01、B区/B-02，是否全部移到A区/A-02？')
  await tap('取消')
  expect(app.backend.sent('updateShelfArea')).toEqual([])
  await scan('W101-A-02&3')
  await tap('确定')
  await expect.element(entryOf('P-2')).toHaveTextContent('原料仓/A区/A-02')

  await entryOf('P-1').getByRole('button', { name: '编辑' }).click()
  await message('编辑批次号')
  await tap('删除B区/B-02')
  await tap('确定')
  await expect.element(entryOf('P-1')).toHaveTextContent('30/0.3')
  expect(savedEntries()[2]).toMatchObject({ batchNo: 'P-1', quantity: 30, shelfInfoList: [{ shelfCode: 'W101-A-01' }] })
  // The id of the stored batch marks this save as a correction of P-1, not as another batch.
  expect(savedEntries()[2].batchNoStockId).toMatch(/^batchNoStock/)

  reorderAnswers(app, 'getStockInPendingWork')
  await tap('提交')
  // Both batches belong to the screws, so their line is listed once, and the line of motors
  // without entries is left out.
  await expect.poll(postedBodies).toEqual([
    {
      idList: [savedEntries()[0].stockId],
      stockInDetailIdList: [savedEntries()[0].stockDetailId],
      factoryCode: 'F1',
      warehouseCode: 'W101',
    },
  ])
})

test('the user sees the entries of a colleague before they are posted', async () => {
  await openWork()
  await tap('提交')
  await message('请填写需要入库的数量!')
  await tap('按数量入库', 1)
  await tap('确定')
  await expect.element(page.getByRole('group')).toHaveTextContent('3/3')
  // Takes the first line of the document, while the user's own entry is on the second.
  const lines = await callAsColleague(app, 'stock-in-app/getStockInPendingWork', { id: savedEntries()[0].stockId })
  const [{ stockInDetailId: stockDetailId }] = lines as StockInLine[]
  await callAsColleague(app, 'stock-in-app/insertPendingData', {
    ...savedEntries()[0],
    stockDetailId,
    batchNo: 'P-7',
    quantity: 5,
    shelfAreaCode: 'W101-A',
    shelfCode: 'W101-A-01',
  })
  // The first attempt only brings the colleague's entry to the screen. Posting takes a second tap,
  // after the user could see it.
  await tap('提交')
  await message('内容有变动，请核对后再提交')
  await expect.element(entryOf('P-7')).toBeVisible()
  expect(postedBodies()).toEqual([])
  await tap('提交')
  // The warehouse of the colleague's entry is unknown.
  const question = '所有物料将入库到第一工厂/原料仓，是否继续？'
  await message(question)
  await tap('取消')
  // Editing the entry does not determine its warehouse either.
  await entryOf('P-7').getByRole('button', { name: '编辑' }).click()
  await expect.element(field('工厂/仓库')).toHaveValue('--')
  await tap('确定')
  await expect.element(field('工厂/仓库')).not.toBeInTheDocument()
  await tap('提交')
  await message(question)
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // The ids follow the order of the lines in the document, not the order in which the entries were
  // made.
  await expect.poll(postedBodies).toMatchObject([{ stockInDetailIdList: [stockDetailId, savedEntries()[0].stockDetailId] }])
})

test('a weight that was entered stays if the count is corrected later', async () => {
  await openWork()
  await tap('按批次入库')
  await field('批次号').fill('P-1')
  await tap('添加')
  await field('数量').fill('3')
  // Replaces the calculated 0.03 for 3 pieces.
  await field('辅数量').fill('0.5')
  await tap('确定', -1)
  await tap(/3\/0\.5/)
  // A calculated value would become 0.3 here, but the entered 0.5 has to stay.
  await field('数量').fill('30')
  await tap('确定', -1)
  await tap('确定并下一项')
  await expect.poll(savedEntries).toMatchObject([{ quantity: 30, auxiliaryQuantity: 0.5 }])
  // The mark that a weight was entered by hand serves the panel only and must not reach the
  // service.
  expect(savedEntries()[0].shelfInfoList?.[0]).not.toHaveProperty('weighed')
  // The next batch was not weighed yet.
  await expect.element(field('批次号')).toHaveValue('')
  // The next batch starts with the 30/0.5 of the previous one. Its weight counts as calculated
  // again, so 20 pieces give 0.2.
  await tap(/30\/0\.5/, -1)
  await field('数量').fill('20')
  await tap('确定', -1)
  await expect.element(page.getByText('合计')).toHaveTextContent('20/0.2')
})

test('after a lost answer or a refusal the user sees the current state of the document', async () => {
  await openWork()
  await tap('按批次入库')
  await field('批次号').fill('P-1')
  await tap('添加')
  await tap('确定', -1)
  await expect.element(button('删除--/--')).toBeVisible()
  const { handle } = app.backend
  app.backend.handle = async call => {
    const answer = await handle(call)
    // The real handler has already run, so the entry is stored although the page sees a network
    // failure.
    return call.path.endsWith('insertPendingData') ? lostAnswer : answer
  }
  await tap('确定并下一项')
  await message('网络连接失败，请检查网络')
  // Nothing is sent: the panel closes, so that the user sees the lines.
  await tap('确定并下一项')
  await message('上次操作没有收到回复，请先核对单据内容')
  await expect.element(button('确定并下一项')).not.toBeInTheDocument()
  await expect.element(entryOf('P-1')).toHaveTextContent('500/5')
  expect(savedEntries()).toHaveLength(1)

  const [{ batchNoStockVOList }] = (await callAsColleague(app, 'stock-in-app/getStockInPendingWork', {
    id: savedEntries()[0].stockId,
  })) as StockInLine[]
  // The page still shows P-1, so only the refusal of the next request reveals that it is gone.
  await callAsColleague(app, 'stock-in-app/deletePendingData', { batchNoStockId: batchNoStockVOList![0].id })
  // No batch was made current, so the shelf is for the first batch of the document, P-1.
  await scan('W101-A-01&3')
  await message('该记录已被删除，请刷新')
  await expect.element(entryOf('P-1')).not.toBeInTheDocument()
})

test('goods are posted to the warehouse they were put in, even if another one was planned', async () => {
  await openWork('宝山钢材贸易有限公司', '成品仓')
  const steel = label({ batchNo: 'P-1', itemCode: 'M-1001' })
  await scan(steel, 'W102-A-01&3', steel)
  await expect.element(entryOf('P-1')).toHaveTextContent('成品仓/A区/A-01')
  await tap('提交')
  await expect.poll(postedBodies).toMatchObject([{ warehouseCode: 'W102' }])
  // Scanning the batch again leaves it on its shelf.
  expect(savedEntries()).toHaveLength(1)
})

test('a correction keeps warehouse and shelf, and no shelf is posted for another warehouse', async () => {
  await openWork()
  // The first tap on the warehouse scan button yields W102, the second one W101.
  device.codes.push('W102&1', 'W101&1')
  await scan(screws('P-1'))
  await expect.element(entryOf('P-1')).toBeVisible()
  await tap('扫描仓库')
  await message('第一工厂/成品仓')
  // P-1 was saved for W101 but has no shelf yet, so the user is asked and may still post it to
  // W102.
  await tap('提交')
  await message('以下物料录入时选择的是其他仓库：M-2001（第一工厂/原料仓）。所有物料将入库到第一工厂/成品仓，是否继续？')
  await tap('取消')
  // A batch that is put on a shelf of this warehouse belongs to this warehouse.
  await scan('W102-A-01&3')
  await expect.element(entryOf('P-1')).toHaveTextContent('成品仓/A区/A-01')
  await tap('按数量入库', 1)
  await scan('W102-B-02&3')
  await expect.element(field('库区/库位')).toHaveValue('B区/B-02')
  await tap('确定')
  await expect.element(entryOf('B区/B-02')).toBeVisible()

  await tap('扫描仓库')
  await message('第一工厂/原料仓')
  // Both entries are confirmed unchanged while W101 is selected; they must keep W102 and their
  // shelves.
  for (const text of ['P-1', 'B区/B-02']) {
    await entryOf(text).getByRole('button', { name: '编辑' }).click()
    await expect.element(field('工厂/仓库')).toHaveValue('第一工厂/成品仓')
    await tap('确定')
    await expect.element(field('工厂/仓库')).not.toBeInTheDocument()
  }
  // The first two saves created the entries, so the corrections start at index 2. Their ids must
  // not be empty, or they would be new entries.
  expect(savedEntries().slice(2)).toMatchObject([
    { batchNoStockId: expect.stringMatching(/./), warehouseCode: 'W102', shelfCode: 'W102-A-01' },
    { stockShelfId: expect.stringMatching(/./), warehouseCode: 'W102', shelfCode: 'W102-B-02' },
  ])
  // Both entries now lie on shelves of W102. That is an error instead of a question, since a shelf
  // cannot be posted to another warehouse.
  await tap('提交')
  await message('以下物料已录入其他仓库，请切换仓库或删除后重新录入：M-2001（第一工厂/成品仓）、M-2003（第一工厂/成品仓）')
  await entryOf('P-1').getByRole('button', { name: '删除' }).click()
  await message('是否删除此次数据')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await message('删除成功')
  await expect.element(entryOf('P-1')).not.toBeInTheDocument()
  expect(postedBodies()).toEqual([])
})

test('a warehouse that failed to load is requested again, and only the last tap opens a panel', async () => {
  await openWork()
  await back()
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W101', warehouseName: '原料仓' }
  let requestCount = 0
  // The list sends the first request.
  app.backend.reply('getUserWarehouse', () => (++requestCount === 2 ? refuse(500, '服务繁忙') : place))
  await page.getByText('宁波紧固件有限公司').click()
  await message('服务繁忙')
  // A code that is scanned right after the error is refused with a message of its own.
  await pause(1600)
  const releasePlace = app.hold('getUserWarehouse')
  // Both scans and both taps below wait for the held warehouse. The scans are all carried out in
  // order, but of the taps only the last counts.
  await scan(screws('P-1'), screws('P-2'))
  await tap('按批次入库')
  await tap('按数量入库', 1)
  releasePlace()
  await message('添加数量')
  await expect.element(field('工厂/仓库')).toHaveValue('第一工厂/原料仓')
  await expect.element(field('批次号')).not.toBeInTheDocument()
  await expect.poll(savedEntries).toMatchObject([
    { batchNo: 'P-1', warehouseCode: 'W101' },
    { batchNo: 'P-2', warehouseCode: 'W101' },
  ])
})

test('the details show the quantity that is already in stock', async () => {
  await openWork('洛阳轴承销售中心')
  await tap(/更多/)
  await page.getByRole('tab', { name: '已入库明细' }).click()
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/已入库数量\(.+?\)30/)
})

test('a panel keeps the warehouse in which it was opened', async () => {
  await openWork()
  // Keeps the switch to W102 unfinished, so that the panel opens while W101 is still selected.
  const releaseAccess = app.hold('checkWarehouseAuthor')
  await scan('W102&1')
  await tap('按数量入库')
  await scan('W101-A-01&3')
  await expect.element(field('库区/库位')).toHaveValue('A区/A-01')
  // An open panel accepts shelf codes only, so this warehouse code is refused and does not start
  // another switch.
  await scan('W102&1')
  await message('请扫库位二维码')
  releaseAccess()
  await message('第一工厂/成品仓')
  await tap('确定')
  // The page has moved on to W102 by now, but the entry is saved for W101, to which its shelf
  // belongs.
  await expect.poll(savedEntries).toMatchObject([{ warehouseCode: 'W101', shelfCode: 'W101-A-01' }])
})
