import type { Option } from '@/kit/notices/pickOne'

/** What a list can be narrowed by: one of the `options`, or without them the days of a range. */
export interface FilterRow<Query> {
  key: keyof Query & string
  label: string
  options?: () => Promise<Option[]> | Option[]
  /** Between the first and the last day, as the filter is shown. */
  between?: string
}

export type DayRange = [first: string, last: string]
