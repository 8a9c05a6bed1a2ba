/*
 * Drives the station page in a browser with a mocked backend: a label is scanned, an order opens
 * by itself or is chosen from the list, and quantities are sent or withdrawn. Changes made by
 * others are simulated by replacing the reply for the orders, which has to happen before the step
 * that reloads them. Held and lost replies create the moments in which a scan, a tap or a reload
 * overlaps with a request. What was sent is read from the calls recorded by the backend.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, pullDown, scan, sleep, tap } from '@/testing/phone'
import type { ReportRow, StationOrder } from '../records'

const app = useApp()
const open = () => app.open('/pages/vqlwr/stationReport/index')
/**
 * `stationLabel` takes the first, second and fifth part, so code, name and line are the ones that
 * matter.
 */
const label = (code: string, name: string, line: string) => `${code}&${name}&C01&装配车间&${line}`
const assembly = label('GW11', '装配台', 'L12')
const wiring = label('GW03', '接线台', 'L11')
const orderText = (text: string) => page.getByText(text, { exact: true })
const reporter = () => page.getByRole('status').filter({ hasText: /报工/ })

const ending = 'OperateRecords/submitOperate'
const sentReports = () => app.backend.calls.filter(({ path }) => path.endsWith(ending))
/**
 * Merges the first report of the body with the query, so that one assertion can cover both. Throws
 * if nothing was sent yet.
 */
const lastReport = () => {
  const { body, query } = sentReports().at(-1)!
  return { ...(body as object[])[0], ...query }
}

/**
 * The code contains `/`, `&` and `#`, which have a special meaning in URLs, so it must be encoded
 * wherever it is part of one. Without `seqControlFlag` the order is not blocked. An overriding
 * `list` replaces the whole row.
 */
const order = (id: number, overrides: Partial<StationOrder> = {}): StationOrder => ({
  id,
  orderCode: `A/${id}&#`,
  productName: `支架${id}`,
  list: [{ processId: id, processName: '焊接', stationName: '焊接一号位', status: '1', availableConfirmNum: '7.000000' }],
  ...overrides,
})
const mockOrders = (...orders: StationOrder[]) => app.backend.reply('getWorkInfoListByStation', orders)

test('a report is withdrawn and sent again, then one for a colleague, who can be selected again at the next station', async () => {
  await open()
  await message('请扫描工位二维码')
  await scan(assembly)
  await field('报工数量').fill('12.256')
  await field('不合格数量').fill('2')
  await pick(field('不良原因'), '料废')
  await tap('提交报工')
  await expect.element(button('撤回报工')).toBeEnabled()
  // The field has rounded 12.256 to 12.26 before the body is built, as `reportBody` does not
  // round.
  expect(lastReport()).toMatchObject({
    workOrderSn: 'BG2612003',
    coverAccount: '',
    operateNumber: 12.26,
    unqualifiedNumber: 2,
    remark: '料废',
    scanCodeFlag: '1',
    operateShowTimes: 1,
  })
  await expect.element(button('提交报工')).toBeDisabled()
  await tap('撤回报工')
  await expect.element(button('提交报工')).toBeEnabled()

  await tap('代他人报工')
  await page.getByPlaceholder('请搜索联系人').fill('蔡文斌')
  await userEvent.keyboard('{Enter}')
  await choice(/蔡文斌/).click()
  await tap('确定')
  await expect.element(reporter()).toHaveTextContent('代 蔡文斌 报工')
  await field('报工数量').fill('3')
  // The answer is lost, but the reloaded row shows the report.
  app.loseOnce(ending)
  await tap('提交报工')
  await expect.element(button('撤回报工')).toBeEnabled()
  expect(lastReport()).toMatchObject({ coverAccount: 'gh2003', operateNumber: 3 })

  await tap('改为本人')
  await expect.element(reporter()).toHaveTextContent('报工人 陈立群')
  await tap('蔡文斌')
  // A new station resets the reporter to the user, while the list of recent colleagues is kept
  // apart from the current one and survives.
  await scan(wiring)
  await expect.element(reporter()).toHaveTextContent('报工人 陈立群')
  await expect.element(button('蔡文斌')).toBeVisible()
})

test('the label scanned last is opened, and the user is asked before input is lost', async () => {
  await open()
  // The reply for the first label arrives after the second station is shown, and must not replace
  // its orders.
  const release = app.hold('getWorkInfoListByStation', 'GW11')
  await scan(assembly, wiring)
  await message('BG2612002')
  release()
  // Has no `&`, so it yields no station label.
  await scan('M-1003')
  await message('该工位数据返回错误')
  await message('请扫描工位二维码')

  await scan(assembly)
  await field('报工数量').fill('3')
  await scan('M-1003')
  await message('该工位数据返回错误')
  await scan(wiring)
  await tap('取消')
  await expect.element(field('报工数量')).toHaveValue('3')
  // The list of reasons is left open on purpose: leaving the station has to close it as well.
  await field('不良原因').click()
  await expect.element(button('料废')).toBeVisible()
  await scan(wiring)
  await tap('仍要离开')
  await message('BG2612002')
  await expect.element(button('料废')).not.toBeInTheDocument()
})

