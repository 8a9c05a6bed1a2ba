/*
 * Opens the boards in a browser and compares what a user reads with what the backend was asked.
 * The usual order is to set a reply, tap a tab or picker, wait for the text that the reply brings,
 * and then look at the recorded queries. Held replies make the loading state and late answers
 * visible. The faked date decides which days and years the boards offer.
 */
import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, field, pause, pick, pullDown, tap } from '@/testing/phone'

// Only the date is faked (20 May 2024), while timers run normally.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
/**
 * Exact, since '年' is also part of tab names such as '2023年'.
 */
const tapTab = (tab: string) => page.getByRole('tab', { name: tab, exact: true }).click()
const chart = (name: string) => page.getByRole('img', { name })
const expectChart = (name: string, text: string) => expect.element(chart(name)).toHaveTextContent(text)
const expectText = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)

test('each class of stock has its own figures, and its charts follow every reply', async () => {
  const { backend } = app
  const releaseStock = app.hold('storageApp/storageInfo')
  await app.open('/pages/fourRP/warehousing/index')
  // Until the reply arrives, a 0 would be read as no stock.
  await expectText(/库存总金额--/)
  releaseStock()
  await expectText(/库存总金额\d/)
  backend.reply('storageApp/storageMoneyRate', { storageSumMoney: 1234567.5, listValue: [{ name: '电机', value: '5' }] })
  await expectText('原材料库存情况')
  // While raw materials are selected, the shares by quantity are not even requested.
  expect(backend.sent('getStorageNumRate')).toEqual([])

  await tapTab('产成品')
  await expectChart('产成品金额库存占比', '￥1,234,567.5')
  await expectText(/电机 ?5/)
  await tapTab('季')
  await expectChart('库存周转率', '4季度')
  const turnoverQuery = (storageType: string, dateType: string) => ({ storageType, dateType })
  // Changing the class asks for the turnover again with the month kept, and 季 asks once more for
  // the same class. The stock figures depend on the class alone, so 季 sends no request for them.
  expect(backend.sent('turnoverRate')).toEqual([
    turnoverQuery('1', 'month'),
    turnoverQuery('3', 'month'),
    turnoverQuery('3', 'season'),
  ])
  expect(backend.sent('storageInfo')).toEqual([{ storageType: '1' }, { storageType: '3' }])

  backend.reply('storageApp/storageMoneyRate', { storageSumMoney: 0, listValue: [] })
  await pullDown()
  await expectText(/总金额￥0暂无数据/)
  // A reload keeps the chosen class and season.
  expect(backend.sent('turnoverRate').pop()).toEqual(turnoverQuery('3', 'season'))
})

test('the quality figures belong to the selected day and workshop', async () => {
  const { backend } = app
  const workshops = [1, 2].map(id => ({ id, name: `${id}号车间` }))
  backend.reply('product/workshop/list', workshops)
  // The pass rate tells day and workshop: 20.1% belongs to 20 May and workshop 1.
  const answer = ({ query }: BackendCall) => ({ passRate: `${query.startDate.slice(-2)}.${query.workshopCode || 0}` })
  backend.reply('qualityApp/produce', answer)
  await app.open('/pages/fourRP/qualityBoard/index')
  await expectChart('生产合格率', '20.1%')

  // The reply for 18 May is held until 19 May is on screen. Arriving last, it would turn 19.1%
  // into 18.1% if the board took any reply; the pause gives it time to do so.
  const release = app.hold('qualityApp/produce', '2024-5-18')
  await tapTab('2024年5月18日')
  await expectChart('生产合格率', '--')
  await tapTab('2024年5月19日')
  await expectChart('生产合格率', '19.1%')
  release()
  await pause()
  await expectChart('生产合格率', '19.1%')
  await pick(button(/车间名称/), '2号车间')
  await expectChart('生产合格率', '19.2%')

  workshops.reverse()
  // The list now holds workshops 3 and 1. The selected workshop 2 is gone, so the board falls back
  // to the first entry: 19.3%.
  workshops[0] = { id: 3, name: '3号车间' }
  await pullDown()
  await expectChart('生产合格率', '19.3%')

  // A failure resets the figures even for an unchanged day and workshop, so 19.3% does not remain
  // beside the error.
  app.failOnce('qualityApp/produce')
  await pullDown()
  await expectChart('生产合格率', '0%')
  await tap('加载失败，点击重试')
  await expectChart('生产合格率', '19.3%')

  await tapTab('采购')
  await tapTab('2024年5月7日')
  const dayQuery = (day: string) => ({ startDate: day, endDate: day })
  // The purchase tab starts at today, not at the 19 May chosen for production, and its queries
  // carry no workshop.
  expect(backend.sent('qualityApp/purchase')).toEqual([dayQuery('2024-5-20'), dayQuery('2024-5-7')])
})

