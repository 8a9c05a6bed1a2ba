/*
 * Follows stock-out documents from the first entry to the posted request, for shipments, goods for
 * a processor and material for production. Entries are saved on the service as soon as a panel is
 * confirmed, and the posting sends what the loaded work contains, including entries of colleagues.
 * The tests therefore check two things: the messages and lines that the user sees, and the
 * recorded bodies of the saves and the posting. A colleague is simulated by calling the backend
 * directly, which leaves the open page with outdated work.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { LiveStockOutRequest, LiveStockOutWork } from '@/business/warehouse/live/service'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, tap } from '@/testing/phone'
import { reorderAnswers, chooseWarehouse, callAsColleague, openInWarehouse } from '@/testing/warehouse'

const app = useApp()

/** Opens the first document of a list. */
async function openWork(list = 'shipment_G3', warehouse = '成品仓') {
  await openInWarehouse(app, list, '单据编号', warehouse)
  // The button shows that the work is loaded. Tests that act earlier would meet an empty page.
  await expect.element(button('确认出库')).toBeVisible()
}
const sentBodies = <Body = Record<string, unknown>>(ending: string) => app.backend.sent(`stock-out/${ending}`) as Body[]
const lineOf = (materialNo: string) => page.getByRole('article').filter({ hasText: materialNo }).first()
const confirmPanel = (title: string) => panel(title).getByRole('button', { name: '确定', exact: true }).click()

