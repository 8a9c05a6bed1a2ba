/*
 * Checks the fast ways of working on the stock-out screen: scanning batches and places in a row,
 * switching warehouses, and going on after a refused or lost answer. Codes reach the screen in two
 * ways, through scan or through the camera of the fake device, which takes them from device.codes.
 * Held answers force the orders that are hard to get right, such as a second scan whose answer is
 * ready before the first. The expected quantities build on each other within a test, so its steps
 * cannot be reordered.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, field, message, panel, pause, scan, tap } from '@/testing/phone'
import { chooseWarehouse, label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()

/** Opens the first document of a list. */
async function openWork(list = 'shipment_G3', warehouse = '成品仓') {
  await openInWarehouse(app, list, '单据编号', warehouse)
  await expect.element(button('确认出库')).toBeVisible()
}
/**
 * The type parameter is only a cast: the recorded bodies are not checked against it.
 */
const sentBodies = <Body = Record<string, unknown>>(ending: string) => app.backend.sent(`stock-out/${ending}`) as Body[]
const lineOf = (materialNo: string) => page.getByRole('article').filter({ hasText: materialNo }).first()
const confirmPanel = (title: string) => panel(title).getByRole('button', { name: '确定', exact: true }).click()

test('scanned batches open their panels in the order of the scans, and typed values stay', async () => {
  await openWork()
  // Only the answer for P26120017 is held. The batch scanned after it could be answered at once,
  // but must not overtake it.
  const releaseFirstBatch = app.hold('query-out-batch-info', 'P26120017')
  const releaseProposal = app.hold('query-wait-out-quantity')
  await scan(label({ batchNo: 'P26120017', materialNo: 'M-3001' }), 'P26120020')
  await pause()
  expect(panel('添加批次号').elements()).toHaveLength(0)
  releaseFirstBatch()
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120017')
  // A batch that is scanned before the current one is confirmed waits for its turn.
  await scan(label({ batchNo: 'P26120018', materialNo: 'M-3001' }))
  await message('完成当前批次后，将录入批次P26120018')
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120017')
  // Typed while the proposal is still on its way. The late answer must not replace the 2.
  await field('本次出库数量').fill('2')
  releaseProposal()
  await pause()
  await expect.element(field('本次出库数量')).toHaveValue('2')
  // If the batch is replaced by one of another material, its units and quantities are loaded.
  const releaseBatch = app.hold('query-out-batch-info', 'P26120019')
  // This code comes from the camera and replaces the batch in the open panel, whereas a batch from
  // scan waits in the queue.
  device.codes = [label({ batchNo: 'P26120019' })]
  await tap('扫描批次')
  // The shelf area is scanned while the new batch is being looked up, and has to survive when its
  // material is loaded.
  await scan('W102-A&2')
  await expect.element(field('库区/库位')).toHaveValue('A区/--')
  releaseBatch()
  await expect.element(field('本次出库数量')).toHaveValue('30')
  await expect.element(field('库区/库位')).toHaveValue('A区/--')
  await expect.element(panel('添加批次号').getByText('库存(件/箱)')).toBeVisible()
  // One more than the 30 that the line still needs, so the panel refuses it.
  await field('本次出库数量').fill('31')
  await confirmPanel('添加批次号')
  await message('本次出库数量不可大于待出库数量')
  await field('本次出库数量').fill('10')
  await confirmPanel('添加批次号')
  // P26120020 was scanned second at the start and P26120018 later, so they follow in this order.
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120020')
  // The quantity of the line's other batch is subtracted.
  await expect.element(field('本次出库数量')).toHaveValue('20')
  await confirmPanel('添加批次号')
  await expect.element(lineOf('M-3002')).toHaveTextContent(/P26120019数量10\/1.*P26120020数量20\/2/)
  await expect.element(panel('添加批次号').getByRole('textbox', { name: '批次号' })).toHaveValue('P26120018')
  // The first body sent is already that of P26120019: P26120017 was replaced before it was
  // confirmed, and the attempt with 31 was not sent. The path begins with stock-out-app, so
  // sentBodies, which puts stock-out/ in front, does not fit.
  expect(app.backend.sent('stock-out-app/update-or-save-single-batch-no-temp')[0]).toMatchObject({
    batchNo: 'P26120019',
    materialNo: 'M-3002',
    shelfAreaCode: 'W102-A',
    shelfCode: '',
    quantity: 10,
    auxiliaryQuantity: 1,
    inventoryTypeCode: 'NORMAL',
    createRelationIdList: [expect.stringMatching(/^stockOutWork/), expect.stringMatching(/^stockOutWork/)],
  })
})

