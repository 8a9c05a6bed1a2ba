import type { ApiResponse } from '@/api/request'
import { figureText } from '@/components/charts/figure'
import type { ListGiven } from '../links'
import type { AnalysisRow, AnalysisService, ListQuery } from '../service'

/** The functions of the service that answer with a list. */
type ListFunction = {
  [Name in keyof AnalysisService]: AnalysisService[Name] extends (query: ListQuery) => Promise<ApiResponse<AnalysisRow[] | null>>
    ? Name
    : never
}[keyof AnalysisService]

/** An order or a filter that the user can choose, by the fields that ask the service for it. */
export interface SortChoice {
  label: string
  sets: Record<string, string>
}

export interface RowValue {
  caption: string
  field: string
  /** Of a number, which is grouped, and 0 where there is none. A value without a unit is shown as it came. */
  unit?: string
  isAlert?: boolean
}

export interface RowLook {
  code: RowValue
  /** The fields that say what it is, or whose. */
  names: string[]
  /** The field of who is in charge. */
  person?: string
  /** What the list is about, shown large. */
  main: RowValue
  more: RowValue[]
}

/** One list behind a figure. It opens with its first choice, unless its opener asked for another one. */
export interface RankedList {
  title: string
  asks: ListFunction
  choices: SortChoice[]
  row: RowLook
}

/** The lists of one screen by their `type`; '' where there is only one. */
export type RankedLists = Record<string, RankedList>

const textOf = (value: unknown) => String(value ?? '')

export const valueText = (row: AnalysisRow, { field, unit }: RowValue) =>
  unit === undefined ? textOf(row[field]) || '--' : figureText(row[field] || 0) + unit

/** A `type` counts only together with the question it belongs to. A question that cannot be read opens no list. */
export function findList(lists: RankedLists, { params, type = '' }: ListGiven) {
  const name = '' in lists ? '' : type
  const isAsked = params === undefined ? name === '' : typeof params === 'object'
  return isAsked && Object.prototype.hasOwnProperty.call(lists, name) ? lists[name] : undefined
}

export const firstQuery = ({ choices: [first] }: RankedList, given: ListQuery = {}): ListQuery => ({ ...first.sets, ...given })

/** The choice that a question asks for. */
export const choiceOf = ({ choices }: RankedList, query: ListQuery) =>
  choices.find(({ sets }) => Object.keys(sets).every(field => textOf(query[field]) === sets[field]))
