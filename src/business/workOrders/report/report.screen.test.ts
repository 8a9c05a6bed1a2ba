/*
 * Drives the pages for reporting on one step and on several steps of an order as a user would, and
 * checks both the messages shown and the request bodies that reach the backend. Tests take their
 * order and steps from `findOrder`, open a page, fill in fields by their labels and compare the
 * result with `sentReports`. Answers of the backend can be replaced, held back or lost, which lets
 * a test place a tap exactly between a request and its answer. Replies for the settings are
 * registered before the page under test is opened.
 */
import { refuse } from '@backend/index'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, sleep, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'
import { writeAddress } from '@/kit/pages/address'
import type { WorkOrder, WorkOrderProcess } from '../records'

const app = useApp()
const folder = '/pages/kzrwm/orderReport'

/** Finds an order of bolts with two steps, pressing and packing. A box contains 100 bolts. */
async function findOrder() {
  await app.open('/pages/kzrhome/workbench/index')
  const orderQuery = { orderStatus: 2, pageNo: 1, pageSize: 50 }
  const { list } = (await callAsColleague(app, 'kzrWmWorkOrder/queryPage', orderQuery)) as { list: WorkOrder[] }
  // The tests rely on an order for this product among the first 50 with status 2. Without one, the
  // destructuring throws before anything is tested.
  const { orderCode } = list.find(({ productCode }) => productCode === 'M-2001')!
  const steps = (await callAsColleague(app, 'kzrWmWorkOrder/queryProcessList', { orderCode })) as WorkOrderProcess[]
  return { orderCode, steps }
}
/**
 * The outer array has one entry for each call, the inner one has the reports of that call. A
 * comparison with `[[...]]` therefore also proves that there was exactly one call with one report.
 */
const sentReports = () => app.backend.sent('insertReportList') as object[][]
const tab = (name: string) => page.getByRole('tab', { name })
/**
 * Each worker has fields with the same labels, so a field is only unique within the region that
 * bears the worker's name.
 */
const textboxIn = (name: string, label: string) => page.getByRole('region', { name }).getByRole('textbox', { name: label })

test('only steps with entries are sent, and a second attempt sends the same data', async () => {
  const { orderCode } = await findOrder()
  await app.open(`${folder}/reportBatch?order=${orderCode}`, null)
  await pick(button('单位'), '箱')
  // In boxes of 100, 0.05 is 5 pieces. The 0.014 below is cut to 0.01, which is 1 piece.
  await field('良品').fill('0.05')
  await field('不良').fill('0.014')
  await message('= 5 件')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await pick(field('不良备注'))
  // The button leaves this reason with a number that differs from the 0.01 bad boxes, so the first
  // attempt to send is refused.
  await tap('划伤增加')
  await tap('确定')
  await tab('包装').click()
  await tap('提交')
  await tap('提交(1)')
  // Rounded to two decimal places, which is the setting of this tenant.
  await message('不良项数量之和不等于不良品数！')
  // The packing tab was open when the report was sent. The page has to return to the step with the
  // mistake, or the user would not see which entry to correct.
  await expect.element(tab('冲压')).toHaveAttribute('aria-selected', 'true')
  await expect.element(field('不良')).toHaveValue('0.01')

  await field('不良备注').click()
  await page.getByRole('textbox', { name: '划伤' }).fill('0.01')
  await tap('确定')
  // The report was stored, but its answer is lost. The user sees the new open quantity before they send it again.
  const openCount = Number((field('报工').element() as HTMLInputElement).value)
  app.loseOnce('insertReportList')
  await tap('提交')
  await tap('提交(1)')
  // Five good pieces and one bad piece are 6 pieces, or 0.06 of a box. The limit is shown in the
  // selected unit and drops although the answer never arrived.
  await expect.element(field('报工')).toHaveValue(String(openCount - 0.06))
  await tap('提交(1)')
  await message(/可能已经生效/)
  await tap('确定')
  await message('报工成功')
  const [first, second] = sentReports()
  // The bodies must be equal although the open quantity has changed in between: a repeated attempt
  // may not convert or round the entries a second time. The wage of 1.75 is 0.35 for each of the 5
  // good pieces.
  expect(second).toEqual(first)
  expect(first).toMatchObject([
    {
      orderCode,
      processName: '冲压',
      stationCode: 'S01',
      repNum: 5,
      supRepNum: '0.05',
      unqualifiedNum: 1,
      pieceWage: 1.75,
      badRecordList: [{ badCauses: '划伤', unqualifiedNum: 1, supUnqualifiedNum: '0.01' }],
    },
  ])
})

