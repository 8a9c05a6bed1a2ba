import type { Option } from '@/kit/notices/pickOne'
import type { Reply } from '@/kit/reply'

export type DayRange = [first: string, last: string]

export interface FilterOption extends Option {
  /** What it belongs to in the filter above, which then comes along: a line its workshop. */
  above?: string
}

/** A list of the service that the page also shows something of, such as the names of states. */
type SharedOptions = Reply<FilterOption[]> & { ask(): Promise<boolean> }

interface Row<Query> {
  key: keyof Query & string
  label: string
  /** What stands above the list, where the choice does not explain itself: "加急：是". */
  chip?: (text: string) => string
  /** The filter above this one. When that changes, this one ends. */
  below?: keyof Query & string
}

/** One of some options, or with `several` any number of them. */
export interface PickedRow<Query> extends Row<Query> {
  typed?: undefined
  /** A list of the service is kept until the filter above changes. */
  options: FilterOption[] | SharedOptions | ((query: Query) => Promise<FilterOption[] | null | undefined>)
  /** "searched": there are many, which are ticked in a panel of their own. */
  several?: boolean | 'searched'
  /** Stands in the row as long as nothing is chosen. */
  placeholder?: string
  /** There are no options before something is chosen above. */
  needsAbove?: boolean
}

/** The days of a range, or with `since` the point in time from which on something counts. */
export interface TimeRow<Query> extends Row<Query> {
  options?: undefined
  typed?: undefined
  since?: boolean
  /** A day, a month or a year can be taken in one go too. */
  inOneGo?: boolean
  /** Between the first and the last day, as they are shown. */
  between?: string
  /** Says why such days cannot be asked for. None are chosen then. */
  refuses?: (first: string, last: string) => boolean
}

/** A text. */
export interface TypedRow<Query> extends Row<Query> {
  options?: undefined
  typed: true
}

/** What a list can be narrowed by. */
export type FilterRow<Query> = PickedRow<Query> | TimeRow<Query> | TypedRow<Query>
