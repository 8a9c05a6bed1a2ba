/*
 * Drives the page on which workers bind themselves to stations and report their work, in a browser
 * against a mocked backend. A scan opens an order, saved bindings lead to the report form, and a
 * pending report in turn blocks the removal of its binding. Some tests rely on what the backend
 * keeps between requests; others set the bindings with `mockBindings`, to control quantities or
 * changes made meanwhile. Answers are held back or lost to check that the page still ends up with
 * the right order and the stored data.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, pause, pick, pullDown, scan, tap } from '@/testing/phone'
import type { ReportRow } from '../records'

const app = useApp()
/**
 * The tests pass null to open the page a second time, as after a restart.
 */
const open = (account?: null) => app.open('/pages/vqlwr/userReport/index', account)
const tab = (name: string) => page.getByRole('tab', { name })
const orderText = (code: string) => page.getByText(code, { exact: true })
const sentBodies = (ending: string) => app.backend.sent(ending)
const bind = 'vqlwr/OperateRecords'
const report = 'OperateRecords/submitOperate'
const inspection = 'OperateRecords/createForFirstPatrol'

/**
 * `row(2)` is 工序2 at station 72 with 9 pieces left to report. Overrides replace single values.
 */
const row = (processId: number, overrides: Partial<ReportRow> = {}): ReportRow => ({
  processId,
  processName: `工序${processId}`,
  stationId: 70 + processId,
  stationName: `工位${processId}`,
  availableConfirmNum: '9.000000',
  ...overrides,
})
/** Binds the user to the given stations, whichever order is opened. */
const mockBindings = (...rows: ReportRow[]) => app.backend.reply('recordSumByProcessStation', rows)

test('users bind themselves once, report at their stations, and find them again after a restart', async () => {
  await open()
  await tab('报工').click()
  await message('请先在绑定工位页选择工单')
  await scan('KH-26/07#A&B')
  await message('请先绑定工位')
  await pick(field('工序'), '总装', '总装二号位')
  await tap('新增绑定')
  await pick(field('工序', 1), '调试', '调试台')
  await tap('保存绑定')
  // No tab is tapped before this, because saving the bindings has already led to the report form.
  await field('报工数量').fill('5')
  // Both bindings travel in one request, as a list.
  expect(sentBodies(bind)).toEqual([
    [
      { processId: expect.any(String), stationId: expect.any(String) },
      { processId: expect.any(String), stationId: expect.any(String) },
    ],
  ])
  await tap('提交报工')
  await expect.element(button('撤回报工')).toBeEnabled()
  const { query, body } = app.backend.calls.find(({ path }) => path.endsWith(report))!
  expect(query).toEqual({ workOrderSn: 'KH-26/07#A&B', coverAccount: '' })
  expect(body).toMatchObject([{ operateNumber: 5, scanCodeFlag: '2', stationName: '总装二号位' }])

  await open(null)
  await expect.element(button(/^总装-总装二号位/)).toBeVisible()

  // A binding with reports is locked.
  await tab('绑定工位').click()
  await expect.element(field('工序')).toHaveAttribute('readonly')
  await tap('删除')
  await tap('确定')
  await message('有报工待确认，不能取消绑定')
  // The second binding has no report, so it can be removed while the first is still refused.
  await tap('删除', 1)
  await tap('确定')
  await message('取消绑定成功')
  await expect.element(field('工序', 1)).not.toBeInTheDocument()
  await tab('报工').click()
  await tap('撤回报工')
  await expect.element(button('提交报工')).toBeEnabled()
  await tab('绑定工位').click()
  await tap('删除')
  await tap('确定')
  // Without any binding the order is closed.
  await message('请扫描或输入工单编号')
  // Closing the order must not cause a lookup with an empty number.
  expect(sentBodies('infoBySn').every(request => (request as { sn: string }).sn)).toBe(true)
  await open(null)
  await message('请扫描或输入工单编号')
})

