import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, field, pause, pick, pullDown, tap } from '@/testing/phone'

// 20 May 2024; the clock itself goes on.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const app = useApp()
const choose = (tab: string) => page.getByRole('tab', { name: tab, exact: true }).click()
const chart = (name: string) => page.getByRole('img', { name })
const shows = (name: string, text: string) => expect.element(chart(name)).toHaveTextContent(text)
const says = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)

test('each class of stock has its own figures, and its charts follow every reply', async () => {
  const { backend } = app
  const give = app.hold('storageApp/storageInfo')
  await app.open('/pages/fourRP/warehousing/index')
  // A 0 would be read as no stock.
  await says(/库存总金额--/)
  give()
  await says(/库存总金额\d/)
  backend.reply('storageApp/storageMoneyRate', { storageSumMoney: 1234567.5, listValue: [{ name: '电机', value: '5' }] })
  await says('原材料库存情况')
  expect(backend.sent('getStorageNumRate')).toEqual([])

  await choose('产成品')
  await shows('产成品金额库存占比', '￥1,234,567.5')
  await says(/电机 ?5/)
  await choose('季')
  await shows('库存周转率', '4季度')
  const asked = (storageType: string, dateType: string) => ({ storageType, dateType })
  expect(backend.sent('turnoverRate')).toEqual([asked('1', 'month'), asked('3', 'month'), asked('3', 'season')])
  expect(backend.sent('storageInfo')).toEqual([{ storageType: '1' }, { storageType: '3' }])

  backend.reply('storageApp/storageMoneyRate', { storageSumMoney: 0, listValue: [] })
  await pullDown()
  await says(/总金额￥0暂无数据/)
  expect(backend.sent('turnoverRate').pop()).toEqual(asked('3', 'season'))
})

test('the figures of quality are those of the day and the workshop that are shown', async () => {
  const { backend } = app
  const workshops = [1, 2].map(id => ({ id, name: `${id}号车间` }))
  backend.reply('product/workshop/list', workshops)
  // 20 May in workshop 1: 20.1%.
  const answer = ({ query }: BackendCall) => ({ passRate: `${query.startDate.slice(-2)}.${query.workshopCode || 0}` })
  backend.reply('qualityApp/produce', answer)
  await app.open('/pages/fourRP/qualityBoard/index')
  await shows('生产合格率', '20.1%')

  const release = app.hold('qualityApp/produce', '2024-5-18')
  await choose('2024年5月18日')
  await shows('生产合格率', '--')
  await choose('2024年5月19日')
  await shows('生产合格率', '19.1%')
  release()
  await pause()
  await shows('生产合格率', '19.1%')
  await pick(button(/车间名称/), '2号车间')
  await shows('生产合格率', '19.2%')

  workshops.reverse()
  workshops[0] = { id: 3, name: '3号车间' }
  await pullDown()
  await shows('生产合格率', '19.3%')

  app.failOnce('qualityApp/produce')
  await pullDown()
  await shows('生产合格率', '0%')
  await tap('加载失败，点击重试')
  await shows('生产合格率', '19.3%')

  await choose('采购')
  await choose('2024年5月7日')
  const asked = (day: string) => ({ startDate: day, endDate: day })
  expect(backend.sent('qualityApp/purchase')).toEqual([asked('2024-5-20'), asked('2024-5-7')])
})

test('a board that stays open overnight offers the new day', async () => {
  const offers = (day: string) => expect.element(page.getByRole('tab', { name: day })).toBeInViewport()
  await app.open('/pages/fourRP/qualityBoard/index')
  await offers('2024年5月20日')
  vi.setSystemTime(new Date(2024, 4, 21, 7))
  await pullDown()
  await offers('2024年5月21日')
  await openAbove('/pages/kzrhome/notice/index')
  vi.setSystemTime(new Date(2024, 4, 22, 7))
  await back()
  await offers('2024年5月22日')
  await shows('生产合格率', '%')
  expect(app.backend.sent('qualityApp/produce').pop()).toMatchObject({ startDate: '2024-5-20' })
})

test('a long name in a ranking is shown whole after a tap, until the next reply', async () => {
  const badProductVOList = [{ itemName: '伺服电机'.repeat(20), amount: 7, amountRate: '12.5%' }]
  app.backend.reply('qualityApp/produce', { badProductVOList })
  await app.open('/pages/fourRP/qualityBoard/index')
  const name = button(/伺服电机/)
  const height = () => name.element().clientHeight
  await expect.poll(height).toBeLessThan(50)
  await name.click()
  await expect.poll(height).toBeGreaterThan(50)
  await choose('2024年5月19日')
  await expect.poll(height).toBeLessThan(50)
})

test('nobody takes unknown sales for none, or an unknown change for a fall', async () => {
  const release = app.hold('saleApp/saleCondition')
  await app.open('/pages/_ostrelk/kzrwrp/saleBoard/index', 'ostrelk')
  await says(/销售额--/)
  app.backend.reply('saleApp/saleCondition', { saleMoney: 1234.5, monthOnMonth: -0.5, monthCircleMonth: 0 })
  release()
  await says(/销售额1,234\.5同比-0\.5% ?环比\+0% ?计划订单完成率0%/)
  await choose('年')
  await says(/1,234\.5环比/)
  await choose('2023年')
  expect(app.backend.sent('saleApp/saleChannel').pop()).toEqual({
    dateType: 'year',
    startDate: '2023-01-01',
    endDate: '2023-12-31',
  })
  app.backend.reply('saleApp/saleCondition', { saleMoney: 5 })
  await choose('2022年')
  await says(/销售额5计划订单/)
})

test('the production board says that its figures are samples, whatever is chosen', async () => {
  await app.open('/pages/fourRP/produceBoard/index')
  await says('示例数据')
  await pick(button(/车间名称/), '车间二')
  await tap('2024年5月20日')
  await page.getByRole('gridcell', { name: '6', exact: true }).click()
  await tap('确定')
  await expect.element(button('2024年5月6日')).toBeVisible()
  await expect.element(field('车间名称')).toHaveValue('车间二')
  await says('189,612')
  await shows('实时生产情况', '94%')
})
