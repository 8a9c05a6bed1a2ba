/*
 * Checks the lists of past checks and repairs by the exact queries they send. Each step changes
 * one filter by address, scan, selection or removal, then compares the last request, so a filter
 * that is lost or left over shows up as a difference. The lists start with the span of the current
 * month, which the tests compute with the same helpers from `spans`.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { monthSpan, readMonth, yearSpan } from '@/components/dates/spans'
import { useApp } from '@/testing/app'
import { button, field, message, panel, pause, pick, pullDown, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
const { startDate, endDate } = monthSpan(readMonth())
/**
 * Part of every expected list query. The numbers are texts, as they are sent in the address of the
 * request.
 */
const sorted = { pageNo: '1', pageSize: '10', orderField: 'updateTime', order: 'desc' }

test.each<[string, Account]>([
  ['kzream', 'standard'],
  ['vantrel/kzriem', 'vantrel'],
  ['lumbrisk/kzriem', 'lumbrisk'],
])('%s lists the checks of a machine, and of one that is scanned until the list is pulled down', async (folder, account) => {
  const check = { id: 1, checkOrderNo: 'DJ-1', deviceName: '铣床', checkDate: '2026-12-01 08:00:00', unusualNum: '1' }
  // Ten rows of a total of 12 fill the first page, so scrolling to the end has to request a second
  // one.
  app.backend.reply('deviceCheck/getAppPageInfo', {
    list: Array.from({ length: 10 }, (_, at) => ({ ...check, id: at, checkOrderNo: `DJ-${at}` })),
    total: 12,
  })
  const listQueries = () => app.backend.sent('deviceCheck/getAppPageInfo')
  const month = { ...sorted, checkStartDate: startDate, checkEndDate: endDate }
  await app.open(`/pages/${folder}/record/check?device=铣床&deviceCode=SB-5`, account)
  await message('DJ-1')
  // The code is needed, since several machines may have the same name.
  expect(listQueries()[0]).toEqual({ ...month, keyword: '铣床', deviceCode: 'SB-5' })
  await expect.element(page.getByText('异常', { exact: true }).first()).toBeVisible()

  // The scanned machine replaces both the name and the code from the address: the later queries
  // have `deviceCode` SB-7 and no `keyword`.
  await scan('SB-7')
  await expect.poll(() => listQueries().at(-1)).toMatchObject({ deviceCode: 'SB-7' })
  await expect.element(button('清除设备：SB-7')).toBeVisible()
  await expect.element(page.getByText('DJ-9')).toBeInTheDocument()
  // Scrolls again on each attempt of the poll, since one scroll could come before the rows are
  // laid out and would then not reach the end.
  const queryAtEnd = () => (page.getByRole('main').element().scrollTo(0, 1e6), listQueries().at(-1))
  await expect.poll(queryAtEnd).toEqual({ ...month, pageNo: '2', deviceCode: 'SB-7' })
  await pullDown()
  // Pulling down removes the machine but keeps the month, and starts again at page 1.
  await expect.poll(() => listQueries().at(-1)).toEqual(month)
  await expect.element(button('清除设备：SB-7')).not.toBeInTheDocument()

  await tap(`清除${startDate}至${endDate}`)
  await expect.poll(() => listQueries().at(-1)).toEqual(sorted)
})

test('a check opens from the list, and a scan does not change the list below it', async () => {
  await app.open('/pages/kzream/record/check')
  await page.getByText(/^DJ/).first().click()
  await expect.element(panel('点检记录').getByText('点检项目').first()).toBeVisible()
  await scan('SB-7')
  await pause()
  // The one request is the first load of the list. The pause before it gives a wrongly accepted
  // scan time to send a second.
  expect(app.backend.sent('deviceCheck/getAppPageInfo')).toHaveLength(1)
})

test('finished repairs are filtered by machine and kind', async () => {
  const listQueries = () => app.backend.sent('deviceRepair/getPageInfo')
  // Status '2' is in every query of this test, even after all other filters are removed.
  const finishedQuery = { ...sorted, status: '2' }
  const month = { ...finishedQuery, repairStartDate: startDate, repairEndDate: endDate }
  await app.open('/pages/kzream/record/repair?device=SB-0311')
  // The repair list takes `device` as its keyword and sends no `deviceCode`.
  await expect.poll(() => listQueries()[0]).toEqual({ ...month, keyword: 'SB-0311' })
  await tap(/筛选/)
  await pick(field('故障类别'), '电气故障')
  await expect.poll(() => listQueries().at(-1)).toEqual({ ...month, keyword: 'SB-0311', faultType: '3' })
  // The whole year.
  await field('维修时间').click()
  await page.getByRole('tab', { name: '年' }).click()
  await tap('确定')
  // Takes the year from the start of the month: '2026-12-01' gives 2026.
  const { startDate: first, endDate: last } = yearSpan(Number(startDate.slice(0, 4)))
  const year = { ...finishedQuery, repairStartDate: first, repairEndDate: last }
  await expect.poll(() => listQueries().at(-1)).toEqual({ ...year, keyword: 'SB-0311', faultType: '3' })
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await tap('清除电气故障')
  await scan('SB-0101')
  // The scan replaces SB-0311 as the keyword, while the selected year stays and the removed fault
  // type does not return.
  await expect.poll(() => listQueries().at(-1)).toEqual({ ...year, keyword: 'SB-0101' })
  await page.getByPlaceholder('设备编号/名称').fill('')
  await userEvent.keyboard('{Enter}')
  await tap(`清除${first}至${last}`)
  await expect.poll(() => listQueries().at(-1)).toEqual(finishedQuery)

  await page.getByText(/^WX/).first().click()
  await expect.element(panel('维修记录').getByText('处理详情')).toBeVisible()
})
