/*
 * Follows a work report from the worker to the manager who approves it, then orders a final
 * inspection and filters the wages of a day. The order codes are read from the screen, not fixed,
 * and later identify the same order in lists and requests. In the first test, both users stay
 * signed in, so the worker's list can be checked after the approval.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a report of a worker is approved by a manager', async () => {
  const worker = await phone.signIn()
  await tap(worker, /报工管理/)
  // The first order has no reports yet.
  const order = worker.getByRole('article').first()
  const orderCode = (await order.getByText(/^WO/).textContent())!
  // The part before the & is sent as stationCode S02, and the part after it is what the screen
  // shows.
  await scan(worker, 'S02&PRESS-2')
  await message(worker, '工位：PRESS-2')
  await touch(order)
  await tap(worker, '报工')
  await field(worker, '良品').fill('8')
  await field(worker, '不良').fill('2')
  await touch(field(worker, '不良备注'))
  // The causes have to account for the rejects: 2 scratched pieces for the 2 entered above.
  await field(worker, '划伤').fill('2')
  await tap(worker, '确定')
  const request = worker.waitForRequest(/insertReportList$/)
  await tap(worker, '提交')
  expect((await request).postDataJSON()).toMatchObject([
    {
      orderCode,
      processName: '冲压',
      stationCode: 'S02',
      repWorkAccount: 'standard',
      repNum: 8,
      unqualifiedNum: 2,
      badRecordList: [{ badCauses: '划伤', unqualifiedNum: 2 }],
    },
  ])
  await button(worker, '批量报工').waitFor()
  await worker.goBack()
  await tab(worker, '我的')
  await tap(worker, '报工记录')
  const report = worker.getByRole('article').filter({ hasText: orderCode })
  await report.getByText('未审批').waitFor()

  const manager = await phone.signIn('kelvarn')
  await tap(manager, /审批管理/)
  await touch(manager.getByText(orderCode))
  await tap(manager, '审批')
  await message(manager, '划伤:2')
  await tap(manager, '审批通过 (1)')
  await message(manager, '审批成功')
  // The worker's list was loaded before the approval, so the report is opened and left again
  // before its new state is expected.
  await touch(report)
  await worker.getByRole('tab', { name: '报工履历' }).waitFor()
  await worker.goBack()
  await report.getByText('已审批').waitFor()
})

test('a final inspection is ordered, and the wages of a day are listed', async () => {
  const page = await phone.signIn('kelvarn')
  await tap(page, /工单管理/)
  const order = page.getByRole('article').filter({ hasText: '生产中' }).first()
  const orderCode = (await order.getByText(/^WO/).textContent())!
  const request = page.waitForRequest(/finalInspection$/)
  await touch(order.getByRole('button', { name: '终检' }))
  await tap(page, '确定')
  expect((await request).postDataJSON()).toEqual([orderCode])
  await message(page, '终检 成功!')
  await page.goBack()

  await tap(page, /员工工资/)
  const people = page.getByRole('article')
  await people.nth(1).waitFor()
  // Picking a person sends the query by itself, so the wait has to start before the pick.
  const wageRequest = page.waitForRequest(/queryRepRecordAccountWagePage$/)
  await pick(page, field(page, '人员'), '邓伟')
  const { createStartTime, createEndTime, repAccountList } = (await wageRequest).postDataJSON()
  // Equal start and end dates limit the list to one day. The person is picked by name but sent as
  // an account.
  expect([createEndTime, repAccountList]).toEqual([createStartTime, ['dengwei']])
  // Both amounts need a digit from 1 to 9, so a row of zeros does not pass.
  await people.filter({ hasText: /邓伟.*[1-9].*\/件.*[1-9].*\/元/ }).waitFor()
})
