/*
 * Tests the work account screen in a browser, with a faked backend and a date fixed at 31 May
 * 2024. Leaders get a ranking by period or by person, and other users get their own day. Replies
 * are held back or made to fail, to show that late or missing figures never appear under the wrong
 * selection.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, pick, pullDown, tap } from '@/testing/phone'
import type { WorkFigures } from '../records'

// On the 31st, the default period is longer than the user may select. Only the date is faked, so timers work.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 31, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
const open = (account?: 'arvelin') => app.open('/pages/vqlwr/workAccount/index', account)
const tab = (name: string) => page.getByRole('tab', { name })
/**
 * Without white space, a row reads as name and value in one: the date 2024-05-02 with 80元 becomes
 * `2024-05-0280元`.
 */
const ranking = () => [...document.querySelectorAll('.rank-row')].map(({ textContent }) => textContent!.replace(/\s/g, ''))

async function pickDays(first: number, last: number) {
  // The number must be followed by a non-digit or the end, so day 1 does not also match 10 or 31.
  const day = (number: number) => page.getByRole('gridcell', { name: new RegExp(`^${number}(\\D|$)`) })
  await field('日期').click()
  await day(first).click()
  await day(last).click()
  await tap('确定')
}

const byUser = 'summary/groupByUser'
const byDay = 'summary/countingByDate'

test('a leader sees a ranking by output and wages, for a selected period of at most 30 days', async () => {
  app.backend.reply(byUser, [
    { operatorName: '甲', numCounting: '9.000000', salary: 10.5 },
    { operatorName: '乙', numCounting: 12, salary: null },
    { operatorName: '丙', numCounting: 9, salary: '30' },
  ])
  await open()
  // `9.000000` and 9 are equal as numbers, so these two keep the order of the reply.
  await expect.poll(ranking).toEqual(['乙12', '甲9', '丙9'])
  await tab('工资').click()
  // Wages compare as numbers even if sent as text, and null counts as 0.
  await expect.poll(ranking).toEqual(['丙30元', '甲10.5元', '乙0元'])
  const expectedQueries = [{ startDate: '2024-05-01', endDate: '2024-05-31' }]
  // Still one request after the change of tab: both measures come from the same reply.
  expect(app.backend.sent(byUser)).toEqual(expectedQueries)

  await pickDays(1, 30)
  // From the 1st to the 30th is a difference of 29 days, which is below the limit of 30. The 31st
  // makes it 30 and is refused, so the previous period stays.
  expectedQueries.push({ startDate: '2024-05-01', endDate: '2024-05-30' })
  await expect.poll(() => app.backend.sent(byUser)).toEqual(expectedQueries)
  await pickDays(1, 31)
  await message('时间跨度不可超过30天,请重新选择')
  await expect.element(field('日期')).toHaveValue('2024-05-01至2024-05-30')
  expect(app.backend.sent(byUser)).toEqual(expectedQueries)
})

test('figures are only shown for the period, person and measure for which they were loaded', async () => {
  app.backend.reply(byUser, ({ query }: { query: Record<string, string> }): WorkFigures[] => [
    { operatorName: `到${query.endDate.slice(-2)}日`, numCounting: 1 },
  ])
  await open()
  await expect.poll(ranking).toEqual(['到31日1'])
  // Holds the reply for the period ending on the 10th, so that it arrives after that of the next
  // period.
  const releaseDays = app.hold(byUser, '2024-05-10')
  await pickDays(2, 10)
  await expect.poll(ranking).toEqual([])
  await pickDays(2, 12)
  await expect.poll(ranking).toEqual(['到12日1'])
  releaseDays()

  app.backend.reply('/wrReporter', [
    { account: 7, realName: '王伟' },
    { account: '8', realName: '李娜' },
    { account: '9', realName: '李娜' },
  ])
  app.backend.reply(byDay, [
    { date: '2024-05-02', numCounting: 3 },
    { date: '2024-05-03', numCounting: 5 },
  ])
  app.backend.reply('summary/salaryByDate', [{ date: '2024-05-02', salary: 80 }])
  await tab('个人').click()
  await expect.element(page.getByPlaceholder('请选择人员')).toBeVisible()
  await pickDays(2, 4)
  // Without a selected person there is nothing to ask for, even if the period changes.
  expect(app.backend.sent(byDay)).toEqual([])

  const releaseCounts = app.hold(byDay)
  await pick(field('人员'), '王伟')
  // Switches to wages while the counts are still held, so the two replies arrive in reverse order.
  await tab('工资').click()
  await expect.poll(ranking).toEqual(['2024-05-0280元'])
  releaseCounts()
  await tab('绩效').click()
  await expect.poll(ranking).toEqual(['2024-05-035', '2024-05-023'])
  expect(app.backend.sent(byDay).at(-1)).toEqual({ account: '7', startDate: '2024-05-02', endDate: '2024-05-04' })

  app.failOnce(byDay)
  // Two people share this name, so the option also shows the account.
  await pick(field('人员'), '李娜 9')
  await message('加载失败，点击重试')
  expect(ranking()).toEqual([])
  await tap('加载失败，点击重试')
  await expect.poll(ranking).toHaveLength(2)
  expect(app.backend.sent(byDay).at(-1)).toMatchObject({ account: '9' })

  await tab('时间').click()
  // The period picked for a person ends on the 4th, but this tab keeps its own, and the late reply
  // for the 10th has not replaced its figures.
  expect(ranking()).toEqual(['到12日1'])
  await expect.element(field('日期')).toHaveValue('2024-05-02至2024-05-12')
})

test('any other user sees their own day, also if the page stays open until the next morning', async () => {
  const ownFigures = 'summary/self'
  app.backend.reply(ownFigures, [
    { processName: '焊接', stationName: null, operateNumberConfirm: '1.100000' },
    { processName: '喷漆', stationName: '喷漆房', operateNumberConfirm: 2.2 },
    { processName: '质检' },
  ])
  await open('arvelin')
  await message('当前用户：林晓梅')
  await message('日期：2024年05月31日')
  // 1.1 + 2.2, with the missing third quantity counted as 0.
  await expect.element(page.getByRole('definition')).toHaveTextContent('3.3')
  await expect.element(page.getByRole('row', { name: '2 喷漆 喷漆房 2.2' })).toBeVisible()
  await expect.element(tab('个人')).not.toBeInTheDocument()

  app.backend.reply(ownFigures, null)
  // The page stays open while the date changes; pulling down must ask for the new day.
  vi.setSystemTime(new Date(2024, 5, 1, 7))
  await pullDown()
  await message('日期：2024年06月01日')
  // The pattern is anchored because plain text would also match inside a number such as 10.
  await expect.element(page.getByRole('definition')).toHaveTextContent(/^0$/)
  await expect.element(page.getByRole('table')).not.toBeInTheDocument()
  expect(app.backend.sent(ownFigures).at(-1)).toEqual({ date: '2024-06-01' })
})
