/*
 * Runs the sales dashboard with a fixed date against the embedded backend. The tests cover the
 * chosen period, failed and late answers, and the menus that decide which cards appear. They count
 * the report requests: seven load the whole dashboard, so a total shows how often it was loaded
 * and whether a retry repeated more than it had to.
 */
import { refuse } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, message, pause, tap } from '@/testing/phone'

// 10 March 2026. Only the date is faked, so timers work.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 9), toFake: ['Date'] }))
// The real date must return, or later tests would run in March 2026.
afterEach(() => void vi.useRealTimers())

const app = useApp()
const address = '/pages/_kelvarn/kzrrp/home/index'
const expectStatus = (text: string) => expect.element(page.getByRole('status')).toHaveTextContent(text)
const expectText = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)
const reports = () => app.backend.calls.filter(({ path }) => path.includes('/rp/comprehensive/'))
const menu = 'upc/queryAppMenu'

/**
 * Opens a kind of period in the picker, taps the values in turn and confirms. The picker must
 * already be open.
 */
async function choose(kind: string, ...taps: string[]) {
  await page.getByRole('tab', { name: kind, exact: true }).click()
  for (const name of [...taps, '确定']) await tap(name)
}

/**
 * The fields of a request for a month. The unused day and range are sent as empty texts.
 */
const march = { dateType: '2', fetchYear: '2026', fetchDay: '', startTime: '', endTime: '' }

test('the figures are those of the period, but stock and output those of the year', async () => {
  await app.open(address, 'kelvarn')
  await expectStatus('加载完成')
  expect(reports()).toHaveLength(7)
  expect(app.backend.sent('postSalesMoney')).toEqual([expect.objectContaining(march)])

  // The rate carries a rounding error that must not be shown: it appears as 135%. The amount comes
  // as a text and is grouped by thousands.
  app.backend.reply('postSalesMoney', { salesReachRate: 135.00000000000003, salesAmount: '1234567.5', salesIncrement: '-3%' })
  // One refused report must leave the other cards intact and offer a retry on its own card.
  app.backend.reply('queryPaymentStatistics', refuse(500, '服务繁忙'))
  app.backend.reply('postChannelSalesRate', [{ productTypeName: '内销', saleNum: '30' }])
  await tap('2026-3')
  await choose('年', '2024年')
  await expectStatus('部分数据加载失败')
  await expectText(/135%.*销售金额1,234,567.5-3% ?发货金额--/)
  await expectText('外贸渠道 0内销 30电商OEM 0其它 0')
  await expectText(/付款统计 ?加载失败，点击重试 ?付款率--已付金额--/)
  // Skips the seven requests of the opening. Of the next seven, those for stock and output keep
  // the current year 2026, the rest ask for 2024.
  for (const { path, body } of reports().slice(7))
    expect(body).toEqual({ dateType: '3', fetchYear: /Material|Trend/.test(path) ? '2026' : '2024' })

  app.backend.reply('queryPaymentStatistics', { paymentRate: '66.5%', compared: '-12.5%', paidAmount: 80 })
  await tap('加载失败，点击重试')
  await expectText(/付款率66\.5%-12\.5% ?已付金额80/)
  await expectStatus('加载完成')
  // Seven for the opening, seven for 2024, and one for the retry, which repeats only the failed
  // report.
  expect(reports()).toHaveLength(15)
})

test('the status waits for the last answer, and the current month is selected again when the page reappears', async () => {
  await app.open(address, 'kelvarn')
  await expectStatus('加载完成')
  // Holds back just one answer, the quantity for 2024, while the other cards fill.
  const releaseAnswer = app.hold('postSalesNum', '2024')
  await tap('2026-3')
  await choose('年', '2024年')
  await expectText('销售数量--')
  await expectText(/付款率\d/)
  await expectStatus('正在加载...')

  // Answers by period: a request with a month gets 3, one for a year gets 2024. The figure on the
  // page thus tells which answer it came from.
  app.backend.reply('postSalesNum', ({ body }: { body: object }) => ({ salesNum: 'fetchMonth' in body ? 3 : 2024 }))
  await openAbove('/pages/kzrhome/notice/index')
  await back()
  await expect.element(button('2026-3')).toBeVisible()
  await expectText('销售数量3')
  // The answer for 2024 now arrives after the one for March and must not replace it.
  releaseAnswer()
  await pause()
  await expectText('销售数量3')
  await expectStatus('加载完成')
})

test('the menus from the sign-in decide which cards are shown until the current ones are loaded', async () => {
  const figures = page.getByText('销售情况')
  const menuWith = (enCode: string) => app.backend.reply(menu, [{ fullName: '报表', children: [{ enCode }] }])
  await app.open('/pages/kzrhome/workbench/index', 'kelvarn')
  // The current menus fail to load, so the cards shown below can only come from the sign-in.
  app.failOnce(menu)
  await openAbove(address)
  await expectStatus('加载完成')
  await expect.element(figures).toBeVisible()
  await back()
  await expect.element(figures).not.toBeInTheDocument()
  // With the menus held back, the cards must already be visible from the earlier rights.
  const releaseAnswer = app.hold(menu)
  await openAbove(address)
  await expect.element(figures).toBeVisible()
  // Changed while the request is held, so the answer takes the report away and the cards give way
  // to the message.
  menuWith('sales')
  releaseAnswer()
  await message('您没有查看经营数据的权限')

  // A user whose menu had no report at the sign-in, and has it now.
  await app.open('/pages/kzrhome/workbench/index', 'standard')
  // The new right must come from the service, as the menus of the sign-in do not contain the
  // report.
  menuWith('kzrAppRp')
  app.failOnce(menu)
  await openAbove(address)
  await expect.element(button('重试')).toBeVisible()
  await expect.element(figures).not.toBeInTheDocument()
  // Without a known right, no figures may be requested at all.
  expect(reports()).toEqual([])
  await tap('重试')
  await expect.element(figures).toBeVisible()
  await expectStatus('加载完成')
  expect(reports()).toHaveLength(7)

  // The cards stay, even if the menus cannot be reloaded.
  await openAbove('/pages/kzrhome/notice/index')
  app.failOnce(menu)
  await back()
  // Coming back loads the seven reports again, although the menus fail this time.
  await expect.poll(reports).toHaveLength(14)
  // Gives the failed menu request time to take effect before checking that the cards are still
  // there.
  await pause()
  await expect.element(figures).toBeVisible()
})