test('several workers share a report, and their shares add up to its quantity', async () => {
  const { steps } = await findOrder()
  const settings = { wagePieceControl: '1', wageControl: '1', replaceWorkRepControl: '1' }
  app.backend.reply('kzrWmSystemSetting/query', settings)
  // The step has no station S09. After the message the page falls back to the first station, which
  // is why S01 is expected in the report.
  await app.open(writeAddress(`${folder}/report`, { list: steps[0], resCode: 'S09' }), null)
  await message(/没有工位S09/)
  await field('良品').fill('10')
  const add = async (...names: string[]) => {
    await tap('添加报工人')
    for (const name of names) await choice(name).click()
    await tap(`确定(${names.length})`)
  }
  await add('韩雪', '邓伟')
  await expect.element(textboxIn('邓伟', '计件')).toHaveValue('5')
  await add('徐静')
  const shares = () => ['韩雪', '邓伟', '徐静'].map(name => (textboxIn(name, '计件').element() as HTMLInputElement).value)
  // Ten pieces do not divide evenly by three, so the first worker gets the extra one. The split is
  // renewed when a worker joins, as long as no share has been typed.
  await expect.poll(shares).toEqual(['4', '3', '3'])
  // The shares are now 5 + 3 + 3 = 11 for 10 good pieces, which is refused. Setting the last one
  // to 2 makes the sum right again.
  await textboxIn('韩雪', '计件').fill('5')
  await tap('提交')
  await message('各报工人良品数之和不等于良品数！')
  await textboxIn('徐静', '计件').fill('2')
  // Entered shares stay when the user changes the quantity or the unit.
  await field('良品').fill('1')
  await field('良品').fill('10')
  await pick(button('单位'), '箱')
  await expect.poll(shares).toEqual(['0.05', '0.03', '0.02'])
  await pick(button('单位'), '件')
  await expect.poll(shares).toEqual(['5', '3', '2'])
  // The coefficient changes only the worker's part of the wage. At 0.4 a piece the wage is 4, and
  // the weights are 5, 3 and 2 × 1.5 = 3, together 11. That gives 4 × 5 / 11 = 1.8182 for the
  // first worker and 4 × 3 / 11 = 1.0909 for each of the others.
  await textboxIn('徐静', '系数').fill('1.5')
  // Only the bad pieces are split again.
  await field('不良').fill('1')

  // Another reporter has other prices. The user can replace a price by a number, but not by other text.
  const release = app.hold('queryWageInfo', 'hanxue')
  await field('报工用户').click()
  await choice('韩雪').click()
  await tap('确定(1)')
  await message('代报')
  await field('计件单价').fill('0.5')
  // The price of the new reporter arrives only now, after the user has typed one. It must not
  // replace the typed price, but it is what the field returns to when the text "五毛" is refused
  // below.
  release()
  await pause()
  await expect.element(field('计件单价')).toHaveValue('0.5')
  await field('计件单价').fill('五毛')
  await field('良品').click()
  await message('仅可输入数字!')
  await expect.element(field('计件单价')).toHaveValue('0.385')
  await field('计件单价').fill('0.4')
  // Selects the same reporter again.
  await field('报工用户').click()
  // Choosing the same reporter again must keep the typed price of 0.4, which the report below
  // still contains.
  await tap('确定(1)')
  // The second click of the double click must not send the report again; the expected list has a
  // single call.
  await button('提交').dblClick()
  await message('报工成功')
  expect(sentReports()).toMatchObject([
    [
      {
        repWorkAccount: 'hanxue',
        stationCode: 'S01',
        piecePrice: 0.4,
        pieceWage: 4,
        multiplayerFlag: '1',
        multiplayerRepWorkDTOS: [
          { multiplayerRepWorkAccount: 'hanxue', repNum: 5, salary: 1.8182 },
          { repNum: 3, salary: 1.0909 },
          { repNum: 2, wageCoefficient: '1.5', salary: 1.0909 },
        ],
      },
    ],
  ])
})

test('the limit is the current open quantity, not the one that the page before has shown', async () => {
  const { orderCode, steps } = await findOrder()
  const [{ processId: orderProcessId, toDoNumber }] = steps
  // The colleague reports all but four pieces, while `steps[0]` still carries the old open
  // quantity to the page.
  const repNum = Number(toDoNumber) - 4
  const report = { orderCode, orderProcessId, repNum, repWorkAccount: 'hanxue', repWorkName: '韩雪' }
  await callAsColleague(app, 'kzrWmWorkOrderReport/insertReportList', [report])
  const release = app.hold('queryProcessList')
  await app.open(writeAddress(`${folder}/report`, { list: steps[0] }), null)
  await field('良品').fill('5')
  // The tap comes while the current steps are still on their way. Sending has to wait for them,
  // since 5 pieces would pass the old limit but exceed the 4 that are left.
  await tap('提交')
  release()
  await message('良品数+不良数大于报工数!')
  await expect.element(field('报工')).toHaveValue('4')
  expect(sentReports()).toEqual([])
})

