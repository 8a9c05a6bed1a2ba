import type { FedBatch, FeedingLine } from '@/api/production'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { enoughFor } from '../common/formulas'
import type { PlacesOf } from '../steps/units'
import { leftOf, type Left, type ScannedBatch } from './batch'

/** What a scanned batch is held against. */
export interface Feedable {
  /** The materials that the task needs. Nothing: it only records what it gets. */
  lines?: FeedingLine[]
  /** The batches that are collected, but not fed yet. */
  waiting: FedBatch[]
  /** Nothing goes in beyond the plan. */
  isFixed: boolean
  placesOf: PlacesOf
}

/** A batch that is to be fed. */
export interface Feeding extends Left {
  batch?: ScannedBatch
  /** The material of the plan that it is. Nothing: it is none, or there is no plan. */
  line?: FeedingLine
  isPlanned: boolean
  isFixed: boolean
  /** How much the task still needs. One that only records takes all there is. */
  rest: number
  /** How many decimal places its quantity may have, and its auxiliary one. */
  places: [main: number, auxiliary: number]
}

const collected = (batches: FedBatch[]) => decimal(sumOf(batches, ({ feedingQuantity }) => feedingQuantity))
/** Plans are reckoned to two places, or to those of a finer unit. Of the last carton that is needed, a whole one goes in. */
function restOf({ needQuantity, feedingQuantity }: FeedingLine, own: FedBatch[], places: number) {
  const rest = decimal(needQuantity).minus(decimal(feedingQuantity)).minus(collected(own))
  return Math.max(0, enoughFor(reserveDecimal(rest, Math.max(2, places)), places))
}

/** Whether more of a material is collected than it still needs, in whatever its unit can say of that. */
export const isOverfed = (line: FeedingLine, own: FedBatch[], placesOf: PlacesOf) =>
  collected(own).gt(restOf(line, [], placesOf(own[0]?.unit)))

/** A material may stand on several lines. What is collected of it goes to the first one that still needs something. */
export function collectedBy({ lines = [], waiting, placesOf }: Feedable) {
  const shares = new Map(lines.map(line => [line, [] as FedBatch[]]))
  for (const batch of waiting) {
    const own = lines.filter(({ productCode }) => productCode === batch.productCode)
    const line = own.find(each => restOf(each, shares.get(each)!, placesOf(batch.unit))) ?? own[0]
    shares.get(line)?.push(batch)
  }
  return shares
}

/** Of several materials that a code may mean, it is the one that comes first in the task. */
export function feedingOf(found: ScannedBatch[], to: Feedable): Feeding {
  const { lines, waiting, isFixed, placesOf } = to
  const of = ({ productCode }: FeedingLine) => found.find(({ told }) => told.productCode === productCode)
  const first = lines?.find(of)
  const batch = first ? of(first) : found[0]
  const places: Feeding['places'] = [placesOf(batch?.told.unit), placesOf(batch?.told.subUnit)]
  const shares = collectedBy(to)
  const needs = (line: FeedingLine) => restOf(line, shares.get(line)!, places[0])
  const line = first && (lines!.find(each => each.productCode === first.productCode && needs(each)) ?? first)
  const sameBatch = waiting.filter(
    ({ productBatchNo, productCode }) => productBatchNo === batch?.told.productBatchNo && productCode === batch?.told.productCode,
  )
  const there = batch ? leftOf(batch, sameBatch, placesOf) : { left: 0, auxiliaryLeft: 0 }
  return { batch, line, isPlanned: !!lines, isFixed, ...there, rest: line ? needs(line) : there.left, places }
}

/** What the user is asked to agree to. `isCut`: the task needs less than there is. */
export interface Proposal extends Left {
  batch: ScannedBatch
  quantity: number
  isCut: boolean
}

/** A text says why the batch is refused. */
export function proposeFeeding(found: ScannedBatch[], to: Feedable, rules: Rule<Feeding>[]): Proposal | string {
  const feeding = feedingOf(found, to)
  const { batch, left, auxiliaryLeft, rest } = feeding
  const refusal = firstFailure(rules, feeding)
  if (refusal || !batch) return refusal ?? ''
  return { batch, quantity: Math.min(left, rest), left, auxiliaryLeft, isCut: rest < left }
}

/** What the user has entered of it. */
export interface Entered extends Feeding {
  quantity: unknown
  auxiliaryQuantity: unknown
  /** It is fed later, together with others. */
  isCollected: boolean
}

export const isIncomplete = (lines: FeedingLine[]) =>
  lines.some(({ feedingQuantity, needQuantity }) => decimal(feedingQuantity).lt(decimal(needQuantity)))
