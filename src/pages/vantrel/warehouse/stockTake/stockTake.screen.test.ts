/*
 * Runs the stock take screens in a browser against a fake backend and a fake device, from the list
 * through counting to the confirmed stock. The tests act through visible texts and fields, then
 * compare the request bodies that the backend received. Several tests hold back an answer with
 * `app.hold` and act in the meantime, to prove that late answers, early scans and quick taps do
 * not mix up rows. The order of steps matters within a test, since later expectations build on
 * counts that were saved before.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, scan, tap } from '@/testing/phone'
import { label } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
/**
 * A function, because bodies are added while a test runs. Where a save may still be waiting, the
 * tests poll it instead of reading it once.
 */
const counts = () => app.backend.sent('insertPendingData') as Record<string, unknown>[]
const quantity = field('盘点数量')
const leaveWarning = '有内容还没有保存，离开后将丢失。'

/** Opens the stock take of the raw materials in area A, as a user who works in that warehouse. */
async function openTake() {
  await app.open('/pages/vantrel/kzriim/takeTock_G3/index', 'vantrel')
  await page.getByText('原料仓/A区/--').click()
  await tap('第一工厂')
  await tap('原料仓')
  // Waits for a material of the stock take, so that a test does not tap before the lines are
  // there.
  await message('冷轧钢板')
}

test('missing goods are counted, the count is corrected, and the counts become the stock', async () => {
  await openTake()
  // Confirming is refused as long as nothing is counted.
  await tap('更新库存')
  await message('请先盘点')
  await tap('盘点')
  await expect.element(quantity).toHaveValue('175.5')
  await quantity.fill('')
  await tap('确定')
  await message('请填写盘点数量')
  // An empty quantity is an error, but 0 is a result: the goods are missing, and the row shows a
  // loss.
  await quantity.fill('0')
  await tap('确定')
  await message('盘亏')
  await message('0/0 千克/件')
  await tap('编辑')
  await expect.element(quantity).toHaveValue('0')
  await quantity.fill('180')
  // A batch that is not in the stock take is added, and does not replace the first one.
  await tap('确定并下一项')
  await field('批次号').fill('P-NEW')
  await quantity.fill('20')
  await tap('确定')
  await message('批2 P-NEW')
  // The first count has no `stockShelfId` yet. Its correction carries the one that the row has
  // since received, which ties it to the stored count. P-NEW has no row, so it is sent without an
  // id.
  expect(counts().map(({ stockShelfId, batchNo, shelfAreaCode }) => [!!stockShelfId, batchNo, shelfAreaCode])).toEqual([
    [false, 'P26120001', 'W101-A'],
    [true, 'P26120001', 'W101-A'],
    [false, 'P-NEW', 'W101-A'],
  ])

  await tap(/更多/)
  await tap('删除', 1)
  await message('是否删除此次数据')
  await tap('确定')
  await expect.element(page.getByText('批2 P-NEW')).not.toBeInTheDocument()
  await tap('关闭')
  await tap('更新库存')
  // Only one row counts as done, because P-NEW was deleted before; the other seven keep their book
  // stock.
  await message(/已盘点1项，7项未盘点的库存不变/)
  await tap('确定')
  await message('成品仓/--/--')
  await expect.element(page.getByText('原料仓/A区/--')).not.toBeInTheDocument()
  // Opens the stock page of the material, to see that the count reached the stock itself and not
  // just the stock take.
  await app.open('/pages/vantrel/kzriim/stockCheck/index?item={"materialNo":"M-1001"}', null)
  await message(/395\.5/)
})

test('a weight that was entered stays if the count changes, and the next batch starts without one', async () => {
  await openTake()
  await tap('盘点', 1)
  await expect.element(quantity).toHaveValue('295.5')
  await quantity.fill('1')
  await field('盘点辅数量').fill('2.6')
  await quantity.fill('10')
  await tap('确定并下一项')
  await field('批次号').fill('P-NEW')
  await quantity.fill('4')
  await tap('确定')
  await message('批2 P-NEW')
  // The typed 2.6 survives the change from 1 to 10 and is sent as the string that was entered.
  // Nothing is typed for P-NEW, so its auxiliary quantity of 2 is calculated from 4.
  expect(counts().map(({ quantity: main, auxiliaryQuantity }) => [main, auxiliaryQuantity])).toEqual([
    [10, '2.6'],
    [4, 2],
  ])
})

test('a stock take shows the name of its state, even if the service sends none', async () => {
  const list = [
    { id: '8', taskNo: 'PD8', inventoryState: 'counted' },
    { id: '9', taskNo: 'PD9' },
  ]
  // PD8 has a state without a name, so the name comes from the state. PD9 has neither and is
  // treated as still to be counted.
  app.backend.reply('queryInventoryToList', { list, total: 2 })
  await app.open('/pages/vantrel/kzriim/takeTock_G3/index', 'vantrel')
  const card = (hasText: string) => page.getByRole('article').filter({ hasText })
  await expect.element(card('PD8')).toHaveTextContent('盘点中')
  await expect.element(card('PD9')).toHaveTextContent('待盘点')
})