test.each(['report', 'reportBatch'])(
  '%s shows the current open quantity after the phone was asleep, and keeps all entries',
  async name => {
    const { orderCode, steps } = await findOrder()
    const [{ processId: orderProcessId, toDoNumber }] = steps
    const reportAll = (repNum: number) =>
      callAsColleague(app, 'kzrWmWorkOrderReport/insertReportList', [
        { orderCode, orderProcessId, repNum, repWorkAccount: 'hanxue', repWorkName: '韩雪' },
      ])
    const sleepUntil = (hour: number, meanwhile: () => unknown) =>
      sleep(() => {
        vi.setSystemTime(new Date(2026, 11, 24, hour))
        return meanwhile()
      })
    onTestFinished(() => void vi.useRealTimers())
    // Only `Date` is faked. Timeouts keep running, so waiting for messages and elements still
    // works.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 14) })
    app.backend.reply('kzrWmSystemSetting/query', { wagePieceControl: '1', wageTimeControl: '1' })
    // The address carries both the step and the order, so that the same test serves both pages.
    await app.open(writeAddress(`${folder}/${name}`, { list: steps[0], order: orderCode }), null)
    await expect.element(field('报工')).toHaveValue(String(toDoNumber))
    await sleepUntil(17, () => reportAll(Number(toDoNumber) - 6))
    await expect.element(field('报工')).toHaveValue('6')
    // Nothing has been entered yet, so the default times move along with the clock. Once a
    // quantity is typed, the times stay at 17:00 even when the phone wakes at 20:00.
    await expect.element(field('结束时间')).toHaveValue('2026-12-24 17:00')
    await field('良品').fill('5')
    await sleepUntil(20, () => reportAll(2))
    await expect.element(field('报工')).toHaveValue('4')
    // The entry stays at 5 although only 4 pieces are open now. It is left to the user to correct
    // it.
    await expect.element(field('良品')).toHaveValue('5')
    await expect.element(field('结束时间')).toHaveValue('2026-12-24 17:00')
  },
)

test('a report that is paid by the hour is sent with one tap, even if its times have moved while the phone was asleep', async () => {
  const { steps } = await findOrder()
  onTestFinished(() => void vi.useRealTimers())
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 14) })
  app.backend.reply('kzrWmSystemSetting/query', { wagePieceControl: '0', wageTimeControl: '1', wageControl: '1' })
  await app.open(writeAddress(`${folder}/report`, { list: steps[1] }), null)
  await expect.element(field('时长')).toHaveValue('8小时')
  // One minute later both default times have moved, so the duration is asked for again. The tap
  // falls into that wait and must still lead to a report without a second tap. The period remains
  // eight hours, and 8 × 24 gives the wage of 192.
  const release = app.hold('queryTimeDiff')
  await sleep(() => vi.setSystemTime(new Date(2026, 11, 24, 14, 1)))
  await tap('提交')
  release()
  await expect.poll(sentReports).toMatchObject([[{ repEndTime: '2026-12-24 14:01:00', pieceWage: 192 }]])
})

test.each([
  ['report', {}, [['提交', '报工成功']]],
  [
    'reportBatch',
    { wagePieceControl: '1', wageControl: '1' },
    [
      ['提交', '提交报工'],
      ['提交(1)', '未维护工价'],
      ['提交(1)', '报工成功'],
    ],
  ],
])(
  '%s is sent even if its step has no price yet; with the settings %j, the user gets a message first',
  async (name, settings, taps) => {
    const { orderCode, steps } = await findOrder()
    app.backend.reply('kzrWmSystemSetting/query', settings)
    app.backend.reply('queryWageInfo', refuse(500, '未维护工价'))
    await app.open(writeAddress(`${folder}/${name}`, { list: steps[0], order: orderCode }), null)
    await field('良品').fill('10')
    for (const [buttonName, expectedMessage] of taps) {
      // Checked before each tap, so that only the last one may send the report. A missing price
      // then counts as 0.
      expect(sentReports()).toEqual([])
      await tap(buttonName)
      await message(expectedMessage)
    }
    expect(sentReports()).toMatchObject([[{ repNum: 10, pieceWage: 0 }]])
  },
)

