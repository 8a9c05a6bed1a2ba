import { numMulti } from '@/utils/decimal'
import { animation, ink, numberOf, softInk, tooltip, type Chart, type Slice } from './chart'
import { numberIn, rateText } from './figure'
import { palette } from './palette'

interface Centre {
  total?: string
  title?: string
}

/** Font size for the centre of a ring: the longer the text, the smaller. */
const centreSize = (text: string) => Math.min(17, Math.floor(150 / Math.max(1, text.length)) + 3)

const centreText = ({ total = '', title = '' }: Centre, left = '50%') => ({
  text: total,
  subtext: title,
  left,
  top: 'middle',
  textAlign: 'center',
  padding: 0,
  itemGap: 4,
  textStyle: { color: ink, fontSize: centreSize(total), fontWeight: 600 },
  subtextStyle: { color: softInk, fontSize: 13 },
})

/** Slices with a value above 0. Services also send empty ones, whose labels would point at nothing. */
const slicesOf = (slices: readonly Slice[], colours: readonly string[]) =>
  slices
    .map(({ name, value }, index) => ({
      name,
      value: numberOf(value) ?? 0,
      itemStyle: { color: colours[index % colours.length] },
    }))
    .filter(({ value }) => value > 0)

const shareLabel = { formatter: '{d}%', color: ink, fontSize: 13, bleedMargin: 0, distanceToLabelLine: 3 }
const pie = (data: readonly unknown[]) => ({
  type: 'pie',
  data,
  label: shareLabel,
  labelLine: { length: 8, length2: 4, lineStyle: { color: softInk } },
  // Keeps small slices visible. Many of them must not displace the large ones.
  minAngle: Math.min(2, 60 / data.length),
})

/** Ring chart with the total in its centre. The names of the slices are in a `ChartLegend` beside it. */
export function ringChart(
  slices: readonly Slice[],
  { total, title = '' }: { total: string; title?: string },
  colours = palette,
): Chart | undefined {
  const data = slicesOf(slices, colours)
  if (!data.length) return undefined
  return {
    figure: { caption: title, value: total },
    option: { ...animation, title: centreText({ total, title }), series: [{ ...pie(data), radius: ['54%', '72%'] }] },
  }
}

/** Ring chart with the names of the slices at the right. */
export function ringWithNames(slices: readonly Slice[], centre: Centre, colours: readonly string[]): Chart | undefined {
  const data = slicesOf(slices, colours)
  if (!data.length) return undefined
  const border = { borderColor: '#fff', borderWidth: 1 }
  return {
    option: {
      ...animation,
      title: centreText(centre, '25%'),
      legend: {
        type: 'scroll',
        orient: 'vertical',
        right: 0,
        top: 'middle',
        itemWidth: 12,
        itemHeight: 12,
        textStyle: { fontSize: 13, color: ink },
        formatter: (name: string) => (name.length > 8 ? `${name.slice(0, 8)}...` : name),
      },
      series: [{ ...pie(data), center: ['25%', '50%'], radius: ['44%', '72%'], label: { show: false }, itemStyle: border }],
    },
  }
}

/** Rose chart: the larger the share, the longer the petal. */
export function roseChart(slices: readonly Slice[]): Chart | undefined {
  const data = slicesOf(slices, palette)
  if (!data.length) return undefined
  return {
    option: { tooltip, animation: false, series: [{ ...pie(data), roseType: 'area', radius: ['12%', '72%'] }] },
  }
}

/** Half ring that is filled by a share from 0 to 1, with a figure in it. */
export function arcChart(share: number, { value, name }: { value: string; name: string }): Chart {
  const gradient = ['#3F27B4', '#2597FC', '#2597FC', '#3F27B4'].map((color, index) => ({ color, offset: index / 3 }))
  // Hidden at 0, since the round ends would still be visible.
  const fill = { opacity: share > 0 ? 1 : 0, color: { type: 'linear', x: 0, y: 0, x2: 1, y2: 0, colorStops: gradient } }
  const width = 12
  return {
    figure: { caption: name, value },
    option: {
      ...animation,
      series: [
        {
          type: 'gauge',
          startAngle: 180,
          endAngle: 0,
          center: ['50%', '78%'],
          radius: '130%',
          max: 1,
          progress: { show: true, width, roundCap: true, itemStyle: fill },
          axisLine: { roundCap: true, lineStyle: { width, color: [[1, '#E9E9E9']] } },
          pointer: { show: false },
          axisTick: { show: false },
          splitLine: { show: false },
          axisLabel: { show: false },
          title: { offsetCenter: [0, '-12%'], fontSize: 15, color: softInk },
          detail: { offsetCenter: [0, '-42%'], fontSize: 26, fontWeight: 600, color: ink, formatter: () => value },
          data: [{ value: Math.min(1, Math.max(0, share)), name }],
        },
      ],
    },
  }
}

/** Half ring for a rate in percent. */
export const rateChart = (rate: unknown, name: string) =>
  arcChart(numMulti(numberIn(rate), 0.01), { value: rateText(rate), name })
