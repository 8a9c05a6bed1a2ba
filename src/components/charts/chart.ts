import type { EChartsCoreOption } from 'echarts/core'
import { formatNum } from '@/utils/decimal'
import { isKnown, numberIn, type Figure } from './figure'

/** What a chart box draws. */
export interface Chart {
  option: EChartsCoreOption
  /** So many times as wide as its box: the rest is scrolled into sight. */
  width?: number
  /** What stands in its middle, and often nowhere else: shown as text until the chart can be drawn. */
  figure?: Figure
  /** Loads what only this kind needs. */
  parts?: () => Promise<unknown>
}

export interface Series {
  name: string
  /** One value a category, as the service gives it; nothing where there is none. */
  data: readonly unknown[]
  color?: string
  type?: 'line' | 'column'
  /** Another scale than that of the first series. */
  index?: number
  /** A line without points and figures, such as a limit or a curve. */
  isPlain?: boolean
}

export interface ChartData {
  /** As the service gives them: some have no name. */
  categories: readonly (string | null)[]
  series: readonly Series[]
  /** All values are percentages: their scale ends at 100. */
  isRate?: boolean
}

export interface Slice {
  name: string
  value?: unknown
}

/** Dark enough for bad light. */
export const ink = '#14202e'
export const softInk = '#4a5665'

export const numberOf = (value: unknown) => (isKnown(value) ? numberIn(value) : null)

export const animation = { animationDuration: 1000, animationDurationUpdate: 300, animationEasing: 'cubicOut' } as const
export const tooltip = {
  confine: true,
  backgroundColor: 'rgba(0, 0, 0, 0.7)',
  borderWidth: 0,
  textStyle: { color: '#fff', fontSize: 14 },
  valueFormatter: (value: unknown) => (value == null || value === '-' ? '--' : formatNum(value)),
}
