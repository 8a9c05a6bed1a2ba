/*
 * Runs the order lists of several editions in a browser against a simulated backend. The tests act
 * as a user would, by scanning, tapping and choosing filters, and then compare the queries sent
 * and the address shown. They poll for these, since a request or a change of page follows an
 * action with a delay. Some backend replies are replaced to force an edge case, such as a lost
 * answer.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, pullDown, scan, tap } from '@/testing/phone'
import type { WorkOrder } from '../records'

const app = useApp()
const listQueries = () => app.backend.sent('queryPage') as Record<string, unknown>[]
const lastQuery = () => listQueries().at(-1)
const tab = (name: string) => page.getByRole('tab', { name })
const shownAddress = () => decodeURIComponent(location.hash)
const orders = (...list: Partial<WorkOrder>[]) => app.backend.reply('kzrWmWorkOrder/queryPage', { list, total: list.length })

test('filters and sorting stay when the list is pulled down, and its scroll position stays while the other tab is open', async () => {
  await app.open('/pages/_ostrelk/kzrwwm/wmOrder/index', 'ostrelk')
  await expect
    .poll(lastQuery)
    .toMatchObject({ orderStatus: '', planStartTime: '', sidx: '', sort: 'desending', pageNo: 1, pageSize: 20 })
  expect(lastQuery()).not.toHaveProperty('hasRecord')

  // `nth` counts from 0, so this waits for the twentieth order, the last one of the first page.
  await expect.element(page.getByText(/^WO/).nth(19)).toBeInTheDocument()
  const content = [...document.querySelectorAll('.page-content')].at(-1)!
  content.scrollTo(0, 1500)
  // The list may be shorter until all rows are rendered.
  const scrollPosition = content.scrollTop
  // Without a real distance, the later comparison of scroll positions would hold even if the
  // position had been lost.
  expect(scrollPosition).toBeGreaterThan(500)
  await tab('我的').click()
  await message('审批记录')
  await expect.element(button(/筛选/)).not.toBeInTheDocument()
  await tab('工单管理').click()
  await expect.poll(() => content.scrollTop).toBe(scrollPosition)

  await tap('筛选')
  await pick(field('工单状态'), '完工')
  await field('生产单元').click()
  await choice('装配车间').click()
  await tap('确定')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  // Confirming the panel without a choice sends an empty `sort`, whereas the list started with
  // 'desending'.
  await tap('排序')
  await tap('确认')
  await expect.poll(lastQuery).toMatchObject({ orderStatus: 5, sidx: '', sort: '' })
  await tap('排序')
  await panel('排序').getByText('任务结束').click()
  // The second tab with this name belongs to the end time, the second of the sort keys.
  await panel('排序').getByRole('tab', { name: '远到近' }).nth(1).click()
  await tap('确认')
  const selectedQuery = { orderStatus: 5, productionUnitCode: expect.stringMatching(/./), sidx: 'planEndTime', sort: 'ascending' }
  await expect.poll(lastQuery).toMatchObject(selectedQuery)

  // Counting the queries proves that pulling down sends exactly one more, since its content equals
  // that of the query before.
  const countBefore = listQueries().length
  await pullDown()
  await expect.poll(() => listQueries().length).toBe(countBefore + 1)
  expect(lastQuery()).toMatchObject(selectedQuery)

  // Clearing the sorting restores its default and leaves the status filter as it was.
  await tap('清除任务结束 远到近')
  await expect.poll(lastQuery).toMatchObject({ orderStatus: 5, sidx: '', sort: 'desending' })
})

test('a reporter scans a station and then an order', async () => {
  await app.open('/pages/kzrwm/wmReport/index')
  await expect.poll(lastQuery).toMatchObject({ orderStatus: 2 })
  // The code has the separator of a station label but no station name, so it is a faulty station
  // and not an unreadable code.
  await scan('S01&')
  await message('该工位数据返回错误')
  await scan('M-1003')
  await message('不能识别此二维码')
  await scan('S01&冲压一线')
  await expect.element(button('清除工位：冲压一线')).toBeVisible()

  // The space and the # in the order number show that it survives being put into the address.
  await scan('{"orderCode":"WO 1#"}')
  await expect.poll(shownAddress).toContain('orderReport/detail')
  expect(shownAddress()).toContain('WO 1#')
  expect(shownAddress()).toMatch(/&show=1&resCode=S01$/)
  await back()
  await tap('清除工位：冲压一线')
  // A tapped order is passed as `order` instead of `scanData`, and `resCode` is gone because the
  // station was cleared.
  await page.getByText(/^WO/).first().click()
  await expect.poll(shownAddress).toMatch(/detail\?order=WO\w+&show=1$/)
})

test('in arvelin an order opens with the query field "isReport", and unreadable codes have another message', async () => {
  await app.open('/pages/_arvelin/kzrcwm/wmReport/index', 'arvelin')
  await expect.poll(lastQuery).toBeTruthy()
  await scan('M-1003')
  await message('该工位数据返回错误')
  // A code of digits alone counts as an order number.
  await scan('20261201')
  await expect.poll(shownAddress).toContain('scanData=20261201&show=1&isReport=1')
})

test('orders that are no longer in production can wait for approval too', async () => {
  await app.open('/pages/_arvelin/kzrcwm/wmApply/index', 'arvelin')
  await expect.poll(lastQuery).toMatchObject({ orderStatus: 2, hasRecord: 1 })
  // The status filter is only a start value here, so the user can remove it, while `hasRecord`
  // stays in the query.
  await tap('清除生产中')
  await expect.poll(lastQuery).toMatchObject({ orderStatus: '', hasRecord: 1 })
  await page.getByText(/^WO/).first().click()
  await expect.poll(shownAddress).toMatch(/&show=2&isReport=0$/)

  // The list is reloaded, since an approval may have changed it.
  const countBefore = listQueries().length
  await back()
  await expect.poll(() => listQueries().length).toBe(countBefore + 1)
})

test('the final inspection of an order is requested once, and a lost answer does not affect another order', async () => {
  // The status occurs as text, as a number and not at all. A1 and A2 get a button for the final
  // inspection and A3 gets none, hence no button at index 2.
  orders(
    { orderCode: 'A1', orderStatus: '2', salesOrder: 20261201 },
    { orderCode: 'A2', orderStatus: 2, salesOrder: 'S'.repeat(28) },
    { orderCode: 'A3' },
  )
  await app.open('/pages/_kelvarn/kzrwm/wmOrder/index', 'kelvarn')
  await message('20261201')
  // A text of 28 characters is cut to 27 and three dots.
  await message(`${'S'.repeat(27)}...`)
  await expect.element(button('终检', 2)).not.toBeInTheDocument()

  app.backend.reply('finalInspection', null)
  app.loseOnce('finalInspection')
  await tap('终检')
  await message('工单 A1')
  await tap('确定')
  // The lost answer for A1 must not block the button of A2.
  await expect.element(button('终检', 1)).toBeEnabled()
  await tap('终检', 1)
  await message('工单 A2')
  await tap('确定')
  await message('终检 成功!')
  // A second attempt for A1 first warns that the earlier request may have taken effect. Cancelling
  // then sends nothing, so the backend has one request for each order.
  await tap('终检')
  await tap('确定')
  await message(/可能已经生效/)
  await tap('取消')
  expect(app.backend.sent('finalInspection')).toEqual([['A1'], ['A2']])
  expect(shownAddress()).toContain('wmOrder/index')
})
