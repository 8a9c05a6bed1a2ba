/*
 * Walks through the statistics of output, yield and recovery, from each overview to its details.
 * Many checks concern the order of answers: `app.hold` keeps one back until the returned function
 * is called, so that a test can change the day or month meanwhile and prove that the late answer
 * changes nothing. Others count the requests, to show that figures are loaded neither twice nor
 * without need. The date is fixed, since the pages start with the current day or month.
 */
import type { BackendCall } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { back, button, message, pause, pick, pullDown, tap } from '@/testing/phone'

// 20 May 2024; the clock itself goes on.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 9), toFake: ['Date'] }))
// Gives the real date back, so that it does not stay fixed after the test.
afterEach(() => void vi.useRealTimers())

const app = useApp()
const folder = '/pages/_quondel/kzrmme/'
const isGone = (text: string) => expect.element(page.getByText(text)).not.toBeInTheDocument()
const sent = (ending: string) => app.backend.sent(ending)
const tab = (name: string) => page.getByRole('tab', { name })
const says = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)

test('the output of today leads to the reports of a process, and from there to other processes', async () => {
  await app.open(`${folder}reportProcess/index`, 'quondel')
  await tap(/^粗车外圆 ?40/)
  await says(/2024-05-20.*待检30件.*总计30.*良品10件/)
  // The service gets the month without its leading zero: "2024-05-20" becomes 2024, 5 and 20.
  const query = { reportTimeYear: '2024', reportTimeMonth: '5', reportTimeDay: '20', pageNo: 1, pageSize: 5 }
  const reports = 'getWorkOrderProductionStatisticsDetail'
  expect(sent(reports)).toEqual([{ ...query, workShopCode: 'C02', processCode: 'P20' }])

  await pick(button('机加工车间'), '装配车间')
  await expect.element(button('磨削')).toBeVisible()
  await message('暂无数据')
  await pick(button('磨削'), '检验包装')
  // Two requests follow: changing the workshop loads its first process, P50, and then the chosen
  // P60 is loaded.
  await expect
    .poll(() => sent(reports).slice(1))
    .toEqual([
      { ...query, workShopCode: 'C01', processCode: 'P50' },
      { ...query, workShopCode: 'C01', processCode: 'P60' },
    ])
  await back()

  // The late answer for a day must not replace the figures of the month.
  const giveDay = app.hold('getWorkOrderProductionStatistics', '"reportTimeDay":"19"')
  await tap('上一天')
  // The answer for the 19th is still held back while the page changes to the whole month.
  await pick(button('日统计'), '月统计')
  await expect.element(button('2024年05月')).toBeVisible()
  const month = { reportTimeYear: '2024', reportTimeMonth: '5' }
  await expect.poll(() => sent('getWorkOrderProductionStatistics').at(-1)).toEqual(month)
  await message('装配车间')
  // Taken before the late answer is released, to compare the page with it afterwards.
  const monthText = page.getByRole('main').element().textContent
  giveDay()
  // Gives the late answer time to arrive; without this the check could pass too early.
  await pause()
  await says(monthText)
  await tap(/^下料/)
  await says(/2024-05-20.*2024-05-19/)
  // For a month the details send an empty day.
  expect(sent(reports).pop()).toMatchObject({ reportTimeMonth: '5', reportTimeDay: '' })
})

test('a process is found by its code, even if that is a number, and is shown before the lists to select another one', async () => {
  const { backend } = app
  const output = 'getWorkOrderProductionStatistics'
  // The first code is a number, the second process has none and therefore cannot be opened.
  const processInfoList = [
    { processCode: 20, processName: '磨削', mainQuantity: '123456.700000', secondQuantity: '12345.67' },
    { processName: '抛光', mainQuantity: 7 },
  ]
  backend.reply(output, [
    { workShopCode: 2, workShopName: '热处理', processInfoList },
    { workShopCode: 3, workShopName: '电镀', processInfoList: [] },
  ])
  backend.reply(
    'getWorkShop',
    [1, 2].map(workshopCode => ({ workshopCode, workshopDesc: `车间${workshopCode}` })),
  )
  backend.reply(
    'processList',
    [10, 20].map(processCode => ({ processCode, processName: `工序${processCode}` })),
  )
  backend.reply(`${output}Detail`, { records: [{ matName: '轴承钢' }], total: 1 })
  await app.open(`${folder}reportProcess/index`, 'quondel')
  await says(/电镀 ?暂无数据/)
  await expect.element(button(/^抛光/)).toBeDisabled()
  // Inline text has one rectangle for each line it takes, so a single one proves that the two
  // quantities do not wrap.
  expect(page.getByText('123,456.7/12,345.67').element().getClientRects()).toHaveLength(1)

  // The page can also be pulled down below its content.
  await pullDown(document.elementFromPoint(innerWidth / 2, innerHeight - 20)!)
  await expect.poll(() => sent(output)).toHaveLength(2)

  // The reports must appear while the list of workshops is still on its way.
  const giveWorkshops = app.hold('getWorkShop')
  await tap(/^磨削/)
  await message('轴承钢')
  giveWorkshops()
  await expect.element(button('车间2')).toBeVisible()
  await expect.element(button('工序20')).toBeVisible()
  // The lists only fill the buttons when they arrive; they do not load the reports again.
  expect(sent(`${output}Detail`)).toHaveLength(1)
})

