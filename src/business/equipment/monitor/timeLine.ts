import type { ChartData } from '@/components/charts/chart'
import { isKnown } from '@/components/charts/figure'
import { getDateObject } from '@/utils/dates'
import { numMulti } from '@/utils/decimal'
import type { OeePoint, StateSlice } from './service'

export interface StateTimeLine {
  /** Six time labels from the start to the end, at equal distances. */
  times: string[]
  legend: { name: string; color: string }[]
  /** Start and length of each slice, as fractions of the whole period. */
  bars: { name: string; color: string; start: number; length: number }[]
}

const clock = (time: number) => {
  const { hour, minute } = getDateObject(time)
  return `${hour}:${minute}`
}

/** Data for `StateBar`. A state has the colour of its first slice. Undefined if there is no valid slice. */
export function stateTimeLine(slices: readonly StateSlice[]): StateTimeLine | undefined {
  const validSlices = slices
    .map(({ name, value, itemStyle }) => {
      const [, from, to] = (value ?? []).map(Number)
      return { name: name ?? '', from, to, color: itemStyle?.normal?.color ?? '' }
    })
    .filter(({ from, to }) => to > from)
  if (!validSlices.length) return undefined

  const first = validSlices[0].from
  const duration = validSlices[validSlices.length - 1].to - first
  const step = Math.ceil(duration / 5)
  const colours = new Map<string, string>()
  for (const { name, color } of validSlices) if (!colours.has(name)) colours.set(name, color)
  return {
    times: [0, 1, 2, 3, 4, 5].map(index => clock(first + step * index)),
    legend: [...colours].map(([name, color]) => ({ name, color })),
    bars: validSlices.map(({ name, from, to }) => ({
      name,
      color: colours.get(name)!,
      start: (from - first) / duration,
      length: (to - from) / duration,
    })),
  }
}

/** Chart data for the OEE of a machine over time, in percent. */
export const oeeSeries = (points: readonly OeePoint[]): ChartData => ({
  categories: points.map(({ pointData = '' }) => pointData),
  series: [{ name: 'OEE', data: points.map(({ oeeData }) => (isKnown(oeeData) ? numMulti(oeeData, 100) : null)) }],
  isRate: true,
})
