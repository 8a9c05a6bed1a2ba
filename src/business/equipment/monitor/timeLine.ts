import type { ChartData } from '@/components/charts/chart'
import { isKnown } from '@/components/charts/figure'
import { getDateObject } from '@/utils/dates'
import { numMulti } from '@/utils/decimal'
import type { OeePoint, StateSlice } from './service'

export interface StateTimeLine {
  /** Six times, from the first to the last. */
  times: string[]
  legend: { name: string; color: string }[]
  /** Where each slice begins and how long it is, as parts of the whole. */
  bars: { name: string; color: string; start: number; length: number }[]
}

const clock = (time: number) => {
  const { hour, minute } = getDateObject(time)
  return `${hour}:${minute}`
}

/** How a machine went from state to state. A state has one colour, whatever its slices say. */
export function stateTimeLine(slices: readonly StateSlice[]): StateTimeLine | undefined {
  const known = slices
    .map(({ name, value, itemStyle }) => {
      const [, from, to] = (value ?? []).map(Number)
      return { name: name ?? '', from, to, color: itemStyle?.normal?.color ?? '' }
    })
    .filter(({ from, to }) => to > from)
  if (!known.length) return undefined

  const first = known[0].from
  const whole = known[known.length - 1].to - first
  const step = Math.ceil(whole / 5)
  const colours = new Map<string, string>()
  for (const { name, color } of known) if (!colours.has(name)) colours.set(name, color)
  return {
    times: [0, 1, 2, 3, 4, 5].map(place => clock(first + step * place)),
    legend: [...colours].map(([name, color]) => ({ name, color })),
    bars: known.map(({ name, from, to }) => ({
      name,
      color: colours.get(name)!,
      start: (from - first) / whole,
      length: (to - from) / whole,
    })),
  }
}

/** The efficiency of a machine at several points, in percent. */
export const oeeSeries = (points: readonly OeePoint[]): ChartData => ({
  categories: points.map(({ pointData = '' }) => pointData),
  series: [{ name: 'OEE', data: points.map(({ oeeData }) => (isKnown(oeeData) ? numMulti(oeeData, 100) : null)) }],
  isRate: true,
})
