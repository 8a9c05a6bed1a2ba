/*
 * Drives the inspection lists, their scans, the panel with the periods of a patrol and the page
 * for materials in a browser. The tests act through the screen and then compare the messages, the
 * address and the requests that the backend recorded. Answers are replaced with `reply` or delayed
 * with `hold`, which fixes the order of events. Expectations about requests are often polled,
 * because a request follows the tap only after some time.
 */
import type { BackendCall } from '@backend/index'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pause, pick, press, scan, scrollTo, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()

const listPath = 'inspTask/queryListPage'
/**
 * Gives undefined while nothing has been sent to such a path, so a polled expectation just tries
 * again.
 */
const lastSent = (ending = listPath) => app.backend.sent(ending).pop()
const search = () => page.getByPlaceholder('单号/批次号')

/** Inspection with the given number, out of 45. */
const inspection = (at: number) => ({ id: `i${at}`, inspDocNo: `JY-${at}.`, productOrderNo: `GD-${at}.`, taskStatus: 'DJY' })
const answerInspections = () =>
  app.backend.reply(listPath, ({ body }: BackendCall) => {
    const { currentPage, pageSize } = body as { currentPage: number; pageSize: number }
    const before = (currentPage - 1) * pageSize
    // With 20 rows a page, page 3 starts after 40 and gets min(20, 5) = 5 rows. Beyond the end the
    // length is negative, which `Array.from` treats as 0.
    return { list: Array.from({ length: Math.min(pageSize, 45 - before) }, (_, at) => inspection(before + at + 1)), total: '45' }
  })

test('filters count while their panel is closed, and each new question begins at page 1', async () => {
  answerInspections()
  await app.open('/pages/vantrel/kzriqc/fqc/index', 'vantrel')
  // The full stop in the made-up numbers keeps "GD-1." from also matching "GD-10.".
  await message('GD-1.')
  // The list is first taken beyond its start, so that the `currentPage: 1` expected below means a
  // return to the first page.
  await scrollTo(page.getByText('GD-20.'))
  await message('GD-25.')
  await tap('筛选')
  await pick(field('车间'), '机加工车间')
  await pick(field('产线'), '精加工线')
  await tap('关闭')
  await expect.poll(() => lastSent()).toMatchObject({ workshopCode: 'C02', plCode: 'L21', currentPage: 1 })
  await page.getByRole('tab', { name: '我的待检' }).click()
  await expect.poll(() => lastSent()).toMatchObject({ mine: 'DJY', workshopCode: 'C02', currentPage: 1 })
  await expect.element(page.getByRole('tab', { name: /我的待检\s*\(45\)/ })).toBeVisible()
  // The production line is cleared with its workshop.
  await tap('清除机加工车间')
  await expect.poll(() => lastSent()).toMatchObject({ workshopCode: '', plCode: '' })
})

test('a scan opens its inspection, whose order is then all that the list shows; only the last scan counts', async () => {
  answerInspections()
  // The answer is built from the scanned label: "8" gives JY-8. with the order GD-8., so the page
  // shows which scan it belongs to.
  app.backend.reply('inspTask/scanCode', ({ body }: BackendCall) =>
    inspection((body as { productionOrderCode: number }).productionOrderCode),
  )
  await app.open('/pages/_base/orvq/kzrqc/fqc/index')
  await message('GD-1.')
  await tap('筛选')
  await pick(field('车间'), '机加工车间')
  // The answer for label 7 is held back until the one for 8 is on screen, so the outdated answer
  // arrives last.
  const giveFirst = app.hold('scanCode', '"7"')
  await scan('7', '8')
  await expect.element(page.getByText('JY-8.')).toBeVisible()
  giveFirst()
  // Without the pause the next expectation would pass at once, before the late answer could
  // replace the page.
  await pause(300)
  await expect.element(page.getByText('JY-8.')).toBeVisible()
  await back()
  // The list now searches for the order of the found inspection. The filter panel that was open
  // during the scan is closed, and the workshop picked before it no longer counts.
  await expect.element(search()).toHaveValue('GD-8.')
  await expect.element(panel('筛选')).not.toBeInTheDocument()
  await expect.poll(() => lastSent()).toMatchObject({ keyword: 'GD-8.', workshopCode: '', currentPage: 1 })
})