test('a station without reports can be replaced by another one', async () => {
  await open()
  await scan('BG2612001')
  await pick(field('工序'), '总装', '总装一号位')
  await tap('保存绑定')
  await tab('绑定工位').click()
  // Changing the station of a stored line has to replace the old binding, not add a second one
  // beside it.
  await pick(field('工位'), '总装二号位')
  await tap('保存绑定')
  await expect.element(button(/^总装-总装二号位/)).toBeVisible()
  await expect.element(button(/^总装-总装一号位/)).not.toBeInTheDocument()
})

test('the order scanned last is opened, and the user is asked before unsaved input is lost', async () => {
  await open()
  // Holds the lookup of the first number only, so the second one overtakes it. The late answer
  // must not bring the first order back.
  const release = app.hold('infoBySn', 'BG2612001')
  await scan('BG2612001', 'BG2612002')
  await message('请先绑定工位')
  release()
  await pause()
  await expect.element(orderText('BG2612002')).toBeVisible()
  await scan('BG2612006')
  await message('此工单未发布')
  await scan('M-1003')
  await message('找不到符合M-1003的订单!')

  await scan('BG2612001')
  await pick(field('工序'), '总装', '总装一号位')
  await scan('BG2612002')
  // Cancelling keeps BG2612001 open together with the station that was picked but not saved.
  await tap('取消')
  // Input also stays if the same order is scanned again, or the page is pulled down.
  await scan('BG2612001')
  await pullDown()
  await expect.element(field('工位')).toHaveValue('总装一号位')
  await expect.element(page.getByRole('searchbox')).toHaveValue('BG2612001')
  await scan('BG2612002')
  await tap('仍要离开')
  await expect.element(orderText('BG2612002')).toBeVisible()
  await expect.element(field('工位')).toHaveValue('')
  // Leaving with 仍要离开 discards the input, so no binding was sent at any point.
  expect(sentBodies(bind)).toHaveLength(0)
})

test('an order that is scanned while bindings are being saved is opened afterwards', async () => {
  await open()
  await scan('BG2612001')
  await pick(field('工序'), '总装', '总装一号位')
  const release = app.hold(bind)
  await tap('保存绑定')
  // The order must not change while the save is held, or its result would meet the wrong order.
  // The scan is kept and carried out after the release.
  await scan('BG2612002')
  await expect.element(orderText('BG2612001')).toBeVisible()
  release()
  await expect.element(orderText('BG2612002')).toBeVisible()
  await message('请先绑定工位')
  // Going back shows that the bindings were stored for the first order, not for the one scanned
  // meanwhile.
  await scan('BG2612001')
  await expect.element(button(/^总装-总装一号位/)).toBeVisible()
})

test('after a lost answer, the stored bindings are checked', async () => {
  await open()
  await scan('BG2612001')
  await pick(field('工序'), '总装', '总装一号位')
  // The save takes effect but its answer is lost, so the page has to find out from the stored
  // bindings that it succeeded.
  app.loseOnce(bind)
  await tap('保存绑定')
  await expect.element(button(/^总装-总装一号位/)).toBeVisible()
  await tab('绑定工位').click()
  // The saved line must not appear twice, once as typed and once as stored.
  await expect.element(field('工序', 1)).not.toBeInTheDocument()
  app.loseOnce('OperateRecords/cancle')
  await tap('删除')
  await tap('确定')
  await message('取消绑定成功')
  await message('请扫描或输入工单编号')
})

test("a colleague's report on the step only matters if the typed quantity no longer fits", async () => {
  mockBindings(row(1, { availableConfirmNum: '40.000000' }))
  await open()
  await scan('BG2612001')
  await field('报工数量').fill('8')
  // The form was loaded with 40 available pieces. With 7 left, the typed 8 is refused; with 12 it
  // fits, and the report carries the new 12.
  mockBindings(row(1, { availableConfirmNum: '7.000000' }))
  await tap('提交报工')
  await message('不可大于最大工单数量')
  mockBindings(row(1, { availableConfirmNum: '12.000000' }))
  app.backend.reply(report, null)
  await tap('提交报工')
  await expect.poll(() => sentBodies(report)).toMatchObject([[{ operateNumber: 8, availableConfirmNum: '12.000000' }]])
})