test('a scanned batch on two shelves is counted on the shelf that the user selects, one after the other', async () => {
  // The stock take has the names of shelves without their codes. One shelf was renamed meanwhile.
  const shelves = [
    ['P1', 'A区', 'A-01'],
    ['P1', 'B区', ''],
    ['P2', '旧区', ''],
    ['P3', '', 'A-01'],
  ]
  // P1 needs a choice between two shelves, 旧区 has no code in the warehouse, and P3 names a shelf
  // without its area.
  const rows = shelves.map(([batchNo, shelfAreaName, shelfName]) => ({ batchNo, quantity: 10, shelfAreaName, shelfName }))
  const line = { id: '1', materialNo: 'M-1', modelName: '隔板', batchNoStockVOList: rows }
  const place = { factoryCode: 'F2', factoryName: '第二工厂', warehouseCode: 'W201', warehouseName: '原料仓' }
  app.backend.reply('queryInventoryById', { id: '9', ...place, detailList: [line] })
  // Both replies are fixed, so no count is stored and the rows of P1 are still uncounted at the
  // next scan.
  app.backend.reply('insertPendingData', null)
  await app.open('/pages/vantrel/kzriim/takeTock_G3/modify?type=TAKE_TOCK&item={"id":"9"}', 'vantrel')
  await message('隔板')
  await scan(label({ batchNo: 'P9' }))
  await message('盘点任务中没有批次P9')
  await scan(label({ batchNo: 'P1', materialNo: 'M-1' }))
  await message('选择库区/库位')
  await scan('P1')
  await message('请完成当前盘点后，再扫描批次P1')
  await page.getByText('B区/--').last().click()
  await tap('确定')
  // During a count, the scan key reads shelves: a batch that is scanned too early does not change the shelf.
  await message('编辑批次号')
  await scan('P1')
  await message('请扫库位二维码')
  await scan('W201-B-02&3')
  await expect.element(field('库区/库位')).toHaveValue('B区/B-02')
  await quantity.fill('7')

  // The next batch is scanned before the answer arrives.
  const releaseAnswer = app.hold('insertPendingData')
  await tap('确定')
  await scan('P1')
  releaseAnswer()
  await message('选择库区/库位')
  // Holds back the codes of the shelves. The form can already show A区/A-01, since the stock take
  // contains the names, but a count sent now would lack its codes. The tap on 确定 therefore has to
  // wait until they arrive.
  const releaseShelves = app.hold('getFacStorModelList')
  await tap('确定')
  await expect.element(field('工厂/仓库')).toHaveValue('第二工厂/原料仓')
  await expect.element(field('库区/库位')).toHaveValue('A区/A-01')
  await tap('确定')
  releaseShelves()
  await expect.poll(() => counts().length).toBe(2)

  await scan('P2')
  await expect.element(field('库区/库位')).toHaveValue('旧区/--')
  // No area is called 旧区, so no code is filled in and the rule stops the count until a shelf is
  // scanned. An area alone is enough: P2 is sent with an empty `shelfCode`.
  await tap('确定')
  await message('请扫描或选择库区/库位')
  await scan('W201-A&2')
  await expect.element(field('库区/库位')).toHaveValue('A区/--')
  await tap('确定')
  await expect.poll(() => counts().length).toBe(3)
  // Without an area name, the shelf is searched in all areas of the warehouse. A-01 exists in just
  // one of them, so the code of the area is found too.
  await scan('P3')
  await expect.element(field('库区/库位')).toHaveValue('A区/A-01')
  await tap('确定')
  await expect.poll(() => counts().length).toBe(4)
  expect(counts()).toMatchObject([
    { batchNo: 'P1', factoryCode: 'F2', warehouseCode: 'W201', shelfAreaCode: 'W201-B', shelfCode: 'W201-B-02', quantity: 7 },
    { batchNo: 'P1', factoryCode: 'F2', warehouseCode: 'W201', shelfAreaCode: 'W201-A', shelfCode: 'W201-A-01', quantity: 10 },
    { batchNo: 'P2', shelfAreaCode: 'W201-A', shelfCode: '' },
    { batchNo: 'P3', shelfAreaCode: 'W201-A', shelfCode: 'W201-A-01' },
  ])
})

