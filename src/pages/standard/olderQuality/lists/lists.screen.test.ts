/*
 * Opens the list pages in the app and checks what the user sees against a test backend whose
 * replies are held back, replaced or refused.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { useApp } from '@/testing/app'
import { button, field, message, pick, tap } from '@/testing/phone'

const app = useApp()

test('the names of preset filters are loaded while the user picks another filter', async () => {
  // Both replies are held to fix their order: the colleagues arrive while the options for the type
  // are still awaited.
  const giveColleagues = app.hold('getDepartUser')
  const giveTypes = app.hold('/qualityCheckType')
  await app.open('/pages/quality/handleBad/index')
  await expect.element(button('清除待处理')).toBeVisible()
  await tap(/筛选/)
  await field('检验类型').click()
  giveColleagues()
  await expect.element(button('清除陈立群')).toBeVisible()
  giveTypes()
  await tap('确定')
  await expect.element(button('清除首检')).toBeVisible()
})

test('a workshop without lines says so', async () => {
  const child = [{ omCode: 'L1', omName: '一线' }]
  // The first workshop has a line, so the message appears only if the lines are narrowed to the
  // picked workshop.
  app.backend.reply('getWorkshopLineTree', [
    { omCode: 'C1', omName: '冲压车间', child },
    { omCode: 'C2', omName: '试制车间' },
  ])
  app.backend.reply('getTaskList', { list: [{ id: 'r1' }], pagination: { total: 1 } })
  await app.open('/pages/quality/inspectTaskAssign/index')
  await tap(/筛选/)
  await pick(field('车间'), '试制车间')
  await field('产线').click()
  await message('暂无数据')
})

test('a task that somebody else has taken leaves the list', async () => {
  await app.open('/pages/quality/inspectTaskAssign/index')
  // Counts the requests for the list: one on opening, and a second only if the refusal makes the
  // page load it again.
  const lists = () => app.backend.sent('getTaskList').length
  await expect.poll(lists).toBe(1)
  app.backend.reply('TaskAssign/order', refuse(400, '该任务已被接单'))
  await button('接单').first().click()
  await tap('确定')
  await message('该任务已被接单')
  await expect.poll(lists).toBe(2)
})

test('a manager can also enter the handling of bad products from their own inspections', async () => {
  // The status "other" neither closes the handling nor rules out approval, so mayHandle and
  // mayApproveHandling can both accept this row.
  const row = {
    id: 'r1',
    productionNo: 'GD-1',
    poorHandleStatus: 'other',
    executorUserId: 'user-standard',
    unqualifiedNum: '2.5',
  }
  app.backend.reply('getPoorHandleList', { list: [row], pagination: { total: 1 } })
  app.backend.reply('getPoorHandleRecordList/{id}', [])
  await app.open('/pages/quality/handleBad/index')
  await tap('不良处理')
  await expect.element(button('保存')).toBeVisible()
})
