/*
 * Drives the stock-out pages of several document kinds in a browser, against a faked backend and a
 * faked device, and checks both what the page shows and which requests the backend received. Each
 * test starts with `openWork`, which leaves the page in one document and one warehouse, then acts
 * through taps, scans and typed quantities. Colleagues' requests go straight to the backend, so
 * the page learns of them only when it asks again. Answers that are held back, refused or lost
 * bring about the awkward orders of events.
 */
import { lost, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { LiveStockOutRequest, StockOutLine } from '@/business/warehouse/live/service'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, scan, tap } from '@/testing/phone'
import { colleague, label } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
const base = 'iwms/iim/web/stock-out/'

/**
 * The factory has to be picked first; the warehouse is then chosen by its name in the same panel.
 */
async function chooseWarehouse(name: string) {
  await panel('选择工厂/仓库').getByRole('button', { name: '第一工厂' }).click()
  await panel('选择工厂/仓库').getByRole('button', { name }).click()
}

/** Opens the first document of a kind, in a warehouse of the first factory. */
async function openWork(folder = 'shipment_G3', warehouse = '成品仓') {
  await app.open(`/pages/vantrel/kzriim/${folder}/index`, 'vantrel')
  // Takes whichever document is listed first, so the numbers expected in the tests depend on the
  // backend's data and their order.
  await page.getByText('单据编号').first().click()
  await chooseWarehouse(warehouse)
  // Waits for the button, so that a test does not act on a page that is still loading.
  await expect.element(button('确认出库')).toBeVisible()
}

/**
 * Request bodies by the ending of a path below `stock-out/`. The type parameter is only a cast;
 * nothing checks the bodies against it.
 */
const sent = <Body = Record<string, unknown>>(ending: string) => app.backend.sent(`stock-out/${ending}`) as Body[]
const lineOf = (materialNo: string) => page.getByRole('article').filter({ hasText: materialNo }).first()
const panel = (title: string) => page.getByRole('dialog', { name: title })
/**
 * The exact name keeps a button whose label merely contains these characters from matching too.
 */
const keep = (title: string) => panel(title).getByRole('button', { name: '确定', exact: true }).click()

