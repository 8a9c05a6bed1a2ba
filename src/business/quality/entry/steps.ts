import { isAlike } from '@/kit/typed'
import { isGiven } from '@/utils/judgeValue'
import { isBad, isByEye } from '../items/samples'
import type { CheckItem, Sample } from '../records'

/** Where one value or verdict is entered, and what it is judged by. */
export interface EntryRow {
  item: CheckItem
  sample: Sample
}

/** What an inspector works through one after the other: an item with its samples, or a sample with its items. */
export interface EntryStep {
  id: string
  name: string
  /** Only of an item: what all its rows are judged by. */
  item?: CheckItem
  rows: EntryRow[]
  /** What the service makes of it: "1" OK, "2" NG. */
  result?: string
  /** The service has all of it. */
  isDone: boolean
}

const keyOf = ({ sample: { id } }: EntryRow, at: number) => String(id ?? at)
const enteredIn = ({ sample: { checkoutValue, checkoutResult, qualityDefectId } }: EntryRow) => ({
  checkoutValue,
  checkoutResult,
  qualityDefectId,
})
/** What was entered for each sample, to tell whether it has changed. */
export const contentOf = ({ rows }: Pick<EntryStep, 'rows'>) =>
  Object.fromEntries(rows.map((row, at) => [keyOf(row, at), enteredIn(row)]))
export type Content = ReturnType<typeof contentOf>

/** Sorts what comes anew as it is shown: a service may list last what was changed last. What has no ids stays as it comes. */
export function asShown<Entry>(shown: Entry[], idOf: (entry: Entry) => unknown) {
  const places = new Map(shown.map((entry, at) => [String(idOf(entry)), at]))
  const placeOf = (entry: Entry) => places.get(String(idOf(entry))) ?? shown.length
  return (one: Entry, other: Entry) => placeOf(one) - placeOf(other)
}

/**
 * Rows that come anew take over what was typed since it was as `known`, each for its own sample. A sample counts as one: a value of
 * the inspector does not go with the verdict of a colleague.
 */
export function keepTyped(rows: EntryRow[], shown: EntryRow[], known: Content = {}) {
  const isTyped = (row: EntryRow, at: number) => !isAlike(enteredIn(row), known[keyOf(row, at)])
  const typed = new Map(shown.flatMap((row, at) => (isTyped(row, at) ? [[keyOf(row, at), row.sample] as const] : [])))
  rows.forEach((row, at) => (row.sample = typed.get(keyOf(row, at)) ?? row.sample))
}

const isJudged = ({ sample }: EntryRow) => ['1', '2'].includes(String(sample.checkoutResult))

export const countsOf = ({ rows }: Pick<EntryStep, 'rows'>) => ({
  judged: rows.filter(isJudged).length,
  bad: rows.filter(({ sample }) => isBad(sample)).length,
})

/** What has to be mended before a step is saved, and in which row. */
export type EntryFault = { fault: string; row: EntryRow } | undefined

/** The first row in which nothing was entered yet. */
export function missingEntry({ rows }: EntryStep): EntryFault {
  const row = rows.find(each => (isByEye(each.item) ? !isJudged(each) : !isGiven(each.sample.checkoutValue)))
  return row && { row, fault: isByEye(row.item) ? '有未填项，请选择检验结果' : '有未填项，请输入量测值' }
}