test('after a lost answer, a report counts as sent even if the group leader has already confirmed it', async () => {
  const mockRow = (overrides: Partial<ReportRow>) => mockOrders(order(1, { list: [{ ...order(1).list![0], ...overrides }] }))
  const notice = page.getByRole('alert')
  // One earlier report and no pending one: the next report has number 2.
  mockRow({ operateTimes: 1 })
  await open()
  await scan(assembly)
  await field('不合格数量').fill('2')
  app.backend.reply(ending, null)
  app.loseOnce(ending)
  // Set before the tap, since the reload after the lost answer reads it. The row is not pending,
  // but its next report number is now 3 instead of 2, which proves that the report arrived.
  mockRow({ status: 3, operateTimes: 2, operateUnqualifiedConfirmNumber: 2 })
  await tap('提交报工')
  await expect.element(notice).toHaveTextContent('操作成功')
  await expect.element(field('不合格数量')).toHaveValue('')

  mockRow({ status: 2, operateTimes: 3, operateUnqualifiedConfirmNumber: 2 })
  await pullDown()
  await expect.element(button('撤回报工')).toBeEnabled()
  app.backend.reply('cancelOperate', null)
  app.loseOnce('cancelOperate')
  // The row is no longer pending, yet the confirmed bad pieces rose from 2 to 4. So the report was
  // confirmed, not withdrawn, and the network error has to remain.
  mockRow({ status: 3, operateTimes: 3, operateUnqualifiedConfirmNumber: 4 })
  await tap('撤回报工')
  await expect.element(button('提交报工')).toBeEnabled()
  await expect.element(notice).toHaveTextContent('网络连接失败')
})

test('after a sleep the phone shows the current open quantity, and keeps the input', async () => {
  const mockOpenQuantity = (availableConfirmNum: number, lastOperateNumber?: number) =>
    mockOrders(order(1, { list: [{ ...order(1).list![0], availableConfirmNum, lastOperateNumber }] }))
  mockOpenQuantity(7, 5)
  await open()
  await scan(assembly)
  await expect.element(field('报工数量')).toHaveValue('5')
  // Nothing was typed, so the field follows the new proposal. The 4 typed next is kept as input
  // and outlasts the reload.
  await sleep(() => mockOpenQuantity(6, 3))
  await expect.element(field('报工数量')).toHaveValue('3')
  await field('报工数量').fill('4')
  // If the open quantity changes after the tap, the user has to review it first.
  const release = app.hold('getWorkInfoListByStation')
  // 4 is still within the new limit, so the second tap can send it unchanged.
  await sleep(() => mockOpenQuantity(4, 2))
  await tap('提交报工')
  release()
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('报工数量')).toHaveValue('4')
  await tap('提交报工')
  await expect.poll(sentReports).toHaveLength(1)
})

test('a code that is scanned while a report is being sent is handled afterwards', async () => {
  await open()
  await scan(assembly)
  await field('报工数量').fill('3')
  const release = app.hold(ending)
  await tap('提交报工')
  // The scan has to wait for the answer. The input is dropped once the report is sent, so the next
  // station opens without a question.
  await scan(wiring)
  await expect.element(field('报工数量')).toHaveValue('3')
  // The quantity cannot be changed while it is being sent.
  await expect.element(field('报工数量')).toBeDisabled()
  release()
  await message('BG2612002')
  expect(sentReports()).toHaveLength(1)
})

test('a corrected quantity is not sent until the user taps again', async () => {
  mockOrders(order(1))
  await open()
  await scan(assembly)
  // Only 7 are open, so leaving the field cuts 10 to 7, and the tap that caused this sends
  // nothing.
  await field('报工数量').fill('10')
  await tap('提交报工')
  await message('不可大于最大工单数量')
  await expect.element(field('报工数量')).toHaveValue('7')
  expect(sentReports()).toHaveLength(0)
  // 7 + 1 = 8 is more than 7, and with both fields filled both are cleared.
  await field('不合格数量').fill('1')
  await tap('提交报工')
  await expect.element(field('报工数量')).toHaveValue('')
  expect(sentReports()).toHaveLength(0)
})

test('only a selected order opens, and if it leaves the station, the list is shown again', async () => {
  // With three orders none opens by itself. Order 2 waits for its previous step.
  mockOrders(order(1), order(2, { seqControlFlag: '0' }), order(3))
  await open()
  await scan(assembly)
  await expect.element(choice(/支架2/)).toBeVisible()
  press(choice(/支架2/))
  await tap('下一步')
  await message('请选择报工数据')
  await choice(/支架1/).click()
  // Filtering drops the selection of order 1, so the next tap finds nothing to open.
  await page.getByPlaceholder(/工单编号/).fill('支架3')
  await tap('下一步')
  await message('请选择报工数据')
  await choice(/支架3/).click()
  await tap('下一步')
  await field('报工数量').fill('7')
  await back()
  await tap('仍要离开')
  // Going back closes the order but keeps it selected, so it opens again without another choice.
  // The typed 7 is gone.
  await tap('下一步')
  await expect.element(field('报工数量')).toHaveValue('')

  await field('报工数量').fill('7')
  app.backend.reply(ending, null)
  // Order 3 is missing from the reload after the report. That clears the selection and the search
  // text too, otherwise the filter would still hide order 1.
  mockOrders(order(1), order(2))
  await tap('提交报工')
  await expect.element(choice(/支架1/)).toBeVisible()
  expect(lastReport()).toMatchObject({ workOrderSn: 'A/3&#', coverAccount: '' })

  mockOrders()
  await pullDown()
  await message('没有已上线工单！')
  // A single order that is not blocked opens at once after a scan.
  mockOrders(order(5))
  await scan(wiring)
  await expect.element(orderText('支架5')).toBeVisible()
})