test.each([
  ['some', { lastOperateNumber: '5.000000', remark: '料废' }],
  ['nothing', {}],
])('a withdrawn report stays in the form to be corrected, though the service keeps %s of it', async (_, keptFields) => {
  mockBindings(row(1, { fid: 9, status: 2, lastOperateNumber: '5.000000', unqualifiedNumber: '2.000000', remark: '料废' }))
  await open()
  await scan('BG2612001')
  // Replaces the bindings at the moment the withdrawal is requested, so a later load sees the
  // report with status 1. `void` makes the reply itself empty.
  app.backend.reply('cancelOperate', () => void mockBindings(row(1, { fid: 9, status: 1, unqualifiedNumber: 2, ...keptFields })))
  await tap('撤回报工')
  await expect.element(button('提交报工')).toBeEnabled()
  await field('报工数量').fill('6')
  app.backend.reply(report, null)
  await tap('提交报工')
  // In the second case the service no longer returns the remark, so it can only come from what the
  // form has kept.
  await expect.poll(() => sentBodies(report)).toMatchObject([[{ operateNumber: 6, unqualifiedNumber: 2, remark: '料废' }]])
})

test('a custom reason can be typed to its end, even if it is empty or equals a listed one meanwhile', async () => {
  mockBindings(row(1), row(2, { remark: '划伤' }))
  await open()
  await scan('BG2612001')
  const reason = field('不良原因')
  await pick(reason, '自定义')
  await reason.click()
  // After two characters the text equals the listed reason 工废. Were the text field to close then,
  // the rest could not be typed.
  await userEvent.keyboard('工废，划伤')
  await expect.element(reason).toHaveValue('工废，划伤')
  // Switching steps shows the stored reason of the other row, and clearing it must not close the
  // text field either.
  await button(/^工序2/).click()
  await expect.element(reason).toHaveValue('划伤')
  await reason.clear()
  await userEvent.keyboard('磕碰')
  await expect.element(reason).toHaveValue('磕碰')
  // The text field only closes when a listed reason is picked.
  await tap('选择')
  await tap('工废')
  await tap('确定')
  await expect.element(button('选择')).not.toBeInTheDocument()
  await expect.element(reason).toHaveValue('工废')
})

test('an inspection is requested for the open step, each time with a new quantity', async () => {
  // Step 2 keeps its station id 72, but without a station name its report is refused before
  // anything is sent.
  mockBindings(row(1), row(2, { stationName: null }))
  await open()
  await scan('BG2612001')
  await button(/^工序2/).click()
  await field('报工数量').fill('3')
  await tap('提交报工')
  await message('请选择工位')
  expect(sentBodies(report)).toHaveLength(0)

  await tap('申请检验')
  await choice('过程检').click()
  await field('申请检验数量').fill('0')
  // The first attempt reports the typed 0 as invalid; the second meets the rule for a quantity
  // that is still missing.
  await tap('提交申请')
  await message('申请检验数量需大于0')
  await tap('提交申请')
  await message('请填写申请检验数量')
  await field('申请检验数量').fill('10')
  await tap('提交申请')
  await message('不可大于可报工单数量')
  // The typed 10 has been lowered to the 9 pieces available on the row, which is what gets sent
  // below.
  await expect.element(field('申请检验数量')).toHaveValue('9')
  app.backend.reply(inspection, null)
  // After a lost answer it is unknown whether the request took effect. Another attempt therefore
  // warns first, and is sent only once confirmed, which explains the two equal requests.
  app.loseOnce(inspection)
  await tap('提交申请')
  await expect.element(button('提交申请')).toBeEnabled()
  await tap('提交申请')
  await message(/可能已经生效/)
  await tap('确定')
  await expect.element(panel('申请检验')).not.toBeInTheDocument()
  const expectedRequest = {
    productionNo: 'BG2612001',
    materialld: 'M-3001',
    materialCode: '变频控制柜',
    processId: 2,
    checkType: 'patrol',
    checkNum: 9,
    creatoruserid: '陈立群',
  }
  expect(sentBodies(inspection)).toEqual([expectedRequest, expectedRequest])

  await button(/^工序1/).click()
  await tap('申请检验')
  // The 9 requested for step 2 must not be carried over to step 1.
  await expect.element(field('申请检验数量')).toHaveValue('')
})
