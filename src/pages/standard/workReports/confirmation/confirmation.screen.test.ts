/*
 * Drives the confirmation pages in a browser the way a leader would, and checks fields, messages
 * and the bodies that reach the confirm endpoint. The first two tests use the data of the test
 * app; the others call mockSteps for an order with two steps. Replies are held back or lost on
 * purpose, which makes races and lost answers repeatable. Each test is one continuous walk, so its
 * later steps depend on the state that the earlier ones left.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, placeOf, press, pullDown, scan, tap } from '@/testing/phone'
import type { OrderProcess, StaffReport, StationReports } from '../records'
import type { Confirmation } from '../service'

const app = useApp()
const ending = 'OperateRecords/confirm'
/**
 * Reads the requests anew at each call, so it has to be called after the step that sends.
 */
const sentConfirmations = () => app.backend.sent(ending) as Confirmation[]
/** Input field with a quantity of a worker. */
const workerField = (name: string, label: string) =>
  page.getByRole('group', { name, exact: true }).getByLabelText(label, { exact: true })

test('a to-do is confirmed with the corrections of the leader, and disappears from the list', async () => {
  await app.open('/pages/vqlwr/todoEvent/index')
  await tap('立即处理')
  await expect.element(field('报工数量')).toHaveValue('12')
  await expect.element(field('不合格数量')).toHaveValue('1')

  const plusButton = button('报工合格数量增加')
  // Measured before the tap, because the warning that follows could push the button away.
  const { y } = placeOf(plusButton)
  // Raises a worker's quantity only. The leader's field keeps its 12, so the two no longer match.
  press(plusButton)
  await message('本工位合格 13，班组长报 12')
  // The button stays in place, so that it can be tapped several times.
  expect(placeOf(plusButton).y).toBeCloseTo(y, 0)
  await tap('确认')
  await message('班组长报工数量和员工报工数量不一致')
  expect(sentConfirmations()).toEqual([])

  // 13 equals the 9 + 4 pieces of the two workers, which removes the mismatch.
  await field('报工数量').fill('13')
  await pick(page.getByRole('group', { name: '邓伟' }).getByRole('button', { name: /不良原因/ }), '料废')
  await pick(button(/下道工序/), '调试台')
  const picture = new File(['x'], '现场.png', { type: 'image/png' })
  // The upload is still unanswered when the confirmation is tapped. The picture in the body below
  // proves that sending waited for it.
  const release = app.hold('vqlwr-pics')
  await userEvent.upload(page.getByLabelText('拍照'), picture)
  await tap('确认')
  release()
  await message('确认成功')
  expect(sentConfirmations()).toHaveLength(1)
  expect(sentConfirmations()[0]).toMatchObject({
    orderCode: 'BG2612001',
    confirmNumber: 13,
    unqualifiedNumber: 1,
    operateRecordPics: [{ filePath: expect.stringMatching('vqlwr-pics') }],
    assignForm: { stationName: '调试台' },
    operateRecords: [
      { operatorAccount: 'hanxue', operateNumberConfirm: 9, operateUnqualifiedNumber: 1, stationName: '接线台' },
      { operatorAccount: 'dengwei', operateNumberConfirm: 4, operateUnqualifiedNumber: 0, remark: '料废' },
    ],
  })
  await message('还没有员工报工')
  await back()
  await expect.element(page.getByText(/变频控制柜 接线/)).not.toBeInTheDocument()
  // Another to-do is still visible, so the entry above is gone from a loaded list and not from an
  // empty one.
  await expect.element(page.getByText(/调试/)).toBeVisible()
})

test('the leader adds people who have not reported, also at a station without any report', async () => {
  await app.open('/pages/vqlwr/productionReport/productionReport')
  await tap('确认')
  await message('订单编号不能为空')
  await scan('BG2612001')
  // Nobody has reported yet, so the open quantity is offered.
  await expect.element(field('报工数量')).toHaveValue('40')
  await tap('确认')
  await message('请添加员工')

  await tap('添加员工')
  await tap('添加', 1)
  await choice(/林晓梅/).click()
  await choice(/赵国强/).click()
  await tap('确定')
  await workerField('林晓梅', '报工合格数量').fill('6')
  await tap('移除赵国强')
  await back()
  // Declining the question about leaving keeps the page and the 6 pieces typed there.
  await tap('取消')
  await tap('确定')
  await expect.element(workerField('林晓梅', '报工合格数量')).toHaveValue('6')
  await expect.element(page.getByText('赵国强')).not.toBeInTheDocument()
  await message('总装二号位报 6')

  // An added worker stays after a reload, though the service does not know them yet.
  await pullDown()
  await expect.element(workerField('林晓梅', '报工合格数量')).toHaveValue('6')
  await field('报工数量').fill('6')
  await tap('确认')
  await message('确认成功')
  // A null id marks a report that the leader added, as the service has none for this worker.
  expect(sentConfirmations()[0].operateRecords).toEqual([
    {
      id: null,
      operateNumberConfirm: 6,
      operateUnqualifiedNumber: 0,
      stationCode: 'GW02',
      stationId: expect.any(String),
      stationName: '总装二号位',
      operatorAccount: 'arvelin',
      remark: '',
    },
  ])
})

/**
 * The id of the general process differs from that of the step, 12 against 2, so a mix-up of the
 * two would select the wrong step or none.
 */
