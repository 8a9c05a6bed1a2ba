/*
 * Drives the stock-out screen in a browser against a simulated backend and checks which panel is
 * open, and with what quantity, after taps, scans and late answers. The tests open the same
 * shipment, then often keep an answer back with app.hold, so that the next tap or scan falls
 * before it; calling the returned function lets the answer through. What the screen sent is read
 * afterwards from the backend's record. That record includes calls made as a colleague, so
 * expected bodies have to allow for them.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { LiveStockOutWork } from '@/business/warehouse/live/service'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, press, scan, tap } from '@/testing/phone'
import { callAsColleague, label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()
const leaveWarning = '有内容还没有保存，离开后将丢失。'

/**
 * Waiting for the line M-3002 makes sure that the work is loaded before a test taps or scans.
 */
async function openWork() {
  await openInWarehouse(app, 'shipment_G3', '单据编号', '成品仓')
  await expect.element(lineOf('M-3002')).toBeVisible()
}
const sentBodies = (ending: string) => app.backend.sent(`stock-out/${ending}`) as object[]
const lineOf = (materialNo: string) => page.getByRole('article').filter({ hasText: materialNo }).first()
/**
 * Names match by substring unless exact is set, and the app also has a button 确定并继续.
 */
const confirmPanel = (title: string) => panel(title).getByRole('button', { name: '确定', exact: true }).click()

test('a panel opens for the line tapped last, and closes when a scanned warehouse is loaded', async () => {
  await openWork()
  const chooseBatches = (materialNo: string) => lineOf(materialNo).getByRole('button', { name: '添加批次' })
  await chooseBatches('M-3002').click()
  await expect.element(field('本次出库数量')).toHaveValue('30')
  // Holds back the loading that follows the save, so that both taps below happen while the old
  // work is still shown.
  const releaseWork = app.hold('query-work-info')
  await confirmPanel('选择批次')
  await message('保存成功')
  press(chooseBatches('M-3002'))
  await pause(20)
  // The proposed quantity tells the panels apart: 30 would belong to M-3002, 3 belongs to M-3001.
  press(chooseBatches('M-3001'))
  releaseWork()
  await expect.element(field('本次出库数量')).toHaveValue('3')
  const releaseNextWork = app.hold('query-work-info')
  await confirmPanel('选择批次')
  await expect.element(panel('选择批次')).not.toBeInTheDocument()
  // Index 1 is the second save. The first one came from the panel of M-3002 above.
  expect(sentBodies('add-stock-out-pending-data')[1]).toMatchObject({ materialNo: 'M-3001' })

  press(button('编辑'))
  // Two answers are now pending, the loaded work and the check of W103. Releasing the work first
  // lets the edit panel open, so that the later switch of warehouse has a panel to close.
  const releaseAccess = app.hold('checkWarehouseAuthor')
  await scan('W103&1')
  releaseNextWork()
  await expect.element(panel('编辑出库数量')).toBeVisible()
  await confirmPanel('编辑出库数量')
  releaseAccess()
  await message('内容有变动，请核对后再提交')
  await expect.element(page.getByText('第一工厂/线边仓')).toBeVisible()
  await expect.element(panel('编辑出库数量')).not.toBeInTheDocument()
  expect(sentBodies('update-or-save-single-batch-no-temp')).toEqual([])
})