const bothKinds = { wagePieceControl: '1', wageTimeControl: '1', wageControl: '1' }
// With 100 pieces at 0.35 the wage is 35. If both kinds are on but only hours have a price, the
// report is paid by time: 8 × 22.5 = 180.
test.each([
  [{ wagePieceControl: '1' }, { piece: 0.35, time: null }, { repType: '2', pieceWage: 35 }],
  // Only hours have a price.
  [bothKinds, { piece: null, time: 22.5 }, { repType: '1', pieceWage: 180 }],
])('a report waits for its price while the network is down: %j, %j', async (settings, prices, expectedWage) => {
  const { steps } = await findOrder()
  // A fixed open quantity of 120 leaves room for the 100 pieces. The reply for the steps repeats
  // it, so that a refresh does not change the limit.
  const list = { ...steps[0], toDoNumber: 120 }
  app.backend.reply('queryProcessList', [list])
  app.backend.reply('insertReportList', true)
  app.backend.reply('kzrWmSystemSetting/query', settings)
  app.backend.reply('queryWageInfo', prices)
  await app.open(writeAddress(`${folder}/report`, { list }), null)
  await field('良品').fill('100')
  const connect = app.loseFrom('queryWageInfo')
  // Changing the station asks for the price again, and each later attempt to send fails for lack
  // of it. None of these taps may send a report.
  for (const buttonName of [/S02/, '提交', '提交']) {
    await tap(buttonName)
    await message('网络连接失败')
  }
  connect()
  // This tap fetches the price but does not send yet, so that the user can see the changed content
  // first. The next tap sends it.
  await tap('提交')
  await message('内容刚刚更新')
  await tap('提交')
  await message('报工成功')
  expect(sentReports()).toMatchObject([[{ stationCode: 'S02', repNum: 100, ...expectedWage }]])
})

test('a report with a price that the user has typed does not need the price of the service', async () => {
  const { steps } = await findOrder()
  app.backend.reply('kzrWmSystemSetting/query', { wagePieceControl: '1', wageControl: '1' })
  app.loseOnce('queryWageInfo')
  await app.open(writeAddress(`${folder}/report`, { list: steps[0] }), null)
  await field('良品').fill('10')
  await field('计件单价').fill('0.5')
  // The lost price is never needed, because 10 pieces at the typed 0.5 give the wage of 5.
  await expect.element(field('工资')).toHaveValue('5')
  await tap('提交')
  await message('报工成功')
  expect(sentReports()).toMatchObject([[{ pieceWage: 5 }]])
})

// A typed 0 counts as a price for pieces if the service has one too. If the service has none, it
// leaves the report paid by the hour: 8 × 20 = 160, even after 25 was typed in between.
test.each([
  ['nothing for a piece is not paid by the hour', '0.25', ['0'], { repType: '2', pieceWage: 0 }],
  ['something for a piece by a slip is paid by the hour all the same', null, ['25', '0'], { repType: '1', pieceWage: 160 }],
])('a user who types %s', async (_, piece, typedPrices, report) => {
  const { steps } = await findOrder()
  app.backend.reply('kzrWmSystemSetting/query', bothKinds)
  app.backend.reply('queryWageInfo', { piece, time: 20 })
  await app.open(writeAddress(`${folder}/report`, { list: steps[0] }), null)
  await field('良品').fill('10')
  for (const price of typedPrices) await field('计件单价').fill(price)
  await tap('提交')
  await message('报工成功')
  expect(sentReports()).toMatchObject([[report]])
})

test.each([
  [
    'a quantity that was emptied',
    bothKinds,
    async () => {
      await pick(button('单位'), '箱')
      await field('良品').fill('5')
      await tap('提交')
      await expect.element(choice('冲压')).toBeChecked()
      // Opening the panel has already ticked the pressing step. Emptying its quantity has to
      // untick it, or the button further down would count two steps.
      await panel('提交报工').getByRole('button', { name: '关闭' }).click()
      await field('良品').fill('')
    },
  ],
  ['times that were set back', { wagePieceControl: '0', wageTimeControl: '1' }, () => tap('重置计时')],
])('%s does not count as an entry', async (_, settings, change) => {
  const { orderCode } = await findOrder()
  onTestFinished(() => void vi.useRealTimers())
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 14) })
  app.backend.reply('kzrWmSystemSetting/query', settings)
  app.backend.reply('queryWageInfo', { piece: null, time: 20 })
  await app.open(`${folder}/reportBatch?order=${orderCode}`, null)
  await expect.element(field('时长')).toHaveValue('8小时')
  // The clock moves on so that the times which are set back differ from those at opening. They
  // must still count as untouched.
  vi.setSystemTime(new Date(2026, 11, 24, 14, 1))
  await change()
  await tap('提交')
  await choice('包装').click()
  await tap('提交(1)')
  await message('报工成功')
  expect(sentReports()).toEqual([[expect.objectContaining({ processName: '包装', pieceWage: 160 })]])
})