test('a board that stays open overnight offers the new day', async () => {
  const expectOffered = (day: string) => expect.element(page.getByRole('tab', { name: day })).toBeInViewport()
  await app.open('/pages/fourRP/qualityBoard/index')
  await expectOffered('2024年5月20日')
  vi.setSystemTime(new Date(2024, 4, 21, 7))
  await pullDown()
  await expectOffered('2024年5月21日')
  await openAbove('/pages/kzrhome/notice/index')
  vi.setSystemTime(new Date(2024, 4, 22, 7))
  await back()
  await expectOffered('2024年5月22日')
  await expectChart('生产合格率', '%')
  // Later days are only offered: the selection stays at 20 May, and the last request still asks
  // for it.
  expect(app.backend.sent('qualityApp/produce').pop()).toMatchObject({ startDate: '2024-5-20' })
})

test('a long name in a ranking is shown whole after a tap, until the next reply', async () => {
  const badProductVOList = [{ itemName: '伺服电机'.repeat(20), amount: 7, amountRate: '12.5%' }]
  app.backend.reply('qualityApp/produce', { badProductVOList })
  await app.open('/pages/fourRP/qualityBoard/index')
  const name = button(/伺服电机/)
  const height = () => name.element().clientHeight
  // A collapsed name stays below 50 pixels, while its 80 characters need more once opened.
  await expect.poll(height).toBeLessThan(50)
  await name.click()
  await expect.poll(height).toBeGreaterThan(50)
  // The new day brings the same row again, yet its name is collapsed.
  await tapTab('2024年5月19日')
  await expect.poll(height).toBeLessThan(50)
})

test('unknown sales are not shown as 0, nor an unknown change as a fall', async () => {
  const release = app.hold('saleApp/saleCondition')
  await app.open('/pages/_ostrelk/kzrwrp/saleBoard/index', 'ostrelk')
  await expectText(/销售额--/)
  app.backend.reply('saleApp/saleCondition', { saleMoney: 1234.5, monthOnMonth: -0.5, monthCircleMonth: 0 })
  release()
  // The reply has no `saleOrderDelayRate`, which counts as 0%. A change of 0 gets a plus sign.
  await expectText(/销售额1,234\.5同比-0\.5% ?环比\+0% ?计划订单完成率0%/)
  await tapTab('年')
  // 同比 is left out for a year, whose previous period is the same as the previous year.
  await expectText(/1,234\.5环比/)
  await tapTab('2023年')
  expect(app.backend.sent('saleApp/saleChannel').pop()).toEqual({
    dateType: 'year',
    startDate: '2023-01-01',
    endDate: '2023-12-31',
  })
  // With neither change in the reply, the text goes straight from the amount to the orders.
  app.backend.reply('saleApp/saleCondition', { saleMoney: 5 })
  await tapTab('2022年')
  await expectText(/销售额5计划订单/)
})

test('the production board says that its figures are samples, whatever is chosen', async () => {
  await app.open('/pages/fourRP/produceBoard/index')
  await expectText('示例数据')
  await pick(button(/车间名称/), '车间二')
  await tap('2024年5月20日')
  // Exact, or '16' and '26' would match too.
  await page.getByRole('gridcell', { name: '6', exact: true }).click()
  await tap('确定')
  await expect.element(button('2024年5月6日')).toBeVisible()
  await expect.element(field('车间名称')).toHaveValue('车间二')
  await expectText('189,612')
  await expectChart('实时生产情况', '94%')
})
