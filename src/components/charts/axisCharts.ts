import { formatNum } from '@/utils/decimal'
import { animation, ink, numberOf, softInk, tooltip, type Chart, type ChartData, type Series } from './chart'
import { colourAt } from './palette'

/** Number of columns that fit into the box. More of them are scrolled, and part of the next one shows that there are more. */
const visibleColumns = 5
const visibleColumnsIfScrolled = 4.7

const label = {
  show: true,
  position: 'top',
  fontSize: 12,
  color: ink,
  // Keeps the label readable where a line crosses it.
  textBorderColor: '#fff',
  textBorderWidth: 3,
  formatter: ({ value }: { value: unknown }) => (value == null || value === '-' ? '' : formatNum(value)),
}

const legend = { top: 0, right: 0, itemWidth: 16, itemHeight: 10, textStyle: { fontSize: 13, color: ink } }

/** Names that would overlap are slanted. */
function categoryAxis(categories: ChartData['categories'], visibleCount = categories.length) {
  const names = categories.map(name => name ?? '')
  const rotate = Math.max(0, ...names.map(({ length }) => length)) * visibleCount > 36 ? 35 : 0
  return {
    type: 'category',
    data: names,
    axisTick: { show: false },
    axisLine: { lineStyle: { color: '#cccdcd' } },
    axisLabel: { color: softInk, fontSize: 12, interval: 0, rotate, hideOverlap: true, textMargin: [0, 1] },
  }
}

const grid = { right: 24, bottom: 4, left: 4 }

const valueAxis = {
  type: 'value',
  splitNumber: 5,
  axisLabel: { color: softInk, fontSize: 12 },
  splitLine: { lineStyle: { type: [6, 6], color: '#cccccc' } },
}

function axisChart(
  { categories, series }: ChartData,
  draw: (series: Series, index: number) => object,
  overrides: object = {},
): Chart {
  return {
    option: {
      ...animation,
      tooltip: { ...tooltip, trigger: 'axis' },
      grid: { ...grid, top: series.length > 1 ? 40 : 24 },
      xAxis: categoryAxis(categories),
      yAxis: valueAxis,
      series: series.map((entry, index) => ({
        name: entry.name,
        data: entry.data.map(numberOf),
        itemStyle: { color: entry.color ?? colourAt(index), borderRadius: 2 },
        label,
        labelLayout: { hideOverlap: true },
        ...draw(entry, index),
      })),
      ...(series.length > 1 && { legend }),
      ...overrides,
    },
  }
}

const isEmpty = ({ categories, series }: ChartData) => !categories.length || !series.length

/** Columns side by side; with more than five categories the chart is scrolled sideways. */
export function columnChart(data: ChartData): Chart | undefined {
  if (isEmpty(data)) return undefined
  const count = data.categories.length
  const rateLabel = data.isRate && { label: { ...label, formatter: (point: { value: unknown }) => `${label.formatter(point)}%` } }
  const chart = axisChart(data, () => ({ type: 'bar', barMaxWidth: 20, barGap: '10%', ...rateLabel }), {
    xAxis: categoryAxis(data.categories, Math.min(visibleColumns, count)),
    ...(data.isRate && { yAxis: { ...valueAxis, max: 100, axisLabel: { ...valueAxis.axisLabel, formatter: '{value}%' } } }),
    ...(data.series.length > 1 && { legend: { ...legend, right: 'auto', left: 0 } }),
  })
  return count > visibleColumns ? { ...chart, width: count / visibleColumnsIfScrolled } : chart
}

/** Ratio of the width that a row of figures needs to the width of the chart. Above 1 the figures would overlap. */
const crowding = (values: readonly unknown[], count = values.length) =>
  (8 * Math.max(0, ...values.map(value => formatNum(value).length)) * count) / 250

/** Stacked columns, with their figures if there is room. Otherwise a tap shows them. */
export function stackedChart(data: ChartData): Chart | undefined {
  if (isEmpty(data)) return undefined
  const values = data.series.flatMap(entry => entry.data)
  const show = crowding(values, data.categories.length) <= 1
  // Without a fixed colour, the library chooses white on dark columns and dark on light ones.
  const figureLabel = {
    ...label,
    show,
    position: 'inside',
    color: undefined,
    textBorderColor: undefined,
    textBorderWidth: undefined,
  }
  // A long legend takes several lines on a narrow phone.
  const namesWidth = data.series.reduce((width, { name }) => width + 13 * name.length + 30, 0)
  return axisChart(data, () => ({ type: 'bar', stack: 'all', barMaxWidth: 30, label: figureLabel }), {
    grid: { ...grid, top: 20 + 20 * Math.ceil(namesWidth / 300) },
  })
}

/** Lines and columns in one chart. Series with an `index` have a second scale, which is hidden. */
export const mixChart = (data: ChartData): Chart | undefined =>
  isEmpty(data)
    ? undefined
    : axisChart(
        data,
        ({ type, index }) => ({
          type: type === 'line' ? 'line' : 'bar',
          yAxisIndex: index ? 1 : 0,
          barMaxWidth: 12,
          symbolSize: 8,
          lineStyle: { width: 3 },
        }),
        { yAxis: [valueAxis, { ...valueAxis, show: false }] },
      )

/** Labels of a line. If there is no room for all, only the last point and every n-th one before it have a label. */
function spacedLabel(data: readonly unknown[]) {
  const step = Math.ceil(crowding(data))
  const formatter = ({ value, dataIndex }: { value: unknown; dataIndex: number }) =>
    (data.length - 1 - dataIndex) % step ? '' : label.formatter({ value })
  return { ...label, formatter }
}

const line = ({ data, isPlain }: Series) =>
  isPlain
    ? { type: 'line', symbol: 'none', lineStyle: { width: 2 }, label: { show: false } }
    : { type: 'line', symbolSize: 8, lineStyle: { width: 3 }, label: spacedLabel(data) }

/** Line chart. `smooth`: as a curve that does not overshoot the points. */
export const lineChart = (data: ChartData, smooth = false): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, series => ({ ...line(series), smooth, smoothMonotone: 'x' }))

/** Line chart with a filled area. */
export const areaChart = (data: ChartData): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, series => ({ ...line(series), areaStyle: { opacity: 0.2 } }))

/** Line chart of measured values. Its scale starts near the lowest value, since small differences matter. */
export const measuresChart = (data: ChartData): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, line, { yAxis: { ...valueAxis, scale: true } })

/**
 * Line chart of measured values, without a legend: the latest values are listed above the chart in the same colours. A tap shows
 * the figures.
 */
export const trendLines = (data: ChartData): Chart | undefined =>
  isEmpty(data)
    ? undefined
    : axisChart(data, series => ({ ...line(series), symbol: 'circle', label: { show: false } }), {
        grid: { ...grid, top: 12 },
        yAxis: { ...valueAxis, scale: true },
        legend: undefined,
      })
