/*
 * Draws charts in a real browser and reads their texts, colours and sizes from the rendered page.
 * The chart functions turn data into options, or into undefined if there is nothing to draw, and
 * `ChartBox` receives the result through `show`. Loading and drawing are asynchronous, so
 * expectations about the drawn chart retry until the page matches. The shared data mix numbers,
 * numeric strings, a zero and a missing value.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref, type VNodeChild } from 'vue'
import { message, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { areaChart, columnChart, lineChart, mixChart, stackedChart } from './axisCharts'
import type { Chart, ChartData, Slice } from './chart'
import ChartBox from './ChartBox.vue'
import ChartLegend from './ChartLegend.vue'
import FigureRow from './FigureRow.vue'
import { shareColours } from './palette'
import { arcChart, rateChart, ringChart, ringWithNames, roseChart } from './roundCharts'

/**
 * Calls `chart` while rendering, so a ref that it reads, such as `show12` or `rate`, leads to a
 * new chart when it changes.
 */
const show = (chart: () => Chart | undefined, more: () => VNodeChild = () => undefined) =>
  showPiece(() => [h(ChartBox, { chart: chart(), label: '图表' }), more()])
const chartImage = () => page.getByRole('img', { name: '图表' })
const expectChartText = (text: string | RegExp) => expect.element(chartImage()).toHaveTextContent(text)

/**
 * Six categories exceed the five columns that fit, so `columnChart` makes the chart 6 / 4.7, about
 * 1.28, times as wide as its box. The second series has no value for the last category.
 */
const output: ChartData = {
  categories: ['产线一', '产线二', '产线三', '产线四', '产线五', '产线六'],
  series: [
    { name: '产能', type: 'line', data: [1200, 140, 105, 170, 95, 160] },
    { name: '实际产量', index: 1, type: 'column', data: ['40', 55, 110, 24, 58] },
  ],
}
const singleValue: ChartData = { categories: ['5月'], series: [{ name: '周转率', data: ['0.35'] }] }
const slices: Slice[] = [
  { name: '钢材', value: 3000 },
  { name: '没有库存', value: 0 },
  { name: '包装材料和辅助材料', value: '1000.5' },
]

test.each(Object.entries({ columnChart, stackedChart, mixChart, lineChart, areaChart }))(
  '%s draws values, a single one too, and says when there are none',
  async (_, kind) => {
    await show(() => kind(output))
    await expectChartText(/产线一.*1,200/)
    await show(() => kind(singleValue))
    await expectChartText('0.35')
    await show(() => kind({ categories: [], series: [{ name: '产能', data: [] }] }))
    await message('暂无数据')
  },
)

test.each(
  Object.entries({
    ringChart: (shares: Slice[]) => ringChart(shares, { total: '￥4,000.5', title: '总金额' }),
    roseChart,
  }),
)('%s draws shares beside a legend of the same colours', async (_, kind) => {
  await show(
    () => kind(slices),
    () => h(ChartLegend, { slices }),
  )
  // Computed styles give the dots and the paths the same colour notation, so they can be compared
  // as strings.
  const dots = () => [...document.querySelectorAll('.chart-legend i')].map(dot => getComputedStyle(dot).backgroundColor)
  const fills = () => [...chartImage().element().querySelectorAll('svg path')].map(path => getComputedStyle(path).fill)
  // A value of 0 has no slice, but its colour is not used for the next slice either.
  await expect.poll(() => dots().map(colour => fills().includes(colour))).toEqual([true, false, true])
  await message('包装材料和辅助..')
  await message('1,000.5')
  for (const emptySlices of [[], [{ name: '没有库存', value: 0 }]]) expect(kind(emptySlices)).toBeUndefined()
})

test('stacked figures that would overlap are hidden', async () => {
  const months = (count: number) => Array.from({ length: count }, (_, at) => `${at + 1}月`)
  const show12 = ref(false)
  // "1,234" has 5 characters. With 6 months the crowding is 8 * 5 * 6 / 250 = 0.96 and the figure
  // is shown; with 12 it is 1.92 and the figure is hidden.
  await show(() => stackedChart({ categories: months(show12.value ? 12 : 6), series: [{ name: '划痕', data: [1234] }] }))
  await expectChartText('1,234')
  show12.value = true
  // Waits for the new chart, so that the figure is not merely absent because nothing has been
  // drawn yet.
  await expectChartText('12月')
  await expect.element(chartImage()).not.toHaveTextContent('1,234')
})

test('a ring can name its shares itself', async () => {
  await show(() => ringWithNames(slices, { title: '缺陷分布' }, shareColours))
  // The legend cuts names after eight characters, and this one has nine.
  await expectChartText('包装材料和辅助材...')
  await expectChartText('缺陷分布')
})

test('a long amount fits into one line, and into the centre of its ring', async () => {
  // These 19 characters get the font size floor(150 / 19) + 3 = 10 in the centre of the ring.
  const total = '￥123,456,789,012.34'
  const figures = ['今日入库金额', '今日出库金额'].map(caption => ({ caption, value: total }))
  await show(
    () => ringChart(slices, { total }),
    () => h(FigureRow, { main: true, figures }),
  )
  const text = chartImage().getByText(total)
  await expect.element(text).toBeVisible()
  const middle = (element: Element) => element.getBoundingClientRect().left + element.getBoundingClientRect().width / 2
  // With 0 digits of precision, the two centres may differ by less than half a pixel.
  expect(middle(text.element())).toBeCloseTo(middle(chartImage().element()), 0)
  for (const figure of document.querySelectorAll('.figure-row dd')) expect(figure.clientHeight).toBeLessThan(40)
})

test('a chart whose code cannot be loaded shows its central figure, and one retry draws all charts', async () => {
  let isCodeAvailable = false
  // Reads the flag at each call, so the same chart fails at first and loads on the retry.
  const parts = async () => isCodeAvailable || Promise.reject(new Error('no network'))
  const charts = [
    { ...arcChart(0.9, { value: '90%', name: '合格率' }), parts },
    { ...ringChart(slices, { total: '￥4,000.5', title: '总金额' })!, parts },
  ]
  await showPiece(() => charts.map((chart, at) => h(ChartBox, { chart, label: `图表${at}` })))
  const main = expect.element(page.getByRole('main'))
  await main.toHaveTextContent(/^合格率90%图表加载失败 ?重试总金额￥4,000.5图表加载失败 ?重试$/)
  isCodeAvailable = true
  // The number of retries is shared by all charts, and each failed one watches it, so one tap is
  // enough for both.
  await tap('重试')
  for (const [at, figure] of ['90%', '￥4,000.5'].entries())
    await expect.element(page.getByRole('img', { name: `图表${at}` })).toHaveTextContent(figure)
  await main.not.toHaveTextContent('图表加载失败')
})

test('a chart follows its data and the width of the screen', async () => {
  // A rate of 0 is a known value and reads "0%", not "--".
  const rate = ref<unknown>(0)
  await show(() => rateChart(rate.value, '合格率'))
  await expectChartText('0%')
  rate.value = '87.5%'
  await expectChartText('87.5%')

  const width = () => chartImage().element().querySelector('svg')!.clientWidth
  const narrowWidth = width()
  await page.viewport(640, 360)
  await expect.poll(width).toBeGreaterThan(narrowWidth)
  // Narrowing the screen again checks that the chart also shrinks, and restores the narrow
  // viewport.
  await page.viewport(360, 640)
  await expect.poll(width).toBeLessThan(640)
})