test('a step that the user has unticked stays unticked while other steps are changed and sent', async () => {
  const { orderCode, steps } = await findOrder()
  const labelled = { ...steps[1], processId: 'labels', processCode: 'labels', processName: '贴标' }
  app.backend.reply(
    'queryProcessList',
    [...steps, labelled].map(step => ({ ...step, toDoNumber: 60 })),
  )
  for (const call of ['queryWageInfo', 'insertReportList']) app.backend.reply(call, {})
  await app.open(`${folder}/reportBatch?order=${orderCode}`, null)
  await field('良品').fill('5')
  await tab('包装').click()
  await field('良品').fill('70')
  await tap('提交')
  // Unticks pressing, which was ticked because of its 5 pieces. The refused attempt with 70 of 60
  // open pieces, and the changes after it, must not tick it again.
  await choice('冲压').click()
  await tap('提交(1)')
  await message('良品数+不良数大于报工数!')
  await field('良品').fill('7')
  await tap('提交')
  await tap('提交(1)')
  await message('报工成功')
  await tab('贴标').click()
  await field('良品').fill('9')
  // The remaining steps are ticked for the next call.
  for (const calls of [2, 3]) {
    await tap('提交')
    await tap('提交(1)')
    await expect.poll(sentReports).toHaveLength(calls)
  }
  // Pressing comes last: it is sent only when no other step with entries is left.
  const expectedReports = [
    ['包装', 7],
    ['贴标', 9],
    ['冲压', 5],
  ]
  expect(sentReports()).toEqual(
    expectedReports.map(([processName, repNum]) => [expect.objectContaining({ processName, repNum })]),
  )
})

test('after a lost answer the user is asked before they report on the same step again, but not on another step', async () => {
  const { orderCode, steps } = await findOrder()
  const reportOn = async (step: WorkOrderProcess) => {
    await app.open(writeAddress(`${folder}/report`, { list: step }), null)
    await field('良品').fill('1')
    await tap('提交')
  }
  await app.open(`${folder}/reportBatch?order=${orderCode}`, null)
  await field('良品').fill('1')
  app.loseOnce('insertReportList')
  await tap('提交')
  await tap('提交(1)')
  await message('网络连接失败')
  // The uncertain report on pressing was sent from the other page. It has to be remembered across
  // pages and must outlast a successful report on packing.
  await reportOn(steps[1])
  await message('报工成功')
  await reportOn(steps[0])
  await message(/可能已经生效/)
})

test('if only hours are paid, a ticked step is sent with its times', async () => {
  const { orderCode, steps } = await findOrder()
  app.backend.reply('kzrWmSystemSetting/query', { wagePieceControl: '0', wageTimeControl: '1', wageControl: '1' })
  // Some services send the number and the product only in the order, not in its steps.
  app.backend.reply(
    'queryProcessList',
    steps.map(step => ({ ...step, orderCode: undefined, productCode: null })),
  )
  await app.open(`${folder}/reportBatch?order=${orderCode}`, null)
  await expect.element(field('时长')).toHaveValue('8小时')
  expect(field('良品').elements()).toEqual([])
  // Confirming the picker without a change must not count as an entry. Otherwise pressing would be
  // ticked along with packing.
  await field('开始时间').click()
  await tap('确定')
  await tap('提交')
  await choice('包装').click()
  // While the answer is held, the report is on its way, and the button for closing the panel must
  // have no effect.
  const release = app.hold('insertReportList')
  await tap('提交(1)')
  // The panel stays open, since changes in the form would not be sent.
  await panel('提交报工').getByRole('button', { name: '关闭' }).click()
  await pause(500)
  await expect.element(panel('提交报工')).toBeVisible()
  release()
  await message('报工成功')
  const [[report]] = sentReports()
  // The units can only be asked for with the product of the order, as the steps come without one.
  // The number of the order is filled in the same way in the report below.
  expect(app.backend.sent('queryUnitsByItemCodes')).toEqual([{ itemCodes: ['M-2001'], status: 'Y' }])
  expect(report).toMatchObject({ orderCode, processName: '包装', repType: '1', repNum: 0, pieceWage: 192 })
  expect(report).toHaveProperty('repStartTime', expect.stringMatching(/ \d\d:\d\d:00$/))
  // All steps have the same times, which are sent only once.
  expect(app.backend.sent('queryTimeDiff')).toHaveLength(1)
})