const step = (id: number, name: string, open: string): OrderProcess => ({
  id,
  code: `P${id}`,
  name,
  processId: 10 + id,
  availableConfirmNum: open,
})
const report = (id: number, operatorAccountName: string, good: string, bad: string | null = null): StaffReport => ({
  id,
  operatorAccount: `worker${id}`,
  operatorAccountName,
  operateNumber: good,
  unqualifiedNumber: bad,
  remark: null,
})
const station = (...operateRecords: StaffReport[]): StationReports => ({ stationCode: 'W1', stationName: null, operateRecords })

/** Replies with an order of two steps and the given reports. */
function mockSteps(reports: Record<string, StationReports[] | null>) {
  app.backend.reply('infoBySn', ({ query }: { query: { sn: string } }) => ({ id: query.sn, orderCode: query.sn, status: '2' }))
  app.backend.reply('processBySn', [step(1, '焊接', '20.000000'), step(2, '打磨', '9.000000')])
  // Looks the reports up at each request, so a test changes the next reply by changing its own
  // object.
  app.backend.reply('confirmInfo', ({ query }: { query: { workOrderProcessId: string } }) => reports[query.workOrderProcessId])
  app.backend.reply('getStationByProcessCodesForConfirm', null)
}

test('input of the leader stays when reports are reloaded, and nothing of another step or order appears', async () => {
  const reports = {
    1: [station(report(1, '甲', '8.000000'), report(2, '乙', '4.000000'))],
    2: [station(report(3, '丙', '5.000000'))],
  }
  mockSteps(reports)
  await app.open('/pages/vqlwr/productionReport/productionReport?orderCode=A/1&processId=12')
  await expect.element(workerField('丙', '报工合格数量')).toHaveValue('5')

  // The reports of step 1 arrive only after step 2 has been selected again, and must not replace
  // those of step 2.
  const release = app.hold('confirmInfo', '"1"')
  await pick(button(/工序/), '焊接')
  await pick(button(/工序/), '打磨')
  release()
  // Gives the late reply time to do harm; otherwise the check for its absence would pass too
  // early.
  await pause()
  await expect.element(workerField('丙', '报工合格数量')).toBeVisible()
  await expect.element(page.getByText('甲')).not.toBeInTheDocument()

  // The step of a to-do only applies to its own order.
  await scan('B&2')
  await expect.element(field('报工数量')).toHaveValue('12')
  await workerField('甲', '报工合格数量').fill('9')
  await field('报工数量').fill('13')
  // One report is withdrawn and a new one brings a bad piece. The bad quantity was untouched and
  // follows to 1, while the typed 9 and 13 stay.
  reports[1] = [station(report(1, '甲', '8.000000'), report(4, '丁', '4.000000', '1.000000'))]
  await pullDown()
  await expect.element(workerField('丁', '报工合格数量')).toBeVisible()
  await expect.element(page.getByText('乙')).not.toBeInTheDocument()
  await expect.element(workerField('甲', '报工合格数量')).toHaveValue('9')
  await expect.element(field('报工数量')).toHaveValue('13')
  await expect.element(field('不合格数量')).toHaveValue('1')
  await scan('A/1')
  await tap('取消')
  await expect.element(workerField('甲', '报工合格数量')).toHaveValue('9')

  // A worker reports while the leader adds staff.
  const releaseReports = app.hold('confirmInfo')
  await pullDown()
  await tap('添加员工')
  await workerField('丁', '报工合格数量').fill('5')
  // The new report reaches the form while the other page is open. On return, the merge has to keep
  // this report, the 5 typed there and the 9 typed before.
  reports[1][0].operateRecords!.push(report(5, '戊', '3.000000'))
  releaseReports()
  await pause()
  await tap('确定')
  await expect.element(workerField('戊', '报工合格数量')).toHaveValue('3')
  await expect.element(workerField('丁', '报工合格数量')).toHaveValue('5')
  await expect.element(workerField('甲', '报工合格数量')).toHaveValue('9')
})

test('the quantity is limited to what is open, scrap can be confirmed alone, and the user is told of a lost answer', async () => {
  // Step 1 has 18 + 3 = 21 pieces for 20 open, so 20 - 3 = 17 good ones are offered. Step 2 has
  // only scrap.
  mockSteps({ 1: [station(report(1, '甲', '18.000000', '3'))], 2: [station(report(2, '乙', '0.000000', '4.000000'))] })
  await app.open('/pages/vqlwr/productionReport/productionReport?orderCode=A1')
  await expect.element(field('报工数量')).toHaveValue('17')
  await field('报工数量').fill('18')
  // This tap also leaves the field. The correction to 17 must stop it from sending a quantity that
  // the leader hasn't seen.
  await tap('确认')
  await message('合计不能超过可报工数量20')
  await expect.element(field('报工数量')).toHaveValue('17')
  expect(sentConfirmations()).toEqual([])

  await pick(button(/工序/), '打磨')
  await expect.element(field('不合格数量')).toHaveValue('4')
  await expect.element(field('报工数量')).toHaveValue('0')
  app.backend.reply(ending, null)
  // The request goes out but its answer is lost, so the next attempt has to ask before it sends
  // again.
  app.loseOnce(ending)
  await tap('确认')
  await message(/网络/)
  await tap('确认')
  await message('上次提交没有收到回复')
  // Only the reload after the successful confirmation fails; its success message must still
  // appear.
  app.loseOnce('processBySn')
  await tap('确定')
  await expect.element(button('加载失败，点击重试')).toBeVisible()
  await expect.element(page.getByText('操作成功')).toBeVisible()
  expect(sentConfirmations()).toMatchObject([{ confirmNumber: 0, unqualifiedNumber: 4, id: 2 }, { confirmNumber: 0 }])
})