test('a late answer changes neither the row nor the panel that was opened meanwhile', async () => {
  await openTake()
  const releaseAnswer = app.hold('insertPendingData')
  await tap('盘点')
  await quantity.fill('1')
  await tap('确定')
  await tap('关闭')
  await tap('盘点', 1)
  await expect.element(quantity).toHaveValue('295.5')
  await quantity.fill('2')
  releaseAnswer()
  await message('操作成功')
  // Gives the late answer time to do harm. Without the pause, the check could pass before a wrong
  // change to the open panel shows.
  await pause(400)
  await expect.element(quantity).toHaveValue('2')
  await tap('确定')
  await expect.poll(() => counts().length).toBe(2)
  expect(counts().map(({ materialNo, quantity: counted }) => [materialNo, counted])).toEqual([
    ['M-1001', 1],
    ['M-1002', 2],
  ])

  // The camera continues with the next label.
  device.codes = ['P26120005', 'P26120007'].map(batchNo => label({ batchNo }))
  await tap('扫码')
  await expect.element(quantity).toHaveValue('415.5')
  await tap('确定并下一项')
  await expect.element(quantity).toHaveValue('535.5')

  // While the stock take is reloaded, the first of several scans is used, and the last of several taps.
  const releaseReload = app.hold('queryInventoryById')
  await tap('确定')
  await scan('P26120009', 'P26120011')
  await message('请完成当前盘点后，再扫描批次P26120011')
  releaseReload()
  await message('编辑批次号')
  await expect.element(page.getByRole('dialog').getByText('P26120009')).toBeVisible()
  const releaseNextReload = app.hold('queryInventoryById')
  await tap('确定')
  await tap('盘点', 1)
  await tap('编辑', 0)
  releaseNextReload()
  // The last tap was 编辑 on the first counted row, whose count of 1 was saved at the start of this
  // test. The earlier tap on 盘点 would have opened an uncounted row.
  await expect.element(quantity).toHaveValue('1')
})

test('goods without batches are counted by quality type, and the user is asked before input is lost', async () => {
  await app.open('/pages/vantrel/kzriim/takeTock_G3/index', 'vantrel')
  await page.getByText('线边仓/--/--').click()
  await tap('第一工厂')
  await tap('线边仓')
  await tap('盘点')
  await expect.element(field('品质类型')).toHaveValue('正常库存')
  // An untouched form closes without a question. Once 30 is entered, the same step asks first.
  await back()
  await expect.element(quantity).not.toBeInTheDocument()
  await tap('盘点')
  await quantity.fill('30')
  await back()
  await message(leaveWarning)
  await tap('取消')
  await field('品质类型').click()
  await tap('不良品')
  // The form has a 确定 button as well, so the picker is identified by its 取消 button.
  await page.getByRole('dialog').filter({ hasText: '取消' }).getByRole('button', { name: '确定' }).click()
  await expect.element(field('品质类型')).toHaveValue('不良品')
  await tap('确定')
  await message('不良品')
  await expect.poll(counts).toMatchObject([{ appInsertType: '2', inventoryTypeCode: 'DEFECTIVE', quantity: 30 }])
  await back()
  await expect.element(button(/新增/)).toBeVisible()
})

test('a new stock take is created from selected and scanned stock', async () => {
  await app.open('/pages/vantrel/kzriim/takeTock_G3/index', 'vantrel')
  await tap(/新增/)
  await expect.element(button('保存')).toBeVisible()
  await back()
  await tap(/新增/)
  await tap(/选择$/)
  await message('请选择工厂和仓库/库区/库位')
  await field('仓库/库区/库位').click()
  await message('请先选择工厂')
  await pick(field('厂别'), '第一工厂')
  await field('仓库/库区/库位').click()
  await tap('确定')
  await tap('取消')
  await tap(/选择$/)
  await choice('P26120001').click()
  await tap('确认')
  await quantity.fill('170')
  await field('盘点辅数量').click()
  // Book stock minus count: 175.5 − 170 = 5.5. Nothing is typed into the auxiliary field, whose
  // calculated value is 9, hence 8.78 − 9 = −0.22.
  await message('5.5/-0.22 千克/件')
  await back()
  await message(leaveWarning)
  await tap('取消')
  // The first label contains a material but no batch, so it is rejected. The second one is read by
  // the next tap.
  device.codes = ['{"materialNo":"M-1001"}', label({ batchNo: 'P26120002' })]
  await tap(/扫码$/)
  await message('无法识别')
  await tap(/扫码$/)
  await choice('P26120002').click()
  await tap('确认')
  await message('批2 P26120002')
  await tap('保存')
  await message('原料仓/--/--')
  // Both batches belong to M-1001, so they share one line, which takes its place and batch from
  // the first. P26120002 was not counted and is sent with an empty `checkQuantity`, not with 0,
  // which would mean missing goods.
  expect(app.backend.sent('updateInventoryTask')).toMatchObject([
    {
      inventoryCategory: 'month',
      faccode: 'F1',
      warehouseCode: 'W101',
      detailList: [
        {
          itemCode: 'M-1001',
          warehouseCode: 'W101',
          batchNo: 'P26120001',
          batchVoList: [
            { itemCode: 'M-1001', quantity: 175.5, auxiliaryQuantity: 8.78, checkQuantity: 170 },
            { batchNo: 'P26120002', checkQuantity: '' },
          ],
        },
      ],
    },
  ])
  // The new stock take contains the quantity that was already counted.
  await page.getByText('原料仓/--/--').click()
  await tap('第一工厂')
  await tap('原料仓')
  await message('盘亏')
})
