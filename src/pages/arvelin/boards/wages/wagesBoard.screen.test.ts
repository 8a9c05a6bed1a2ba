/*
 * Drives the wages board in a browser against a stubbed backend, and checks both what the page
 * shows and what it requested. The first test covers paging and changes of the period, including a
 * reply that comes late, and relies on the fixed date, because the page opens with the current
 * month. The second covers the filter by person. `wages` cuts its reply out of generated rows, so
 * the expected names follow from the period and page number of the request.
 */
import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, tap } from '@/testing/phone'

// Fixes the date to 10 March 2026. Timers run as usual.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
const address = '/pages/_arvelin/kzrcrp/wagesBoard/index'
const says = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)
const choose = (tab: string) => page.getByRole('tab', { name: tab, exact: true }).click()
const day = (number: number) => page.getByRole('gridcell', { name: String(number), exact: true }).click()
/**
 * The browser limits an offset beyond the content to its end, so the height of the list need not
 * be known.
 */
const toEnd = () => page.getByRole('main').element().scrollTo(0, 1e6)
const requests = () => app.backend.sent('queryWageListByDate') as Record<string, unknown>[]

/** Replies with one page of 25 rows, whose names contain the period and their position. */
function wages({ body }: BackendCall) {
  const { dateStart, pageNo, pageSize } = body as { dateStart: string; pageNo: number; pageSize: number }
  // Positions count from 1: page 2 of size 10 is `slice(10, 20)`, the people 11 to 20, and page 3
  // has the last five.
  const rows = Array.from({ length: 25 }, (_, at) => ({ repWorkName: `${dateStart}第${at + 1}人`, wage: at }))
  return {
    wageTotal: dateStart === '2026-03' ? 25_000 : 30_000,
    wageList: { list: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: 25 },
  }
}

test('pages belong to the period that was confirmed, not to the one being picked', async () => {
  app.backend.reply('queryWageListByDate', wages)
  await app.open(address, 'arvelin')
  await says(/工资总额（元）2.50万.*2026-03第10人/)
  expect(requests()[0]).toEqual({ repWorkAccountList: [], pageNo: 1, pageSize: 10, dateStart: '2026-03', dateEnd: '2026-03' })

  await tap('2026-03')
  await choose('年')
  await tap('2024年')
  await tap('关闭')
  // Scrolls again at each poll, because every page that arrives makes the list longer. 25 rows in
  // pages of 10 take three requests.
  await expect.poll(() => (toEnd(), requests().length)).toBe(3)
  await says(/2026-03第25人.*没有更多了/)
  expect(requests().map(({ pageNo, dateStart }) => [pageNo, dateStart])).toEqual([1, 2, 3].map(pageNo => [pageNo, '2026-03']))

  await tap('2026-03')
  // From 7 February to 10 March 2026 are 22 + 10 = 32 days, one more than allowed, so no request
  // may follow.
  await choose('自定义')
  await tap('上个月')
  await day(7)
  await tap('下个月')
  await day(10)
  await tap('确定')
  await message('最多选择31天内日期')
  expect(requests()).toHaveLength(3)
  await choose('年')
  // Held before the period is confirmed, so that the state without figures can be seen until
  // `release`.
  const release = app.hold('queryWageListByDate', '2026-01-01')
  await tap('确定')
  await expect.element(button('2026')).toBeVisible()
  await says(/工资总额（元）--/)
  await expect.element(page.getByRole('main')).not.toHaveTextContent('第1人')

  // The answer for the year arrives after the month has been selected again.
  await tap('2026')
  await choose('月')
  await tap('确定')
  await says(/2.50万.*2026-03第1人/)
  release()
  const year = { pageNo: 1, dateStart: '2026-01-01', dateEnd: '2026-12-31' }
  await expect.poll(requests).toContainEqual(expect.objectContaining(year))
  // Gives the late reply time to reach the page. Without the pause, the check below could pass
  // before the reply had a chance to replace the figures of the month.
  await pause()
  await says(/2.50万.*2026-03第1人/)
})

test('the filter shows each selected name once, opens with the people ticked, and can be cleared', async () => {
  const people = ['韩雪/hanxue', '韩雪/hanxue2', '邓伟/dengwei'].map(fullName => ({ id: fullName, type: 'user', fullName }))
  app.backend.reply('upc/selector', [{ id: '1', type: 'department', fullName: '仓储部', children: people }])
  await app.open(address, 'arvelin')
  await expect.element(field('员工')).toHaveValue('全部')
  await field('员工').click()
  await expect.element(choice('仓储部')).not.toBeInTheDocument()
  await choice('韩雪/hanxue').click()
  await choice('韩雪/hanxue2').click()
  await tap('确定')
  await expect.element(field('员工')).toHaveValue('已选：韩雪')
  // The field shows the shared name once, but both accounts must be sent.
  await expect.poll(() => requests().pop()).toMatchObject({ repWorkAccountList: ['hanxue', 'hanxue2'], pageNo: 1 })

  const release = app.hold('upc/selector')
  await field('员工').click()
  // The selection cannot be confirmed before the people have loaded, so nobody is unticked by mistake.
  await expect.element(button('确定')).toBeDisabled()
  release()
  // The people are still ticked from before, so a click on each unticks them.
  await choice('韩雪/hanxue').click()
  await choice('韩雪/hanxue2').click()
  await tap('确定')
  await expect.element(field('员工')).toHaveValue('全部')
  await expect.poll(() => requests().pop()).toMatchObject({ repWorkAccountList: [] })
})