test('the label of a delivery holds a record; any other is not sent', async () => {
  await app.open('/pages/vantrel/kzriqc/iqc/index', 'vantrel')
  // The two codes are used up one by one by the two taps. The first is refused on the device, the
  // second reaches the service, which finds nothing.
  device.codes = ['12', '{"arrivalDocNo":"DH0"}']
  await tap('扫码')
  await message('二维码不正确')
  await tap('扫码')
  await message('未查询到检验任务')
  expect(app.backend.sent('inspTask/scanCode')).toEqual([{ arrivalDocNo: 'DH0', standardType: 'IQC' }])
})

// The editions ask different services whether there are items, so "none" is `false` for one and a
// record with an empty list for the other.
test.each([
  ['vantrel', 'inspTask/judgeInspectItem', false],
  ['lumbrisk', 'inspTask/getDetailInfo', { id: '1', inspItems: [] }],
] as const)('%s enters items only where there are some, or totals in place of the page', async (edition, ending, none) => {
  await app.open(`/pages/${edition}/kzriqc/oqc/index`, edition)
  await page.getByText('发货单号').first().click()
  app.backend.reply(ending, none)
  await tap('检验填报')
  await message('没有可检验项目')
  await tap('简单填报')
  // The pattern ends after the id, so a further parameter such as `type` would fail here.
  await expect.poll(() => location.hash).toMatch(/kzriqc\/components\/simpleFill\/index\?id=[^&]+$/)
  await back()
  // One step back is enough to reach the list, so the totals did not pile up on another page.
  await expect.element(search()).toBeVisible()
})

test('a patrol is inspected in a period that has begun, and handed in once one is done', async () => {
  // Only `Date` is replaced, because the polling needs real timers. At 23:30 the period that ends
  // at 23:59 is running and the one from 23:59 to 24:00 has not begun.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(23, 30) })
  onTestFinished(() => void vi.useRealTimers())
  await app.open('/pages/vantrel/kzriqc/ipqc/index', 'vantrel')
  const periods = panel('巡检时间段选择')
  const requestCount = () => app.backend.sent('inspPeriod/queryPeriodList').length
  await tap('检验填报')
  await periods.getByRole('button', { name: /已完成/ }).click()
  await message('该时间段已完成')
  await periods.getByRole('button', { name: /23:59 - 24:00/ }).click()
  await message('该时间段还未开始')
  // Matches 23:59 only as the end of a period, not as the start of the last one.
  const open = periods.getByRole('button', { name: / - 23:59/ })
  await open.click()
  // Two periods are open: the running one and the one that starts at 23:59. The question before
  // the submission names the same number.
  await expect.poll(() => location.hash).toMatch(/components\/checkItem\/index\?.*timeCount=2/)
  await back()
  await expect.element(periods).not.toBeInTheDocument()
  await tap('简单填报')
  await open.click()
  await expect.poll(() => location.hash).toMatch(/components\/simpleFill\/index\?type=ipqc&item=/)
  await back()

  await tap('检验填报')
  // The panel has been opened three times by now, and its periods are asked for anew at each
  // opening, so results entered in between are shown.
  await expect.poll(requestCount).toBe(3)
  const before = app.backend.sent(listPath).length
  // The submission stays unanswered while the open period is tapped, which must have no effect.
  const giveAnswer = app.hold('updateComplete')
  await periods.getByRole('button', { name: '提交' }).click()
  await message('还有2个时段未检验，提交后不能再填，是否提交整个巡检任务？')
  await tap('取消')
  await periods.getByRole('button', { name: '提交' }).click()
  await tap('确定')
  // A patrol that is being submitted cannot be entered.
  await open.click()
  giveAnswer()
  await expect.element(periods).not.toBeInTheDocument()
  await expect.poll(() => app.backend.sent(listPath).length).toBeGreaterThan(before)
  await expect.element(page.getByText('已完成').first()).toBeVisible()
  // One request in total also shows that the cancelled question sent nothing.
  expect(app.backend.sent('inspTask/updateComplete')).toHaveLength(1)

  // No period of the next patrol is done yet.
  app.backend.reply('inspPeriod/queryPeriodList', [{ id: 'p1', startTime: '00:00', endTime: null }])
  await tap('检验填报')
  await message('00:00 - --')
  press(periods.getByRole('button', { name: '提交' }))
  await message('至少完成一个时间段检验项')
  expect(app.backend.sent('inspTask/updateComplete')).toHaveLength(1)

  // A period of the last night shift can be entered after midnight.
  app.backend.reply('inspTask/scanCode', { ...inspection(9), createTime: '2026-01-01 20:00:00' })
  // The same period was refused above as not yet begun. Here the patrol was created on an earlier
  // day, so its last period already lies in the past.
  app.backend.reply('inspPeriod/queryPeriodList', [{ id: 'p2', startTime: '23:59', endTime: '24:00' }])
  await scan('GD-9')
  await expect.poll(() => lastSent('inspPeriod/queryPeriodList')).toMatchObject({ inspDocNo: 'JY-9.' })
  await periods.getByRole('button', { name: /23:59/ }).click()
  await expect.poll(() => location.hash).toMatch(/components\/checkItem\/index\?.*id=p2/)
})

