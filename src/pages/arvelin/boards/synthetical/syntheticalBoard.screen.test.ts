/*
 * Opens the board with key figures in a browser, on a fixed date and against a simulated backend.
 * The first test follows the period from the heading into the requests and back onto the cards,
 * also when answers arrive out of order. The second lets the configuration and single cards fail
 * and loads them again.
 */
import { refuse, type BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, message, tap } from '@/testing/phone'

// Fixes the date to 10 March 2026. Timers run as usual.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 9), toFake: ['Date'] }))
// Gives the real clock back, so the fixed date does not outlast its test.
afterEach(() => void vi.useRealTimers())

const app = useApp()
const address = '/pages/_arvelin/kzrcrp/syntheticalBoard/index'
/**
 * Matches the text of the whole main region, where a label and its figure run together, as in
 * 库存总量22.
 */
const says = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)
const choose = (tab: string) => page.getByRole('tab', { name: tab, exact: true }).click()
const day = (number: number) => page.getByRole('gridcell', { name: String(number), exact: true }).click()

async function chooseYear(from: string, year: number) {
  await tap(from)
  await choose('年')
  await tap(`${year}年`)
  await tap('确定')
}

test('every card shows the period of the heading, whichever answer comes last', async () => {
  const { backend } = app
  // The figure reveals which period was asked for: 22 is a month, 33 a year and 44 a range. The
  // year 2024 gets 99, which the card is never expected to show.
  const marks: Record<string, number> = { 1: 11, 2: 22, 3: 33, 4: 44 }
  const stock = ({ body }: BackendCall) => {
    const { dateType, fetchYear } = body as Record<string, string>
    return { inventoryQuantity: fetchYear === '2024' ? 99 : marks[dateType] }
  }
  backend.reply('appCountInventory', stock)
  await app.open(address, 'arvelin')
  await says('库存总量22')
  const month = { dateType: '2', fetchYear: '2026', fetchMonth: '3', fetchDay: '', startTime: '', endTime: '' }
  // The filter on /rp/ leaves other requests of the app aside. The configuration has to come
  // first, because it decides which cards ask for data.
  expect(
    backend.calls.filter(({ path }) => path.includes('/rp/')).map(({ path, body }) => [path.split('/').pop(), body]),
  ).toEqual([
    ['queryByConfigInfo', undefined],
    ['appCountInventory', month],
    ['countSalesStatisticsTotalInfo', month],
    ['countSalesStatisticsMoneyInfo', month],
    ['countSalesStatisticsNumInfo', month],
    ['countWorkOrderSchedule', month],
    ['countNoOrderSaleOrderSchedule', month],
    ['appCountOutsourceWork', month],
  ])

  // Makes the answer for 2024 arrive after the one for 2023. While it is missing, the card shows
  // -- rather than the figure of the period before.
  const release = app.hold('appCountInventory', '2024')
  await chooseYear('2026-3', 2024)
  await says('库存总量--')
  await chooseYear('2024', 2023)
  await says('库存总量33')
  release()

  await tap('2023')
  await choose('自定义')
  await tap('上个月')
  // From 6 February to 10 March 2026 is 32 days, one more than allowed.
  await day(6)
  await tap('下个月')
  await day(10)
  await tap('确定')
  await message('查询区间不能超过31天')
  // The refusal leaves the dialog open, so a shorter range can be picked at once.
  await day(5)
  await day(8)
  await tap('确定')
  await expect.element(button('2026-03-05 至 2026-03-08')).toBeVisible()
  await says('库存总量44')
  // A range is sent as month and day only, without the empty fields that go with a month.
  expect(backend.sent('appCountInventory').pop()).toEqual({ dateType: '4', startTime: '03-05', endTime: '03-08' })

  // Coming back from a page above loads the board anew: the chosen range gives way to the current
  // month.
  await openAbove('/pages/kzrhome/notice/index')
  await back()
  await expect.element(button('2026-3')).toBeVisible()
  await says('库存总量22')
  expect(backend.sent('appCountOutsourceWork').pop()).toEqual(month)
})

test('each card shows its own error and can be loaded again', async () => {
  const { backend } = app
  app.failOnce('queryByConfigInfo')
  backend.reply('queryByConfigInfo', { appIntegratedSignageInfos: { showModules: ['workOrderSchedule', 'salesStatistics'] } })
  backend.reply('countSalesStatisticsNumInfo', refuse(500, '服务繁忙'))
  backend.reply('countSalesStatisticsMoneyInfo', [{ productName: '轴承端盖', money: '1234.5' }])
  backend.reply('countWorkOrderSchedule', null)
  await app.open(address, 'arvelin')
  await expect.element(button('重试')).toBeVisible()
  // Without a configuration it is not known which cards to show, so none may have asked for data.
  expect(backend.sent('countWorkOrderSchedule')).toEqual([])

  await tap('重试')
  // The refused sales card shows its error while the work orders, answered with null, read as
  // zeros. Sales come first although the configuration names them last, and the $ rules out a
  // further card.
  await says(/销售统计.*加载失败.*工单进度.*0%工单数0已完成0$/)
  await choose('销售金额')
  await says('轴承端盖1,234.5')
  await choose('销售量')
  backend.reply('countSalesStatisticsNumInfo', [{ productName: '轴承端盖', num: 70 }])
  await tap('加载失败，点击重试')
  await says('轴承端盖70')

  // If the configuration cannot be loaded when the page is shown again, the cards stay as they are.
  await chooseYear('2026-3', 2025)
  await openAbove('/pages/kzrhome/notice/index')
  app.failOnce('queryByConfigInfo')
  await back()
  await says(/看板配置.*加载失败.*轴承端盖70/)
  // The chosen year also stays until the configuration has been loaded; only then does the heading
  // return to the current month.
  await expect.element(button('2025')).toBeVisible()
  await tap('加载失败，点击重试')
  await expect.element(button('2026-3')).toBeVisible()
})