test('batches and quantities are kept at once, a colleague adds one, and all are posted together', async () => {
  await openWork()
  // One batch lies on two shelves.
  const place = { outFactoryCode: 'F1', outWarehouseCode: 'W102', inFactoryCode: 'F1', inWarehouseCode: 'W102' }
  const line = { itemCode: 'M-3002', batchNo: 'P26120019', moveQuantity: 20 }
  const move = { ...place, inShelfAreaCode: 'W102-B', inShelfCode: 'W102-B-03', status: 'confirmed', moveDetailList: [line] }
  // Done before the batch panel is opened, since the choice of B-03 further down needs this stock.
  await colleague(app, 'stock-move/cerateStockMoveInfo', move)

  await lineOf('M-3002').getByRole('button', { name: '添加批次' }).click()
  // The oldest batch is recommended for all of the need.
  await expect.element(field('本次出库数量')).toHaveValue('30')
  await field('本次出库数量').fill('24')
  await choice(/P26120019.*B-03/s).click()
  // The second shelf is proposed for what the first leaves open: 30 - 24 = 6, which is 0.6 in the
  // auxiliary unit at ten to one.
  await expect.element(field('本次出库数量', 1)).toHaveValue('6')
  await expect.element(field('本次出库辅数量', 1)).toHaveValue('0.6')
  await tap(/已选批次/)
  await panel('已选批次').getByRole('button', { name: '编辑' }).nth(1).click()
  await expect.element(panel('编辑出库数量').getByText('20/2')).toBeVisible()
  // The shelf holds 20, so 7 is accepted here. Only keeping the whole choice adds up the shelves:
  // 24 + 7 = 31 is more than the 30 needed.
  await panel('编辑出库数量').getByRole('textbox').first().fill('7')
  await keep('编辑出库数量')
  await panel('已选批次').getByRole('button', { name: '关闭' }).click()
  await keep('选择批次')
  await message('所有选择批次的本次出库数量合计不可大于需出库数量')
  // 24 + 5 = 29 stays below the need, and less than the need may be kept.
  await field('本次出库数量', 1).fill('5')
  await keep('选择批次')
  await message('保存成功')
  await expect.element(lineOf('M-3002')).toHaveTextContent(/P26120019数量24\/2.4.*P26120019数量5\/0.5库区\/库位B区\/B-03/)

  // Repeats the page's own first query to learn the ids of the lines, which the colleague's entry
  // and the expected bodies need.
  const [{ stockOutWorkDetailVoList: lines }] = [
    (await colleague(app, `${base}query-work-info`, sent('query-work-info')[0])) as { stockOutWorkDetailVoList: StockOutLine[] },
  ]
  const cabinets = lines.find(({ materialNo }) => materialNo === 'M-3001')!
  await colleague(app, `${base}update-or-save-stock-temp`, {
    stockOutId: cabinets.stockOutId,
    stockOutCreateRelationId: cabinets.id,
    factoryCode: 'F1',
    warehouseCode: 'W102',
    currentQuantity: 2,
    auxiliaryCurrentQuantity: 2,
  })
  await tap('确认出库')
  // He has to see what a colleague entered before he posts it.
  await message('内容有变动，请核对后再提交')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量2/2')
  // The first press only brought in the colleague's entry; nothing may have been posted by it.
  expect(sent('stock-out-work')).toEqual([])
  await tap('确认出库')
  await expect.poll(() => sent('stock-out-work')).toHaveLength(1)
  const [{ stockOutWorkDetailCommandList: posted, ...head }] = sent<LiveStockOutRequest>('stock-out-work')
  expect(head).toEqual({ stockOutId: cabinets.stockOutId, operationType: 'confirmed', stockOutNo: 'XS26121022' })
  // Goods entered without a batch are posted with empty shelf codes and an empty batch list.
  // `toEqual` also fails on a field too many.
  expect(posted[1]).toEqual({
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
  // The line carries the sum of its batches, 24 + 5 = 29, and one batch on two shelves stays two
  // entries.
  expect(posted[0]).toMatchObject({
    currentQuantity: 29,
    stockOutWorkBatchCommandList: [
      { batchNo: 'P26120019', shelfCode: 'W102-A-01', quantity: 24 },
      { batchNo: 'P26120019', shelfCode: 'W102-B-03', quantity: 5 },
    ],
  })
  await expect.element(page.getByText('XS26121022')).toBeVisible()
})

test('each scanned batch gets its panel in the order of the scans, and what is typed stays', async () => {
  await openWork()
  // Only the first batch's answer is held, so the second one's may come earlier. Still no panel
  // may open until the first is released.
  const giveFirst = app.hold('query-out-batch-info', 'P26120017')
  // Held until 2 has been typed, to show that a late proposal does not overwrite it.
  const giveProposal = app.hold('query-wait-out-quantity')
  await scan(label({ batchNo: 'P26120017', materialNo: 'M-3001' }), 'P26120020')
  await pause()
  expect(panel('添加批次号').elements()).toHaveLength(0)
  giveFirst()
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120017')
  await field('本次出库数量').fill('2')
  giveProposal()
  await pause()
  await expect.element(field('本次出库数量')).toHaveValue('2')
  // Another batch of another material in its place brings its own units and quantities.
  await scan(label({ batchNo: 'P26120019' }))
  await expect.element(field('本次出库数量')).toHaveValue('30')
  await expect.element(panel('添加批次号').getByText('库存(件/箱)')).toBeVisible()
  // With the panel open, a scanned shelf fills in the place: this code returns as `shelfCode` in
  // the request checked below.
  await scan('W102-A-01&3')
  await field('本次出库数量').fill('31')
  await keep('添加批次号')
  await message('本次出库数量不可大于待出库数量')
  await field('本次出库数量').fill('10')
  await keep('添加批次号')
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120020')
  // The other batch of the line counts.
  await expect.element(field('本次出库数量')).toHaveValue('20')
  await keep('添加批次号')
  await expect.element(lineOf('M-3002')).toHaveTextContent(/P26120019数量10\/1.*P26120020数量20\/2/)
  // This call lies below `stock-out-app/`, which `sent` does not cover. The 10 pieces become 1 in
  // the auxiliary unit.
  expect(app.backend.sent('stock-out-app/update-or-save-single-batch-no-temp')[0]).toMatchObject({
    batchNo: 'P26120019',
    materialNo: 'M-3002',
    shelfCode: 'W102-A-01',
    quantity: 10,
    auxiliaryQuantity: 1,
    inventoryTypeCode: 'NORMAL',
    createRelationIdList: [expect.stringMatching(/^stockOutWork/), expect.stringMatching(/^stockOutWork/)],
  })
})

test('another warehouse has its own lines and entries, and the one scanned last holds', async () => {
  await openWork('producePicking_G3', '原料仓')
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('80')
  await keep('添加数量')
  await message('操作成功')
  await expect.element(button('编辑')).toBeVisible()

  // The check of the first scan is held, so the second scan and the tap both have to wait for it.
  const giveFirst = app.hold('checkWarehouseAuthor', 'W102')
  await scan('W102&1', 'W103&1')
  // Whoever goes on at once works in the warehouse that was scanned before.
  await tap('添加批次')
  await pause()
  expect(panel('选择批次').elements()).toHaveLength(0)
  giveFirst()
  await expect.element(page.getByText('第一工厂/线边仓')).toBeVisible()
  await expect.element(panel('选择批次')).toBeVisible()
  // Exactly one query, and for W103: the waiting tap did not load batches for W102 or for the
  // warehouse before.
  await expect.poll(() => sent('get-app-batch-nos')).toMatchObject([{ warehouseCode: 'W103' }])
  await panel('选择批次').getByRole('button', { name: '关闭' }).click()
  await expect.element(button('编辑')).not.toBeInTheDocument()
  await tap('确认出库')
  await message('无物料需要出库，请先维护出库数据')
  await tap(/线边仓/)
  await chooseWarehouse('原料仓')
  // The entry made at the start shows again, so changing the warehouse hid it without deleting it.
  await expect.element(button('编辑')).toBeVisible()
})

test('a transfer leaves its own warehouse only', async () => {
  await openWork('allotStockOut_G3', '成品仓')
  await message('当前仓库非单据拨出仓库')
  await message('暂无数据')
  device.codes = ['W101-A&2', 'W101&1']
  await tap('扫描仓库')
  await tap('扫描仓库')
  await expect.element(page.getByText('尼龙 PA66')).toBeVisible()
})

test('goods for a processor go to the warehouse that the user has chosen, whatever is proposed later', async () => {
  await openWork('outSourceIssue_G3', '原料仓')
  await expect.element(page.getByText('第一工厂/外协仓')).toBeVisible()
  // Replaces the list after the page has proposed its own warehouse, so that a different one can
  // be chosen.
  app.backend.reply('inventoryTask/queryWarehouseListByType', [{ sgCode: 'W900', sgName: '常熟外协仓' }])
  await tap(/委外仓/)
  await chooseWarehouse('常熟外协仓')
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('60')
  await keep('添加数量')
  await tap('删除')
  await message('是否删除此次批次号')
  await tap('确定')
  await message('删除成功')
  // Adding and deleting an entry must not bring the proposed warehouse back.
  await expect.element(page.getByText('第一工厂/常熟外协仓')).toBeVisible()
  // A new entry is sent with an empty id. The delete request below carries an id of the backend's
  // form, and the chosen warehouse again.
  const [{ stockTempStorageId, ...kept }] = sent('update-or-save-stock-temp')
  expect([stockTempStorageId, kept]).toEqual(['', expect.objectContaining({ osWarehouseCode: 'W900', currentQuantity: 60 })])
  expect(sent('delete-stock-temp')).toEqual([
    { stockTempStorageId: expect.stringMatching(/^stockTempStorage/), osWarehouseCode: 'W900' },
  ])
})

test('a production may get more than it asked for, as far as the tenant allows', async () => {
  await openWork('producePicking_G3', '原料仓')
  await lineOf('M-1001').getByRole('button', { name: '添加数量' }).click()
  await expect.element(field('本次出库数量')).toHaveValue('80')
  // The limit is 80 plus 10%, thus 88: 89 is refused, and 88 itself is still allowed.
  await field('本次出库数量').fill('89')
  await keep('添加数量')
  await message('当前出库数量已超出申请出库数量的比例10%,请重新填写')
  await field('本次出库数量').fill('88')
  await keep('添加数量')
  await expect.element(lineOf('M-1001')).toHaveTextContent('数量88/4')
})

test('a refused entry stays open, and after a lost answer nothing is sent before the work is loaded again', async () => {
  await openWork()
  await lineOf('M-3001').getByRole('button', { name: '添加数量' }).click()
  await expect.element(field('本次出库数量')).toHaveValue('3')
  app.failOnce('update-or-save-stock-temp')
  await keep('添加数量')
  await message('服务繁忙')
  await expect.element(field('本次出库数量')).toHaveValue('3')
  const { handle } = app.backend
  // The real handler runs first, so the entry is stored although its answer gets lost. The old
  // handler is put back at once, so only one answer is lost.
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('update-or-save-stock-temp')) return answer
    app.backend.handle = handle
    return lost
  }
  await keep('添加数量')
  await message('网络连接失败，请检查网络')
  await keep('添加数量')
  await message('上次操作没有收到回复，请先核对单据内容')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量3/3')
  // The press after the lost answer sent nothing again; the 3/3 shown comes from what the backend
  // had already stored.
  expect(sent('update-or-save-stock-temp')).toHaveLength(1)

  // A refused posting shows the service's reason and leaves the entries as they were.
  app.backend.reply('stock-out/stock-out-work', refuse(400, '仓库正在盘点'))
  await tap('确认出库')
  await message('仓库正在盘点')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量3/3')
})

test('what is reserved for lines is given up', async () => {
  await openWork()
  await tap('释放')
  await panel('释放预留数量').getByRole('button', { name: '释放' }).click()
  await message('请先选物料')
  await choice('M-3002').click()
  await panel('释放预留数量').getByRole('button', { name: '释放' }).click()
  await message('操作成功')
  // One request with the chosen line alone; the press without a choice sent none.
  expect(sent('update-and-release-reserved-quantity')).toMatchObject([
    { stockOutWorkDetailCommandList: [{ materialNo: 'M-3002', factoryCode: 'F1', warehouseCode: 'W102' }] },
  ])
})