test('batches and quantities are saved at once, and are posted together with those of a colleague', async () => {
  await openWork()
  // One batch has stock on two shelves.
  const place = { outFactoryCode: 'F1', outWarehouseCode: 'W102', inFactoryCode: 'F1', inWarehouseCode: 'W102' }
  // Moves 20 of P26120019 to shelf B-03, so that the same batch can be chosen twice and the two
  // choices differ only by shelf.
  const line = { itemCode: 'M-3002', batchNo: 'P26120019', moveQuantity: 20 }
  const move = { ...place, inShelfAreaCode: 'W102-B', inShelfCode: 'W102-B-03', status: 'confirmed', moveDetailList: [line] }
  // Has to happen before the panel is opened, since the panel shows the stock by shelf.
  await callAsColleague(app, 'stock-move/cerateStockMoveInfo', move)

  await lineOf('M-3002').getByRole('button', { name: '添加批次' }).click()
  // The oldest batch is recommended for the whole quantity.
  await expect.element(field('本次出库数量')).toHaveValue('30')
  // Lowering the first quantity to 24 leaves 6 of the 30 for the next choice, which is 0.6 in the
  // second unit at ten to one.
  await field('本次出库数量').fill('24')
  // The s flag lets the dot match line breaks, as batch number and shelf may stand on different
  // lines of the choice.
  await choice(/P26120019.*B-03/s).click()
  await expect.element(field('本次出库数量', 1)).toHaveValue('6')
  await expect.element(field('本次出库辅数量', 1)).toHaveValue('0.6')
  await tap(/已选批次/)
  await panel('已选批次').getByRole('button', { name: '编辑' }).nth(1).click()
  // 20/2 is the stock on shelf B-03, exactly what was moved there.
  await expect.element(panel('编辑出库数量').getByText('20/2')).toBeVisible()
  // 24 and 7 make 31, one more than the line needs. The edit panel accepts this, and the sum is
  // refused only when the whole selection is confirmed.
  await panel('编辑出库数量').getByRole('textbox').first().fill('7')
  await confirmPanel('编辑出库数量')
  await panel('已选批次').getByRole('button', { name: '关闭' }).click()
  await confirmPanel('选择批次')
  await message('所有选择批次的本次出库数量合计不可大于需出库数量')
  // 24 and 5 make 29, so less than the needed quantity is allowed.
  await field('本次出库数量', 1).fill('5')
  await confirmPanel('选择批次')
  await message('保存成功')
  await expect.element(lineOf('M-3002')).toHaveTextContent(/P26120019数量24\/2.4.*P26120019数量5\/0.5库区\/库位B区\/B-03/)

  // The colleague asks with the same body as the page, and gets the ids that an entry has to name.
  const work = (await callAsColleague(app, 'stock-out/query-work-info', sentBodies('query-work-info')[0])) as LiveStockOutWork
  const cabinets = work.stockOutWorkDetailVoList!.find(({ materialNo }) => materialNo === 'M-3001')!
  // Saved behind the back of the open page, which still shows the line without an entry.
  await callAsColleague(app, 'stock-out/update-or-save-stock-temp', {
    stockOutId: cabinets.stockOutId,
    stockOutCreateRelationId: cabinets.id,
    factoryCode: 'F1',
    warehouseCode: 'W102',
    currentQuantity: 2,
    auxiliaryCurrentQuantity: 2,
  })
  await tap('确认出库')
  // The user has to see a colleague's entry before posting it.
  await message('内容有变动，请核对后再提交')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量2/2')
  expect(sentBodies('stock-out-work')).toEqual([])
  // The message above came with the newly loaded work, so the second tap posts what the user can
  // now see.
  await tap('确认出库')
  await expect.poll(() => sentBodies('stock-out-work')).toHaveLength(1)
  // Separates the lines from the head, so that the head can be compared exactly.
  const [{ stockOutWorkDetailCommandList: postedLines, ...head }] = sentBodies<LiveStockOutRequest>('stock-out-work')
  expect(head).toEqual({ stockOutId: cabinets.stockOutId, operationType: 'confirmed', stockOutNo: 'XS26121022' })
  // The colleague's entry has no batch, so its quantity stands on the line and the list of batches
  // is empty.
  expect(postedLines[1]).toEqual({
    currentQuantity: 2,
    auxiliaryQuantity: 2,
    factoryCode: 'F1',
    warehouseCode: 'W102',
    shelfAreaCode: '',
    shelfCode: '',
    materialNo: 'M-3001',
    stockOutId: cabinets.stockOutId,
    stockOutDetailId: cabinets.stockOutDetailId,
    stockOutCreateRelationId: cabinets.id,
    stockOutWorkBatchCommandList: [],
  })
  // The line carries the sum of its batches, 24 + 5 = 29. The same batch number appears twice,
  // once for each shelf.
  expect(postedLines[0]).toMatchObject({
    currentQuantity: 29,
    stockOutWorkBatchCommandList: [
      { batchNo: 'P26120019', shelfCode: 'W102-A-01', quantity: 24 },
      { batchNo: 'P26120019', shelfCode: 'W102-B-03', quantity: 5 },
    ],
  })
  await expect.element(page.getByText('XS26121022')).toBeVisible()
})

test('goods for a processor go to the warehouse that the user has selected, whatever is proposed later', async () => {
  await openWork('outSourceIssue_G3', '原料仓')
  await expect.element(page.getByText('第一工厂/外协仓')).toBeVisible()
  // Offers only W900, while the page has already proposed 外协仓. The later loads must not bring the
  // proposal back.
  app.backend.reply('inventoryTask/queryWarehouseListByType', [{ sgCode: 'W900', sgName: '常熟外协仓' }])
  await tap(/委外仓/)
  await chooseWarehouse('常熟外协仓')
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('60')
  await confirmPanel('添加数量')
  await tap('删除')
  await message('是否删除此次批次号')
  await tap('确定')
  await message('删除成功')
  await expect.element(page.getByText('第一工厂/常熟外协仓')).toBeVisible()
  // The id is taken out so that it can be compared separately from the fields of the entry.
  const [{ stockTempStorageId, ...savedEntry }] = sentBodies('update-or-save-stock-temp')
  expect([stockTempStorageId, savedEntry]).toEqual([
    '',
    expect.objectContaining({ osWarehouseCode: 'W900', currentQuantity: 60 }),
  ])
  // The deletion names the selected warehouse too, not only the id that the service gave the
  // entry.
  expect(sentBodies('delete-stock-temp')).toEqual([
    { stockTempStorageId: expect.stringMatching(/^stockTempStorage/), osWarehouseCode: 'W900' },
  ])

  // After the user leaves and returns, the entries still go to the selected warehouse.
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('60')
  await confirmPanel('添加数量')
  // The entry has to be saved before leaving, otherwise nothing would tie the document to W900 on
  // return.
  await expect.element(button('编辑')).toBeVisible()
  await back()
  await page.getByText('单据编号').first().click()
  await expect.element(page.getByText('第一工厂/常熟外协仓')).toBeVisible()
  reorderAnswers(app, 'stock-out/query-work-info')
  await tap('确认出库')
  await expect.poll(() => sentBodies('stock-out-work')).toHaveLength(1)
  const [{ stockOutWorkDetailCommandList: lines }] = sentBodies<LiveStockOutRequest>('stock-out-work')
  // Each of the two posted lines must name W900. One line with the proposed warehouse would split
  // the goods.
  expect(lines.map(line => line.osWarehouseCode)).toEqual(['W900', 'W900'])
})

