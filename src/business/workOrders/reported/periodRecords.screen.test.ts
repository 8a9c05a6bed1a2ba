/*
 * Opens the pages of reported work and wages in a browser against a simulated backend, and checks
 * which period or worker each request asks for. The answers are built from the request itself, so
 * the text on the page reveals which request it came from. In two tests an answer is held back and
 * released late, to check that it does not replace newer data.
 */
import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, pause, pick, tap } from '@/testing/phone'

// The date is 10 March 2026, and timers are real.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
const expectText = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)
const requestsTo = (ending: string) => app.backend.sent(ending) as Record<string, unknown>[]

/**
 * `buttonName` includes the day that is selected now, so each call also checks the choice before
 * it. `exact` keeps a day such as 5 from matching 15 or 25.
 */
async function chooseDay(buttonName: string, day: number) {
  await tap(buttonName)
  await page.getByRole('gridcell', { name: String(day), exact: true }).click()
  await tap('确定')
}

/** Returns 21 records for a day. The first one has the day in its name, and no order. */
function records({ body }: BackendCall) {
  const { startTime, createStartTime, pageNo } = body as { startTime?: string; createStartTime?: string; pageNo: number }
  const all = Array.from({ length: 21 }, (_, at) => ({
    processName: at ? `第${at + 1}条` : `${startTime ?? createStartTime}的焊接`,
    orderCode: at ? 'WO1' : '',
    recordStatus: at ? '2' : 1,
    pieceWage: 12.3456,
    repWorkName: '邓伟',
  }))
  // Page 1 gets records 1 to 20 and page 2 only the 21st, so the end of the list needs a second
  // request.
  return { list: all.slice(20 * (pageNo - 1), 20 * pageNo), total: 21 }
}
/**
 * Takes the day of the month times 100, so 2026-03-08 gives 800 and each day of the month has its
 * own total.
 */
const totals = ({ body }: BackendCall) => ({ repNumTotal: Number((body as { startTime: string }).startTime.slice(-2)) * 100 })

test('reports and totals belong to the day that was selected last, and to today after the user has opened an order', async () => {
  app.backend.reply('queryReportRecordPage', records)
  app.backend.reply('queryReportRecordTotal', totals)
  await app.open('/pages/kzrwm/my/reportRecord')
  await expectText(/计件总量1,000\/件.*工资总额0\/元.*2026-03-10的焊接未审批工资12.35.*第2条已审批/)
  // This record has no order, so the tap must leave the address as it is. The pause leaves time
  // for an unwanted navigation to show up.
  await page.getByText('2026-03-10的焊接').click()
  await pause()
  expect(location.hash).toMatch(/my\/reportRecord$/)

  // The answer for the 9th is released only after the 8th is on the page, and must not replace it.
  const releaseAnswer = app.hold('', '2026-03-09')
  await chooseDay('日期 2026-03-10', 9)
  await expectText('计件总量0/件')
  await expect.element(page.getByRole('main')).not.toHaveTextContent('焊接')
  await chooseDay('日期 2026-03-09', 8)
  await expectText(/800\/件.*2026-03-08的焊接/)
  releaseAnswer()
  await pause()
  await expectText(/800\/件.*2026-03-08的焊接/)
  // Each poll scrolls down again before it counts. The four requests are page 1 for the 10th, the
  // 9th and the 8th, then page 2 for the 8th.
  await expect.poll(() => (page.getByRole('main').element().scrollTo(0, 1e6), requestsTo('queryReportRecordPage').length)).toBe(4)
  await expectText(/第21条.*已加载全部/)

  await page.getByText('第21条').click()
  await expect.poll(() => location.hash).toMatch(/kzrwm\/orderReport\/detail\?order=WO1&show=0&showFooterBtn=false$/)
  await back()
  await expectText(/1,000\/件.*2026-03-10的焊接/)
  expect(requestsTo('queryReportRecordPage').pop()).toEqual({
    startTime: '2026-03-10',
    endTime: '2026-03-10',
    pageNo: 1,
    pageSize: 20,
  })
})

test('approvals are listed by day, with their reporters', async () => {
  app.backend.reply('queryReportRecordPage', records)
  await app.open('/pages/_kelvarn/kzrwm/my/applyRecord', 'kelvarn')
  await expectText(/报工人邓伟/)
  const day = '2026-03-10'
  expect(requestsTo('queryReportRecordPage')).toEqual([
    { startTime: day, endTime: day, recodeStatus: [2], pageNo: 1, pageSize: 20 },
  ])
  expect(requestsTo('queryReportRecordTotal')).toEqual([])
})

test('kelvarn has a period of several days, which cannot end before it starts', async () => {
  await app.open('/pages/_kelvarn/kzrwm/my/reportRecord', 'kelvarn')
  // The new first day is after the last day, the 10th, so the last day moves to the 12th too.
  await chooseDay('开始日期 2026-03-10', 12)
  await expect.element(button('结束日期 2026-03-12')).toBeVisible()
  // The same rule in the other direction: the 5th is before the 12th, so the first day moves back.
  await chooseDay('结束日期 2026-03-12', 5)
  await expect.element(button('开始日期 2026-03-05')).toBeVisible()
  await chooseDay('结束日期 2026-03-05', 7)
  const days = { createStartTime: '2026-03-05', createEndTime: '2026-03-07' }
  await expect.poll(() => requestsTo('queryReportRecordPage').pop()).toMatchObject(days)
  await expect.poll(() => requestsTo('queryReportRecordTotal').pop()).toEqual(days)
})

test('the wages of one worker stay on the page if those of all workers arrive late', async () => {
  app.backend.reply('queryRepRecordAccountWagePage', ({ body }: BackendCall) => {
    // An empty account list selects all workers, and the default then supplies their label as the
    // name.
    const [account = '全部'] = (body as { repAccountList: string[] }).repAccountList
    return { list: [{ repWorkName: account, repNum: 30, pieceWage: 88.2 }], total: 1 }
  })
  const releaseAnswer = app.hold('queryRepRecordAccountWagePage', '"repAccountList":[]')
  await app.open('/pages/_kelvarn/kzrwm/staffWages/index', 'kelvarn')
  await pick(field('人员'), '邓伟')
  await expectText(/人员dengwei计件总量30\/件工资总额88.2\/元/)
  releaseAnswer()
  await pause()
  await expectText('dengwei')
  await tap('清除人员')
  await expectText(/人员全部/)
})
