import type { EChartsCoreOption } from 'echarts/core'
import { formatNum } from '@/utils/decimal'
import { isKnown, numberIn, type Figure } from './figure'

/** Chart that `ChartBox` draws. */
export interface Chart {
  option: EChartsCoreOption
  /** Width as a multiple of the box. Above 1 the chart is scrolled. */
  width?: number
  /** Figure in the centre of the chart, which is shown as text until the chart has been drawn. */
  figure?: Figure
  /** Loads modules that only this kind of chart needs. */
  parts?: () => Promise<unknown>
}

export interface Series {
  name: string
  /** One value per category, as the service sends it. Null or undefined if there is none. */
  data: readonly unknown[]
  color?: string
  type?: 'line' | 'column'
  /** Whether the series has a second scale: 1 if so. */
  index?: number
  /** Whether the line has no points and labels, such as a limit or a curve. */
  isPlain?: boolean
}

export interface ChartData {
  /** Names as the service sends them. Some are null. */
  categories: readonly (string | null)[]
  series: readonly Series[]
  /** Whether all values are percentages. Their scale then ends at 100. */
  isRate?: boolean
}

export interface Slice {
  name: string
  value?: unknown
}

/** Text colours that can be read in bad light. */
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
