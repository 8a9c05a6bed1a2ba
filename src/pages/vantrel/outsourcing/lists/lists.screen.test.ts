/*
 * Checks the lists of tasks and orders, which share one page under two tabs. The first test
 * follows a selection through the form and the tabs until a reload clears it; the second shows
 * that a search in one list leaves the other alone.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, pullDown, tap } from '@/testing/phone'

const app = useApp()
const tasks = '/pages/vantrel/kzristo/work-procedure/task/index'
const listQueries = (resource: 'workTask' | 'outsourceWork') => app.backend.sent(`isto/web/${resource}/getPageInfo`)
const openTab = (part: string) => page.getByRole('tab', { name: part }).click()

test('tasks of several pages stay selected until the list is reloaded', async () => {
  await app.open(tasks, 'vantrel')
  await choice('P30-镀锌 M-3002').click()
  await choice('P40-激光切割 M-3001').click()
  await choice('P10-表面喷涂 M-3002').click()
  // P40 belongs to another supplier than the other two, which is why three tasks raise the
  // question and P10 with P30 do not.
  await tap('生成加工单（3）')
  await message('所选任务属于不同委外供应商，是否合并为一张加工单？')
  await tap('取消')
  await choice('P40-激光切割 M-3001').click()
  // Tasks of one supplier need no confirmation.
  await tap('生成加工单（2）')
  await expect.element(field('加工单号')).toBeVisible()
  await back()
  // Ticked again last, so the tasks are now selected as P30, P10, P40. The form must still show
  // them as P10, P30, P40.
  await choice('P40-激光切割 M-3001').click()
  await tap('生成加工单（3）')
  await tap('确定')
  await expect.element(field('加工单号')).toBeVisible()
  await back()
  await openTab('委外加工单')
  await expect.element(page.getByText('已完成')).toBeVisible()
  await openTab('委外任务')
  await expect.element(button('生成加工单（3）')).toBeVisible()

  // The tasks are in the order of the list.
  await tap('生成加工单（3）')
  await tap('确定')
  await openTab('产品信息')
  const steps = () =>
    page
      .getByRole('button', { name: /^M-/ })
      .elements()
      .map(({ textContent }) => textContent)
  await expect
    .poll(steps)
    .toEqual([expect.stringContaining('P10-'), expect.stringContaining('P30-'), expect.stringContaining('P40-')])
  await back()
  await expect.element(button('生成加工单（3）')).toBeVisible()
  await pullDown()
  await message('勾选已清空，请重新勾选')
  await expect.element(button('生成加工单')).toBeDisabled()
})

test('tasks and orders are searched and filtered separately', async () => {
  await app.open(tasks, 'vantrel')
  await choice('P10-表面喷涂 M-3002').click()
  await page.getByRole('searchbox').fill('热处理')
  await tap('筛选')
  // A new search loads other rows, so the earlier selection is dropped and the user is told.
  await message('勾选已清空，请重新勾选')
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await expect.element(button('清除江南热处理厂')).toBeVisible()
  // Only the last request counts, as the search text and the supplier may each have caused one.
  await expect
    .poll(() => listQueries('workTask').pop())
    .toEqual({ pageNo: '1', pageSize: '5', keyword: '热处理', supplierCode: 'V-002' })
  await tap('关闭')
  await openTab('委外加工单')
  await expect.element(page.getByText('WJ26120901')).toBeVisible()
  // The orders were asked for once, with neither text nor supplier: empty conditions are left out
  // of the request.
  expect(listQueries('outsourceWork')).toEqual([{ pageNo: '1', pageSize: '5' }])
})
