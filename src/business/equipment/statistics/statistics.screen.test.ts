/*
 * Runs the statistics screens in a browser against a simulated backend. One test changes the day
 * while an answer is still pending, and the other opens each list with a nearly empty row.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { stepDay, readDay } from '@/components/dates/spans'
import { useApp } from '@/testing/app'
import { back, message, tap } from '@/testing/phone'

const app = useApp()
const today = readDay()
const yesterday = stepDay(today, -1)
const statistics = 'deviceInfo/getDayDeviceStatisticsVO'
/**
 * Reads the figure from the element right after its caption, so the test depends on that order in
 * the page.
 */
const count = (caption: string) => page.getByText(caption, { exact: true }).element().nextElementSibling?.textContent

test('the figures and the lists show the selected day', async () => {
  app.backend.reply(statistics, ({ body }: { body: unknown }) => {
    const { date } = body as { date: string }
    // The answer for yesterday has a single figure, as the service may leave out the others.
    return date === today ? { planCheckNum: 12, endCheckNum: 8, endCheckRate: 66.67 } : { planCheckNum: 5 }
  })
  // Holds back the answer for today, so that it arrives after the one for yesterday.
  const releaseToday = app.hold(statistics, today)
  await app.open('/pages/kzream/mainCount/index')
  await tap('上一天')
  await expect.poll(() => count('计划点检数')).toBe('5')
  // The late answer must not replace the figures of the selected day, which the count of 5 further
  // down confirms.
  releaseToday()
  await tap('详情')
  const listQueries = () => app.backend.sent('deviceCheck/getPageByReportForm')
  // The numbers are strings here because they travel in the address of a GET request.
  await expect.poll(() => listQueries()[0]).toEqual({ date: yesterday, pageNo: '1', pageSize: '5' })

  await back()
  // Returning from the list loads the figures again, for the selected day and not for today.
  await expect.poll(() => app.backend.sent(statistics).at(-1)).toEqual({ date: yesterday })
  expect(count('计划点检数')).toBe('5')
  await tap('下一天')
  await expect.poll(() => count('计划点检数')).toBe('12')
  await expect.element(page.getByRole('img', { name: '设备点检执行率' })).toHaveTextContent('66.67%')
})

test.each([
  ['chack', 'deviceCheck', '点检项数/异常数0项/0项'],
  ['upkeep', 'deviceUpkeep', '保养项数/异常数0项/0项'],
  ['maintain', 'deviceRepair', '耗时：0h'],
])('the list "%s" shows a row without most of its fields', async (kind, service, text) => {
  // The row has no name, no person and no times, and its number of faults is null, which must
  // appear as 0.
  const centerList = [{ name: '停机', num: '2h', numColor: 'rgb(255, 0, 0)' }]
  app.backend.reply(`${service}/getPageByReportForm`, { list: [{ unusualNum: null, centerList }], total: 1 })
  await app.open(`/pages/vantrel/kzriem/mainCount/details/${kind}`, 'vantrel')
  await message('已经加载全部')
  const card = page.getByRole('article')
  await expect.element(card).toHaveTextContent(text)
  await expect.element(card).toHaveTextContent(/^---/)
  await expect.element(page.getByText('2h', { exact: true })).toHaveStyle({ color: 'rgb(255, 0, 0)' })
  // The page was opened without a date, but the query still contains the field.
  expect(app.backend.sent('getPageByReportForm')[0]).toMatchObject({ date: '' })
})