test('entries for another processor are sent only if the user confirms', async () => {
  await openWork('outSourceIssue_G3', '原料仓')
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('60')
  await confirmPanel('添加数量')
  await expect.element(button('编辑')).toBeVisible()
  // Replaced only after the entry was saved for 外协仓, so that the entry and the selection below
  // disagree.
  app.backend.reply('inventoryTask/queryWarehouseListByType', [
    { sgCode: 'W104', sgName: '外协仓' },
    { sgCode: 'W900', sgName: '常熟外协仓' },
  ])
  await tap(/委外仓/)
  await chooseWarehouse('常熟外协仓')
  await tap('确认出库')
  await message('有物料是为第一工厂/外协仓录入的，出库后将全部发往第一工厂/常熟外协仓，是否继续？')
  // Cancelling must send nothing and must not count as consent: the next tap asks again.
  await tap('取消')
  expect(sentBodies('stock-out-work')).toEqual([])
  await tap('确认出库')
  await tap('确定')
  await expect.poll(() => sentBodies('stock-out-work')).toHaveLength(1)
})

test('a processor that is proposed without a name is shown by its code', async () => {
  // Gives the codes of the processor but no names, so the button has to fall back to the codes.
  app.backend.reply('query-work-info', { defaultOsFactoryCode: 'F1', defaultOsWarehouseCode: 'W104' })
  await openWork('outSourceIssue_G3', '原料仓')
  await expect.element(button(/委外仓/)).toHaveTextContent('F1/W104')
})

test('production can get more than it requested, as far as the tenant allows', async () => {
  await openWork('producePicking_G3', '原料仓')
  await lineOf('M-1001').getByRole('button', { name: '添加数量' }).click()
  await expect.element(field('本次出库数量')).toHaveValue('20')
  // 10 of the requested 30 have been issued.
  await field('本次出库数量').fill('24')
  // 10 % of the requested 30 allows 33 in total. With the 10 already issued, 24 would make 34 and
  // is refused, while 23 reaches the limit exactly.
  await confirmPanel('添加数量')
  await message('当前出库数量已超出申请出库数量的比例10%,请重新填写')
  await field('本次出库数量').fill('23')
  await confirmPanel('添加数量')
  await expect.element(lineOf('M-1001')).toHaveTextContent('数量23/1')
})

test('stock that is reserved for lines can be released', async () => {
  await openWork()
  await tap('释放')
  // Nothing is selected yet, so this first attempt only brings up the request to choose a
  // material.
  await panel('释放预留数量').getByRole('button', { name: '释放' }).click()
  await message('请先选物料')
  await choice('M-3002').click()
  await panel('释放预留数量').getByRole('button', { name: '释放' }).click()
  await message('操作成功')
  // toMatchObject also compares the length of arrays, so this checks that one request was sent,
  // with the chosen line alone.
  expect(sentBodies('update-and-release-reserved-quantity')).toMatchObject([
    { stockOutWorkDetailCommandList: [{ materialNo: 'M-3002', factoryCode: 'F1', warehouseCode: 'W102' }] },
  ])
})
