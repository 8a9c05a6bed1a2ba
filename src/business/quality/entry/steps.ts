import { isAlike } from '@/kit/mergeForm'
import { hasValue } from '@/utils/judgeValue'
import { isBad, isByEye } from '../items/samples'
import type { CheckItem, Sample } from '../records'

/** Row for one value or verdict, with the item that it is judged by. */
export interface EntryRow {
  item: CheckItem
  sample: Sample
}

/** One step of an inspection: an item with its samples, or a sample with its items. */
export interface EntryStep {
  id: string
  name: string
  /** Item by which all rows are judged. Undefined if the step is a sample. */
  item?: CheckItem
  rows: EntryRow[]
  /** Result according to the service: "1" OK, "2" NG. */
  result?: string
  /** Whether the service has all results of the step. */
  isDone: boolean
}

const keyOf = ({ sample: { id } }: EntryRow, at: number) => String(id ?? at)
const enteredValues = ({ sample: { checkoutValue, checkoutResult, qualityDefectId } }: EntryRow) => ({
  checkoutValue,
  checkoutResult,
  qualityDefectId,
})
/** Entered values by sample, to detect changes. */
export const contentOf = ({ rows }: Pick<EntryStep, 'rows'>) =>
  Object.fromEntries(rows.map((row, at) => [keyOf(row, at), enteredValues(row)]))
export type Content = ReturnType<typeof contentOf>

/**
 * Returns a compare function that keeps reloaded entries in the order shown, since services may list the last changed entry last.
 * Entries without ids stay in the order of the service.
 */
export function inShownOrder<Entry>(shownEntries: Entry[], idOf: (entry: Entry) => unknown) {
  const places = new Map(shownEntries.map((entry, at) => [String(idOf(entry)), at]))
  const placeOf = (entry: Entry) => places.get(String(idOf(entry))) ?? shownEntries.length
  return (a: Entry, b: Entry) => placeOf(a) - placeOf(b)
}

/**
 * Merges user input into reloaded rows. A sample that was changed since `storedContent` keeps the input as a whole: a value typed
 * here must not be combined with the verdict of a colleague.
 */
export function mergeInput(rows: EntryRow[], shownRows: EntryRow[], storedContent: Content = {}) {
  const isTyped = (row: EntryRow, at: number) => !isAlike(enteredValues(row), storedContent[keyOf(row, at)])
  const typedSamples = new Map(shownRows.flatMap((row, at) => (isTyped(row, at) ? [[keyOf(row, at), row.sample] as const] : [])))
  rows.forEach((row, at) => (row.sample = typedSamples.get(keyOf(row, at)) ?? row.sample))
}

const isJudged = ({ sample }: EntryRow) => ['1', '2'].includes(String(sample.checkoutResult))

export const countsOf = ({ rows }: Pick<EntryStep, 'rows'>) => ({
  judged: rows.filter(isJudged).length,
  bad: rows.filter(({ sample }) => isBad(sample)).length,
})

/** Fault that keeps a step from being saved, and its row. */
export type EntryFault = { fault: string; row: EntryRow } | undefined

/** First row without an entry. */
export function missingEntry({ rows }: EntryStep): EntryFault {
  const row = rows.find(each => (isByEye(each.item) ? !isJudged(each) : !hasValue(each.sample.checkoutValue)))
  return row && { row, fault: isByEye(row.item) ? '有未填项，请选择检验结果' : '有未填项，请输入量测值' }
}
