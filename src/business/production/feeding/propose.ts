import type { FedBatch, FeedingLine } from '@/api/production'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import type { PlacesOf } from '../report/units'
import type { ScannedBatch } from './batch'

/** What a scanned batch is held against. */
export interface Feedable {
  /** The materials that the task needs, with the batches that are to be fed. Nothing: it only records what it gets. */
  lines?: FeedingLine[]
  /** The batches that are collected, but not fed yet. */
  waiting: FedBatch[]
  /** Nothing goes in beyond the plan. */
  isFixed: boolean
  placesOf: PlacesOf
}

/** A batch that is to be fed. */
export interface Feeding {
  batch?: ScannedBatch
  line?: FeedingLine
  isPlanned: boolean
  isFixed: boolean
  /** How much of it is there. */
  left: number
  /** How much the task still needs. One that only records takes all there is. */
  rest: number
}

const without = (whole: unknown, waiting: FedBatch[]) =>
  decimal(whole).minus(decimal(sumOf(waiting, ({ feedingQuantity }) => feedingQuantity)))

/** Of several materials that a code may mean, it is the one that comes first in the task. */
export function feedingOf(found: ScannedBatch[], { lines, waiting, isFixed, placesOf }: Feedable): Feeding {
  const of = ({ productCode }: FeedingLine) => found.find(({ told }) => told.productCode === productCode)
  const line = lines?.find(of)
  const batch = line ? of(line) : found[0]
  const sameBatch = waiting.filter(
    ({ productBatchNo, productCode }) => productBatchNo === batch?.told.productBatchNo && productCode === batch?.told.productCode,
  )
  const left = Math.max(0, without(batch?.quantity, sameBatch).toNumber())
  const needed = without(
    decimal(line?.needQuantity).minus(decimal(line?.feedingQuantity)),
    waiting.filter(({ productCode }) => productCode === line?.productCode),
  )
  const rest = line ? Math.max(0, reserveDecimal(needed, placesOf(batch?.told.unit))) : left
  return { batch, line, isPlanned: !!lines, isFixed, left, rest }
}

/** What the user is asked to agree to. `isCut`: the task needs less than there is. */
export interface Proposal {
  batch: ScannedBatch
  quantity: number
  isCut: boolean
}

/** A text says why the batch is refused. */
export function proposeFeeding(found: ScannedBatch[], to: Feedable, rules: Rule<Feeding>[]): Proposal | string {
  const feeding = feedingOf(found, to)
  const { batch, left, rest } = feeding
  const refusal = firstFailure(rules, feeding)
  if (refusal || !batch) return refusal ?? ''
  return { batch, quantity: Math.min(left, rest), isCut: rest < left }
}

/** What the user has entered of it. */
export interface Entered extends Feeding {
  quantity: unknown
  auxiliaryQuantity: unknown
  /** It is fed later, together with others. */
  isCollected: boolean
}

export const isBeyondPlan: Rule<Entered> = [
  ({ isFixed, rest, quantity }) => isFixed && decimal(quantity).gt(rest),
  '投入数量已超出计划用量，不允许投料！',
]

export const isIncomplete = (lines: FeedingLine[]) =>
  lines.some(({ feedingQuantity, needQuantity }) => decimal(feedingQuantity).lt(decimal(needQuantity)))