test('however long its words are, a period stays within the screen', async () => {
  // 4 times 17 letters make a word of 68 letters without a place to break the line.
  const long = 'Werkzeugmaschinen'.repeat(4)
  const names = { endTime: long, taskStatusDesc: long, inspTime: long, inspRealname: long }
  app.backend.reply('inspPeriod/queryPeriodList', [{ id: 'p1', startTime: '00:00', inspResult: 'NG', ...names }])
  await page.viewport(360, 640)
  await app.open('/pages/_base/orvq/kzrqc/ipqc/index')
  await tap('检验填报')
  const period = panel('巡检时间段选择').getByRole('button', { name: /00:00/ })
  await expect.element(period).toBeVisible()
  // `scrollWidth` exceeds `clientWidth` as soon as the content is wider than its box, so equal
  // values mean that nothing sticks out.
  expect(period.element().scrollWidth).toBe(period.element().clientWidth)
  // The size of the screen outlasts the test, so it is set for those that follow.
  await page.viewport(390, 844)
})

test('the results of a finished inspection can be read, those of a patrol by its periods', async () => {
  await app.open('/pages/vantrel/kzriqc/oqc/index', 'vantrel')
  // The cards show the number of each inspection, since several can belong to one order.
  await expect.element(page.getByText(/^JY/).first()).toBeVisible()
  await page.getByText('已完成').click()
  await tap('检验项')
  await message('24.98 ~ 25.02 mm')
  await expect.element(page.getByText('25.000').first()).toBeVisible()
  await page.getByRole('tab', { name: '按样本' }).click()
  await message('样本5')
  // Without any text field the results can only be read.
  await expect.element(page.getByRole('textbox')).not.toBeInTheDocument()

  await app.open('/pages/vantrel/kzriqc/ipqc/index', null)
  await tap('巡检时间段')
  const periods = panel('巡检时间段选择')
  await expect.element(periods.getByText(/^检验时间：\d/)).toBeVisible()
  // In an unfinished patrol this period can be entered. Here the tap only brings a message, since
  // the patrol as a whole is done.
  await periods.getByRole('button', { name: / - 23:59/ }).click()
  await message('该巡检任务已完成')
  await expect.element(periods.getByRole('button', { name: '提交' })).not.toBeInTheDocument()
})

test('one material is picked among all', async () => {
  await app.open('/pages/lumbrisk/kzriqc/components/chooseMaterial', 'lumbrisk')
  const row = (name: string) => page.getByRole('checkbox', { name })
  await row('M-1001').click()
  // The second tick replaces the first although the rows are checkboxes. Tapping the ticked row
  // again leaves none, which disables the button.
  await row('M-1002').click()
  await expect.element(row('M-1001')).not.toBeChecked()
  await expect.element(button('确定')).toBeEnabled()
  await row('M-1002').click()
  await expect.element(button('确定')).toBeDisabled()
  expect(lastSent('external/getItemSelectPage')).toEqual({ keyword: '', pageNo: 1, pageSize: 10 })
})
