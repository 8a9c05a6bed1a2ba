import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, pause, pick, tap } from '@/testing/phone'

// 10 March 2026; the clock itself goes on.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
const says = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)
const sent = (ending: string) => app.backend.sent(ending) as Record<string, unknown>[]

async function chooseDay(shown: string, day: number) {
  await tap(shown)
  await page.getByRole('gridcell', { name: String(day), exact: true }).click()
  await tap('确定')
}

/** 21 records a day. The first tells the day, and is of work without an order. */
function records({ body }: BackendCall) {
  const { startTime, createStartTime, pageNo } = body as { startTime?: string; createStartTime?: string; pageNo: number }
  const all = Array.from({ length: 21 }, (_, at) => ({
    processName: at ? `第${at + 1}条` : `${startTime ?? createStartTime}的焊接`,
    orderCode: at ? 'WO1' : '',
    recordStatus: at ? '2' : 1,
    pieceWage: 12.3456,
    repWorkName: '邓伟',
  }))
  return { list: all.slice(20 * (pageNo - 1), 20 * pageNo), total: 21 }
}
const totals = ({ body }: BackendCall) => ({ repNumTotal: Number((body as { startTime: string }).startTime.slice(-2)) * 100 })

test('reports and totals are those of the day chosen last, and of today again after a visit to an order', async () => {
  app.backend.reply('queryReportRecordPage', records)
  app.backend.reply('queryReportRecordTotal', totals)
  await app.open('/pages/kzrwm/my/reportRecord')
  await says(/计件总量1,000\/件.*工资总额0\/元.*2026-03-10的焊接未审批工资12.35.*第2条已审批/)
  await page.getByText('2026-03-10的焊接').click()
  await pause()
  expect(location.hash).toMatch(/my\/reportRecord$/)

  const give = app.hold('', '2026-03-09')
  await chooseDay('日期 2026-03-10', 9)
  await says('计件总量0/件')
  await expect.element(page.getByRole('main')).not.toHaveTextContent('焊接')
  await chooseDay('日期 2026-03-09', 8)
  await says(/800\/件.*2026-03-08的焊接/)
  give()
  await pause()
  await says(/800\/件.*2026-03-08的焊接/)
  await expect.poll(() => (page.getByRole('main').element().scrollTo(0, 1e6), sent('queryReportRecordPage').length)).toBe(4)
  await says(/第21条.*已加载全部/)

  await page.getByText('第21条').click()
  await expect.poll(() => location.hash).toMatch(/kzrwm\/orderReport\/detail\?order=WO1&show=0&showFooterBtn=false$/)
  await back()
  await says(/1,000\/件.*2026-03-10的焊接/)
  expect(sent('queryReportRecordPage').pop()).toEqual({ startTime: '2026-03-10', endTime: '2026-03-10', pageNo: 1, pageSize: 20 })
})

test('approvals are asked for by the day, and name who reported', async () => {
  app.backend.reply('queryReportRecordPage', records)
  await app.open('/pages/_kelvarn/kzrwm/my/applyRecord', 'kelvarn')
  await says(/报工人邓伟/)
  const day = '2026-03-10'
  expect(sent('queryReportRecordPage')).toEqual([{ startTime: day, endTime: day, recodeStatus: [2], pageNo: 1, pageSize: 20 }])
  expect(sent('queryReportRecordTotal')).toEqual([])
})

test('kelvarn looks through several days, which never end before they begin', async () => {
  await app.open('/pages/_kelvarn/kzrwm/my/reportRecord', 'kelvarn')
  await chooseDay('开始日期 2026-03-10', 12)
  await expect.element(button('结束日期 2026-03-12')).toBeVisible()
  await chooseDay('结束日期 2026-03-12', 5)
  await expect.element(button('开始日期 2026-03-05')).toBeVisible()
  await chooseDay('结束日期 2026-03-05', 7)
  const days = { createStartTime: '2026-03-05', createEndTime: '2026-03-07' }
  await expect.poll(() => sent('queryReportRecordPage').pop()).toMatchObject(days)
  await expect.poll(() => sent('queryReportRecordTotal').pop()).toEqual(days)
})

test('the wages of one person stay his, however late those of all come', async () => {
  app.backend.reply('queryRepRecordAccountWagePage', ({ body }: BackendCall) => {
    const [account = '全部'] = (body as { repAccountList: string[] }).repAccountList
    return { list: [{ repWorkName: account, repNum: 30, pieceWage: 88.2 }], total: 1 }
  })
  const give = app.hold('queryRepRecordAccountWagePage', '"repAccountList":[]')
  await app.open('/pages/_kelvarn/kzrwm/staffWages/index', 'kelvarn')
  await pick(field('人员'), '邓伟')
  await says(/人员dengwei计件总量30\/件工资总额88.2\/元/)
  give()
  await pause()
  await says('dengwei')
  await tap('清除人员')
  await says(/人员全部/)
})
