import type { ApiResponse } from '@/api/request'
import { figureText } from '@/components/charts/figure'
import type { ListPageQuery } from '../links'
import type { AnalysisRow, AnalysisService, ListQuery } from '../service'

/** Names of the service functions that return a list. */
type ListFunction = {
  [Name in keyof AnalysisService]: AnalysisService[Name] extends (query: ListQuery) => Promise<ApiResponse<AnalysisRow[] | null>>
    ? Name
    : never
}[keyof AnalysisService]

/** Sort order or filter that the user can select. `sets`: query fields that request it. */
export interface SortChoice {
  label: string
  sets: Record<string, string>
}

export interface RowValue {
  caption: string
  field: string
  /**
   * With a unit, even an empty one, the value is formatted as a number, and is 0 if missing. Without a unit it is shown as
   * received.
   */
  unit?: string
  isAlert?: boolean
}

export interface RowLook {
  code: RowValue
  /** Fields with names that describe the row, such as the product or the customer. */
  names: string[]
  /** Field with the name of the person in charge. */
  person?: string
  /** Main figure of the list, shown large. */
  main: RowValue
  more: RowValue[]
}

/** List behind a figure. It opens with its first choice, unless the opener requests another one. */
export interface RankedList {
  title: string
  endpoint: ListFunction
  choices: SortChoice[]
  row: RowLook
}

/** Lists of one page by their `type`, or by '' if there is only one. */
export type RankedLists = Record<string, RankedList>

const textOf = (value: unknown) => String(value ?? '')

export const valueText = (row: AnalysisRow, { field, unit }: RowValue) =>
  unit === undefined ? textOf(row[field]) || '--' : figureText(row[field] || 0) + unit

/** List that the page shows. Undefined if the query selects none: a page with several lists needs both `params` and `type`. */
export function findList(lists: RankedLists, { params, type = '' }: ListPageQuery) {
  const name = '' in lists ? '' : type
  const hasQuery = params === undefined ? name === '' : typeof params === 'object'
  return hasQuery && Object.prototype.hasOwnProperty.call(lists, name) ? lists[name] : undefined
}

export const firstQuery = ({ choices: [first] }: RankedList, openerQuery: ListQuery = {}): ListQuery => ({
  ...first.sets,
  ...openerQuery,
})

/** Choice that corresponds to a query. */
export const choiceOf = ({ choices }: RankedList, query: ListQuery) =>
  choices.find(({ sets }) => Object.keys(sets).every(field => textOf(query[field]) === sets[field]))