test('the yields are those of the month and the workshop that are shown', async () => {
  const { backend } = app
  // The names begin with the month, so that rows of May and April can be told apart on the page.
  const rows = (month: string) =>
    Array.from({ length: 12 }, (_, at) => ({ workShopCode: 'C01', processCode: `P${at}`, processName: `${month}工序${at}` }))
  backend.reply('dayProcessAndProduct', ({ body }: BackendCall) => {
    const { reportTimeStart, pageNo } = body as { reportTimeStart: string; pageNo: number }
    // Pages of 10 rows: page 1 takes rows 0 to 9, page 2 the remaining 10 and 11.
    const records = rows(reportTimeStart.slice(5, 7)).slice(pageNo * 10 - 10, pageNo * 10)
    return { data: { records, total: 12 } }
  })
  // "2024-4月" has to match the month "2024-04". The rate that is absent here is shown as "--", not
  // as 0.
  backend.reply('brokenLine', [
    { keyMark: '2024-3月', data: { goodRate: 50 } },
    { keyMark: '2024-4月', data: { goodRate: 105, cclRate: '-3.125' } },
  ])
  const giveMay = app.hold('dayProcessAndProduct', '2024-05-01')
  await app.open(`${folder}reportProcess/index`, 'quondel')
  // The stored workshop does not exist, so the first tab is selected. The other field must survive
  // when the choice is stored again.
  storage.set('_mme_reportYieldOut', { workShopCode: 'gone', theirs: 1 })
  await openAbove(`${folder}reportYieldOut/index`)
  await expect.element(tab('装配车间')).toHaveAttribute('aria-selected', 'true')
  await tap('上一月')
  await says(/04工序0.*正品合格率105%.*成材率-3\.125%.*收得率--/)
  giveMay()
  await pause()
  await isGone('05工序0')
  // The span runs to the last day of the month, here the 30th.
  expect(sent('dayProcessAndProduct')[0]).toMatchObject({ reportTimeStart: '2024-04-01', reportTimeEnd: '2024-04-30' })
  expect(storage.get('_mme_reportYieldOut')).toEqual({ workShopCode: 'C01', theirs: 1 })

  // One process is unfolded from the start and has asked for its trend. Unfolding another one asks
  // once more, but folding and unfolding that one again does not.
  expect(sent('brokenLine')).toHaveLength(1)
  await tap('展开统计分析')
  await expect.poll(() => sent('brokenLine')).toHaveLength(2)
  await tap('收起统计分析', 1)
  await tap('展开统计分析')
  await pause()
  expect(sent('brokenLine')).toHaveLength(2)

  // Only the next request fails, so the retry succeeds, and must load the workshop just selected.
  app.failOnce('dayProcessAndProduct')
  await tab('机加工车间').click()
  await tap('加载失败，点击重试')
  await message('04工序9')
  await tap('详情')
  await expect.element(page.getByRole('heading', { name: '报工明细 2024-04' })).toBeVisible()
  await expect
    .poll(() => sent('getWorkOrderProductionStatisticsDetail').pop())
    .toMatchObject({ workShopCode: 'C02', processCode: 'P0', reportTimeMonth: '4', reportTimeDay: '' })
})

test('a month leads to its devices, and a device to its material', async () => {
  await app.open('/pages/_bremoth/kzrmme/outrecoveryReport/index', 'bremoth')
  await tap('上一月')
  await pick(button('装配车间'), '机加工车间')
  await pick(button('下料'), '精车外圆')
  await tap('详情')
  await message(/^冷轧钢板/)
  // The details get the names as well as the codes of the selection, along with the device.
  const query = { workShopCode: 'C02', workShopName: '机加工车间', processCode: 'P30', processName: '精车外圆' }
  expect(sent('queryWWGXTLList').pop()).toMatchObject({ ...query, feedCreateMonth: '2024-04', deviceCode: 'SB-0301' })
  await back()

  // Devices are shown even without processes, and without most of their fields.
  app.backend.reply('processList', [])
  // A row without a device code has no link to details, since that link requires one.
  app.backend.reply('queryWWGXTLList', { list: [{ feedingQuantity: '7.000000' }], total: 1 })
  await pick(button('机加工车间'), '装配车间')
  // Missing quantities and rates read 0, while a missing device name reads "--".
  await says(/^--累计合格率0%累计成材率0%发出7\/0回收0\/0差异0/)
  expect(sent('queryWWGXTLList').pop()).toMatchObject({ workShopCode: 'C01', processCode: '', processName: '' })
  await isGone('详情')
})

test('without workshops no figures are loaded, and a list of workshops that failed is loaded again', async () => {
  app.backend.reply('getWorkShop', [])
  for (const [report, endingOfFigures] of [
    ['reportYieldOut/index', 'dayProcessAndProduct'],
    ['outrecoveryReport/index', 'queryWWGXTLList'],
  ]) {
    // The first request for workshops fails, and the retry gets the empty list set above.
    app.failOnce('getWorkShop')
    await app.open(folder + report, 'quondel')
    await tap('重试')
    await message('暂无数据')
    // An empty list of workshops ends the loading: no figures are requested without a workshop.
    expect(sent(endingOfFigures)).toEqual([])
  }
})