test('each warehouse has its own lines and entries, and the one scanned last is used', async () => {
  await openWork('producePicking_G3', '原料仓')
  await tap('添加数量')
  await expect.element(field('本次出库数量')).toHaveValue('20')
  await confirmPanel('添加数量')
  await message('操作成功')
  await expect.element(button('编辑')).toBeVisible()

  // Only the check of the first scanned warehouse is held, so the later one could overtake it.
  const releaseAccess = app.hold('checkWarehouseAuthor', 'W102')
  await scan('W102&1', 'W103&1')
  // A panel that is opened right after the scan belongs to the scanned warehouse.
  await tap('添加批次')
  await pause()
  // As long as W102 is pending the panel must stay closed, since the warehouse it belongs to is
  // not settled.
  expect(panel('选择批次').elements()).toHaveLength(0)
  releaseAccess()
  await expect.element(page.getByText('第一工厂/线边仓')).toBeVisible()
  await expect.element(panel('选择批次')).toBeVisible()
  // The query for batches shows which warehouse the panel was opened for: one query, for W103.
  await expect.poll(() => sentBodies('get-app-batch-nos')).toMatchObject([{ warehouseCode: 'W103' }])
  await panel('选择批次').getByRole('button', { name: '关闭' }).click()
  await expect.element(button('编辑')).not.toBeInTheDocument()
  // The entry of 20 belongs to 原料仓, so there is nothing to post here. It reappears after the
  // switch back.
  await tap('确认出库')
  await message('无物料需要出库，请先维护出库数据')
  await tap(/线边仓/)
  await chooseWarehouse('原料仓')
  await expect.element(button('编辑')).toBeVisible()
})

test('a transfer can be issued only from its own warehouse', async () => {
  await openWork('allotStockOut_G3', '成品仓')
  await message('当前仓库非单据拨出仓库')
  await message('暂无数据')
  // One code for each of the two taps below: first a shelf area, then the warehouse itself.
  device.codes = ['W101-A&2', 'W101&1']
  await tap('扫描仓库')
  await tap('扫描仓库')
  await expect.element(page.getByText('尼龙 PA66')).toBeVisible()
})

test('a refused entry stays open, and after a lost answer nothing is sent before the work is loaded again', async () => {
  await openWork()
  await lineOf('M-3001').getByRole('button', { name: '添加数量' }).click()
  await expect.element(field('本次出库数量')).toHaveValue('3')
  app.failOnce('update-or-save-stock-temp')
  await confirmPanel('添加数量')
  await message('服务繁忙')
  await expect.element(field('本次出库数量')).toHaveValue('3')
  const { handle } = app.backend
  // Passes the call on first, so that the entry is stored, and only then drops the answer.
  // Restoring the handler limits the loss to one call.
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('update-or-save-stock-temp')) return answer
    app.backend.handle = handle
    return lostAnswer
  }
  await confirmPanel('添加数量')
  await message('网络连接失败，请检查网络')
  // This confirmation must not send the entry again. The work is loaded instead and shows that the
  // 3 were stored.
  await confirmPanel('添加数量')
  await message('上次操作没有收到回复，请先核对单据内容')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量3/3')
  // The panel was confirmed three times, but one body is recorded. A second one would mean that
  // the entry was sent again after the lost answer.
  expect(sentBodies('update-or-save-stock-temp')).toHaveLength(1)

  app.backend.reply('stock-out/stock-out-work', refuse(400, '仓库正在盘点'))
  await tap('确认出库')
  await message('仓库正在盘点')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量3/3')
})

test('continuing with the next batch opens the camera', async () => {
  await openWork()
  // The codes are used in turn: the first by the tap below, the broken one by the camera that
  // opens after 确定并继续, the last by the second tap.
  device.codes = [label({ batchNo: 'P26120017' }), '{"batchNo"', label({ batchNo: 'P26120018' })]
  await tap('扫批次')
  await expect.element(field('本次出库数量')).toHaveValue('3')
  await field('本次出库数量').fill('1')
  await tap('确定并继续')
  await message('无法识别')
  await expect.element(lineOf('M-3001')).toHaveTextContent('P26120017数量1/1')
  await tap('扫批次')
  // 3 are needed and 1 was saved with the first batch, which leaves 2.
  await expect.element(field('本次出库数量')).toHaveValue('2')
  expect(device.formats).toEqual(['qr_code'])
})
