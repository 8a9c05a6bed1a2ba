import { formatNum } from '@/utils/decimal'
import { animation, ink, numberOf, softInk, tooltip, type Chart, type ChartData, type Series } from './chart'
import { colourAt } from './palette'

/** More columns than that are scrolled; the edge of the next one shows that there are more. */
const inView = 5
const inViewOfMore = 4.7

const label = {
  show: true,
  position: 'top',
  fontSize: 12,
  color: ink,
  // Readable where a line runs through it.
  textBorderColor: '#fff',
  textBorderWidth: 3,
  formatter: ({ value }: { value: unknown }) => (value == null || value === '-' ? '' : formatNum(value)),
}

const legend = { top: 0, right: 0, itemWidth: 16, itemHeight: 10, textStyle: { fontSize: 13, color: ink } }

/** Names that would run into one another are slanted. */
function categoryAxis(categories: ChartData['categories'], seen = categories.length) {
  const names = categories.map(name => name ?? '')
  const rotate = Math.max(0, ...names.map(({ length }) => length)) * seen > 36 ? 35 : 0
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

function axisChart({ categories, series }: ChartData, draw: (series: Series, place: number) => object, more: object = {}): Chart {
  return {
    option: {
      ...animation,
      tooltip: { ...tooltip, trigger: 'axis' },
      grid: { ...grid, top: series.length > 1 ? 40 : 24 },
      xAxis: categoryAxis(categories),
      yAxis: valueAxis,
      series: series.map((one, place) => ({
        name: one.name,
        data: one.data.map(numberOf),
        itemStyle: { color: one.color ?? colourAt(place), borderRadius: 2 },
        label,
        labelLayout: { hideOverlap: true },
        ...draw(one, place),
      })),
      ...(series.length > 1 && { legend }),
      ...more,
    },
  }
}

const isEmpty = ({ categories, series }: ChartData) => !categories.length || !series.length

/** Columns side by side; with more than five categories the chart is scrolled sideways. */
export function columnChart(data: ChartData): Chart | undefined {
  if (isEmpty(data)) return undefined
  const count = data.categories.length
  const rates = data.isRate && { label: { ...label, formatter: (one: { value: unknown }) => `${label.formatter(one)}%` } }
  const chart = axisChart(data, () => ({ type: 'bar', barMaxWidth: 20, barGap: '10%', ...rates }), {
    xAxis: categoryAxis(data.categories, Math.min(inView, count)),
    ...(data.isRate && { yAxis: { ...valueAxis, max: 100, axisLabel: { ...valueAxis.axisLabel, formatter: '{value}%' } } }),
    ...(data.series.length > 1 && { legend: { ...legend, right: 'auto', left: 0 } }),
  })
  return count > inView ? { ...chart, width: count / inViewOfMore } : chart
}

/** How much of the room there is for figures side by side a row of them needs: above 1 they would run into one another. */
const crowding = (values: readonly unknown[], beside = values.length) =>
  (8 * Math.max(0, ...values.map(value => formatNum(value).length)) * beside) / 250

/** Columns on top of one another, each with its figure if that has room; else a tap tells them. */
export function stackedChart(data: ChartData): Chart | undefined {
  if (isEmpty(data)) return undefined
  const values = data.series.flatMap(one => one.data)
  const show = crowding(values, data.categories.length) <= 1
  // Without a colour of its own, a figure is white on dark ground and dark on a light one.
  const figure = { ...label, show, position: 'inside', color: undefined, textBorderColor: undefined, textBorderWidth: undefined }
  // There may be many names: on a narrow phone they take several lines.
  const namesWidth = data.series.reduce((width, { name }) => width + 13 * name.length + 30, 0)
  return axisChart(data, () => ({ type: 'bar', stack: 'all', barMaxWidth: 30, label: figure }), {
    grid: { ...grid, top: 20 + 20 * Math.ceil(namesWidth / 300) },
  })
}

/** Lines and columns together. A series with an `index` is measured on a scale of its own, which is not shown. */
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

/** Many points leave no room for all their figures: the latest has its own, and so has every second, third… before it. */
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

/** How values went; `smooth`: as a curve, which never leaves the range between two points. */
export const lineChart = (data: ChartData, smooth = false): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, series => ({ ...line(series), smooth, smoothMonotone: 'x' }))

/** A line above the filled ground. */
export const areaChart = (data: ChartData): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, series => ({ ...line(series), areaStyle: { opacity: 0.2 } }))

/** Measured values, as a line. The scale begins near them, since small differences matter. */
export const measuresChart = (data: ChartData): Chart | undefined =>
  isEmpty(data) ? undefined : axisChart(data, line, { yAxis: { ...valueAxis, scale: true } })

/** How measured values went, below the latest of them in the same colours: that names the lines, and a tap tells their figures. */
export const trendLines = (data: ChartData): Chart | undefined =>
  isEmpty(data)
    ? undefined
    : axisChart(data, series => ({ ...line(series), symbol: 'circle', label: { show: false } }), {
        grid: { ...grid, top: 12 },
        yAxis: { ...valueAxis, scale: true },
        legend: undefined,
      })
