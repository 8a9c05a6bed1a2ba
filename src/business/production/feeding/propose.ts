import type { FedBatch, FeedingLine } from '@/api/production'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { roundUpToUnit } from '../common/formulas'
import type { PlacesOf } from '../steps/units'
import { remainingOf, type Remaining, type ScannedBatch } from './batch'

/** Plan and collected batches of a task, which decide how much of a scanned batch can be fed. */
export interface FeedingPlan {
  /** Planned materials. Undefined if the task only records what is fed. */
  lines?: FeedingLine[]
  /** Batches that are collected, but not fed yet. */
  collectedBatches: FedBatch[]
  /** Whether no more can be fed than planned. */
  isFixed: boolean
  placesOf: PlacesOf
}

/** A scanned batch, compared with the plan of the task. */
export interface Feeding extends Remaining {
  batch?: ScannedBatch
  /** Planned material of the batch. Undefined if the batch is not planned, or there is no plan. */
  line?: FeedingLine
  isPlanned: boolean
  isFixed: boolean
  /** Quantity that the task still needs. Without a planned material, all that is left of the batch. */
  needed: number
  /** Decimal places of the main and of the auxiliary unit. */
  places: [main: number, auxiliary: number]
}

const totalOf = (batches: FedBatch[]) => decimal(sumOf(batches, ({ feedingQuantity }) => feedingQuantity))
/**
 * Quantity that a line still needs besides its collected `lineBatches`. Plans count to two decimals, or to more if the unit has
 * them. The result is rounded up, so the last carton is always a whole one.
 */
function openQuantityOf({ needQuantity, feedingQuantity }: FeedingLine, lineBatches: FedBatch[], places: number) {
  const rest = decimal(needQuantity).minus(decimal(feedingQuantity)).minus(totalOf(lineBatches))
  return Math.max(0, roundUpToUnit(reserveDecimal(rest, Math.max(2, places)), places))
}

/** Whether more of a material is collected than a line still needs, with the decimals of its unit. */
export const isOverfed = (line: FeedingLine, lineBatches: FedBatch[], placesOf: PlacesOf) =>
  totalOf(lineBatches).gt(openQuantityOf(line, [], placesOf(lineBatches[0]?.unit)))

/**
 * Collected batches of each line. If several lines have the same material, a batch goes to the first one that still needs
 * something.
 */
export function batchesByLine({ lines = [], collectedBatches, placesOf }: FeedingPlan) {
  const shares = new Map(lines.map(line => [line, [] as FedBatch[]]))
  for (const batch of collectedBatches) {
    const sameMaterial = lines.filter(({ productCode }) => productCode === batch.productCode)
    const line = sameMaterial.find(each => openQuantityOf(each, shares.get(each)!, placesOf(batch.unit))) ?? sameMaterial[0]
    shares.get(line)?.push(batch)
  }
  return shares
}

/** Compares a scanned code with the plan. If the code stands for several materials, the first one of the plan counts. */
export function feedingOf(batches: ScannedBatch[], plan: FeedingPlan): Feeding {
  const { lines, collectedBatches, isFixed, placesOf } = plan
  const batchFor = ({ productCode }: FeedingLine) =>
    batches.find(({ requestFields }) => requestFields.productCode === productCode)
  const firstLine = lines?.find(batchFor)
  const batch = firstLine ? batchFor(firstLine) : batches[0]
  const places: Feeding['places'] = [placesOf(batch?.requestFields.unit), placesOf(batch?.requestFields.subUnit)]
  const shares = batchesByLine(plan)
  const neededOf = (line: FeedingLine) => openQuantityOf(line, shares.get(line)!, places[0])
  const line = firstLine && (lines!.find(each => each.productCode === firstLine.productCode && neededOf(each)) ?? firstLine)
  const sameBatch = collectedBatches.filter(
    ({ productBatchNo, productCode }) =>
      productBatchNo === batch?.requestFields.productBatchNo && productCode === batch?.requestFields.productCode,
  )
  const available = batch ? remainingOf(batch, sameBatch, placesOf) : { remaining: 0, auxiliaryRemaining: 0 }
  return { batch, line, isPlanned: !!lines, isFixed, ...available, needed: line ? neededOf(line) : available.remaining, places }
}

/** Quantity proposed to the user. `isCut`: it is less than the rest of the batch, because the task needs less. */
export interface Proposal extends Remaining {
  batch: ScannedBatch
  quantity: number
  isCut: boolean
}

/** Returns a message if the batch cannot be fed. */
export function proposeFeeding(batches: ScannedBatch[], plan: FeedingPlan, rules: Rule<Feeding>[]): Proposal | string {
  const feeding = feedingOf(batches, plan)
  const { batch, remaining, auxiliaryRemaining, needed } = feeding
  const refusal = firstFailure(rules, feeding)
  if (refusal || !batch) return refusal ?? ''
  return { batch, quantity: Math.min(remaining, needed), remaining, auxiliaryRemaining, isCut: needed < remaining }
}

/** Feeding with the entered quantities. */
export interface EnteredFeeding extends Feeding {
  quantity: unknown
  auxiliaryQuantity: unknown
  /** Whether the batch is collected, to be fed later together with others. */
  isCollected: boolean
}

export const isIncomplete = (lines: FeedingLine[]) =>
  lines.some(({ feedingQuantity, needQuantity }) => decimal(feedingQuantity).lt(decimal(needQuantity)))