test('a batch that is scanned during saving still opens its panel, unless the user switches to another warehouse', async () => {
  await openWork()
  // A locator is evaluated anew at each use, so this one also finds the field of panels that open
  // later.
  const batchNo = panel('添加批次号').getByRole('textbox', { name: '批次号' })
  await scan('P26120019')
  await expect.element(field('本次出库数量')).toHaveValue('30')
  await field('本次出库数量').fill('10')
  // The second scan has to arrive before the first batch is saved, hence the held answer.
  const releaseSaving = app.hold('update-or-save-single-batch-no-temp')
  await confirmPanel('添加批次号')
  await scan(label({ batchNo: 'P26120020' }))
  releaseSaving()
  await expect.element(batchNo).toHaveValue('P26120020')
  // 30 are needed and 10 were just saved for the first batch, which leaves 20.
  await expect.element(field('本次出库数量')).toHaveValue('20')
  // elements() looks once and does not retry. The check means something only because the second
  // panel is already known to be open.
  expect(page.getByText('刚才的条码未生效').elements()).toHaveLength(0)
  await field('本次出库数量').fill('3')
  // Going back and the close button must both ask first, since 3 was typed. Cancelling keeps the
  // batch, confirming drops it.
  await back()
  await message(leaveWarning)
  await tap('取消')
  await expect.element(batchNo).toHaveValue('P26120020')
  await panel('添加批次号').getByRole('button', { name: '关闭' }).click()
  await tap('仍要离开')
  await expect.element(batchNo).not.toBeInTheDocument()

  const releaseBatch = app.hold('query-out-batch-info')
  await scan('P26120017')
  // The posting is tapped while the scanned batch is still being looked up. It must not go
  // through, and the batch must still get its panel.
  await tap('确认出库')
  releaseBatch()
  await message('内容有变动，请核对后再提交')
  await expect.element(batchNo).toHaveValue('P26120017')
  expect(sentBodies('stock-out-work')).toEqual([])
  // No warning appears, since the batch can be scanned again.
  await back()
  await expect.element(batchNo).not.toBeInTheDocument()

  // The user is told of all batches that were not entered, whichever answer comes first.
  for (const isBatchFirst of [true, false]) {
    const releases = [app.hold('query-out-batch-info'), app.hold('checkWarehouseAuthor')]
    await scan('P26120017', 'P26120018', 'W103&1')
    // reverse() changes the array in place, which is harmless here because each round builds a new
    // one.
    for (const release of isBatchFirst ? releases : releases.reverse()) {
      release()
      // Gives the screen time to handle the first answer before the second one arrives, otherwise
      // the order would not be tested.
      await pause()
    }
    await message('已切换仓库，批次P26120017、P26120018未录入')
    await expect.element(page.getByText('第一工厂/线边仓')).toBeVisible()
    expect(panel('添加批次号').elements()).toHaveLength(0)
    // Returns to the first warehouse, so that the second round starts like the first.
    await scan('W102&1')
    await expect.element(page.getByText('第一工厂/成品仓')).toBeVisible()
  }
})

test('a proposed quantity is rounded down, so that it does not exceed the stock', async () => {
  // The line needs 30, so the stock of 6.7 is the limit. Rounding to the nearest number would
  // propose 7, more than there is.
  app.backend.reply('query-quantity-info', { stockQuantity: 6.7 })
  app.backend.reply('query-valid-stock-out-quantity', { validStockOutQuantity: 6.7 })
  app.backend.reply('get-app-batch-nos', [{ batchNo: 'P1', availableQuantity: 6.7 }])
  // Without a recommended batch, the test has to select P1 itself.
  app.backend.reply('query-recommend-batch-no-info', [])
  await openWork()
  for (const buttonName of ['添加数量', '添加批次']) {
    await lineOf('M-3002').getByRole('button', { name: buttonName }).click()
    if (buttonName === '添加批次') await choice('P1').click()
    await expect.element(field('本次出库数量')).toHaveValue('6')
    await back()
    // A proposed quantity alone does not count as unsaved input, but a selected batch does.
    if (buttonName === '添加批次') await tap('仍要离开')
    await expect.element(field('本次出库数量')).not.toBeInTheDocument()
  }
  // A scan is the third way to a proposal, after the two buttons.
  await scan('P26120019')
  await expect.element(field('本次出库数量')).toHaveValue('6')
})

test('a quantity that a colleague has entered meanwhile is not replaced', async () => {
  await openWork()
  // Repeats the query that the page itself sent, in order to learn the ids of the line.
  const work = (await callAsColleague(app, 'stock-out/query-work-info', sentBodies('query-work-info')[0])) as LiveStockOutWork
  const { id, stockOutId } = work.stockOutWorkDetailVoList![1]
  const entry = { stockOutId, stockOutCreateRelationId: id, factoryCode: 'F1', warehouseCode: 'W102', currentQuantity: 2 }
  await callAsColleague(app, 'stock-out/update-or-save-stock-temp', entry)
  await lineOf('M-3001').getByRole('button', { name: '添加数量' }).click()
  // The page has not loaded the colleague's entry yet, so it still proposes 3.
  await expect.element(field('本次出库数量')).toHaveValue('3')
  await confirmPanel('添加数量')
  await message('内容有变动，请核对后再提交')
  await expect.element(lineOf('M-3001')).toHaveTextContent('数量2/')
  // The only recorded body is the colleague's, so the user's 3 was never sent.
  expect(sentBodies('update-or-save-stock-temp')).toEqual([entry])
})
