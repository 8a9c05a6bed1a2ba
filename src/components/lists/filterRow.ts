import type { Option } from '@/kit/notices/pickOne'
import type { Reply } from '@/kit/reply'

export type DayRange = [first: string, last: string]

export interface FilterOption extends Option {
  /** Value of the parent filter that is selected along with the option, such as the workshop of a production line. */
  above?: string
}

/** List of the service that the page also uses elsewhere, such as the names of states. */
type SharedOptions = Reply<FilterOption[]> & { ask(): Promise<boolean> }

interface Row<Query> {
  key: keyof Query & string
  label: string
  /** Text of the chip, where the option does not explain itself: "加急：是". */
  chip?: (text: string) => string
  /** Key of the parent filter. When that one changes, this filter is cleared. */
  below?: keyof Query & string
}

/** Filter with options, one of which is selected, or with `several` any number of them. */
export interface PickedRow<Query> extends Row<Query> {
  typed?: undefined
  /** Options, or a function that loads them. Loaded options are kept until the parent filter changes. */
  options: FilterOption[] | SharedOptions | ((query: Query) => Promise<FilterOption[] | null | undefined>)
  /** "searched": for many options, which are ticked in a panel with a search field. */
  several?: boolean | 'searched'
  /** Text of the row while nothing is selected. */
  placeholder?: string
  /** Whether the parent filter has to be selected first. */
  needsAbove?: boolean
}

/** Filter for a range of days, or with `since` for all that is later than a point in time. */
export interface TimeRow<Query> extends Row<Query> {
  options?: undefined
  typed?: undefined
  since?: boolean
  /** Also lets the user pick a whole day, month or year. */
  inOneGo?: boolean
  /** Text between the first and the last day. */
  between?: string
  /** Tells the user why a range cannot be used, and returns true. The filter is then cleared. */
  refuses?: (first: string, last: string) => boolean
}

/** Filter for a typed text. */
export interface TypedRow<Query> extends Row<Query> {
  options?: undefined
  typed: true
}

/** Row in the filter panel of a list. */
export type FilterRow<Query> = PickedRow<Query> | TimeRow<Query> | TypedRow<Query>
