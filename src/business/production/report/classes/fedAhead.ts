import { storage } from '@/kit/storage'
import { addNum, decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { isSet, secondOf } from '../../common/formulas'
import type { FoundBatch } from '../../feeding/batch'
import { productLists, type ReportBasis } from '../reportBasis'
import type { ClassLine } from './lines'
import type { SentReport } from './sentReport'

export const keyOf = ({ materialNo, batchNo }: FoundBatch) => `${materialNo}/${batchNo}`

/** How much of a batch a report uses up. */
export interface Used {
  feedingQuantity: number
  auxiliaryQuantity: number
}
export const nothing: Used = { feedingQuantity: 0, auxiliaryQuantity: 0 }

/** A batch without an auxiliary unit is not used up by what was made. */
export const isBeyond = ({ auxiliaryStockQuantity }: FoundBatch, auxiliaryQuantity: number) =>
  decimal(auxiliaryStockQuantity).gt(0) && decimal(auxiliaryQuantity).gt(decimal(auxiliaryStockQuantity))

type Known = Pick<ReportBasis, 'materials' | 'unitsOf' | 'placesOf'>

/** What was made, in the first auxiliary unit of its product. In another one, such as pallets, it would be next to nothing. */
function inFirstUnit(line: ClassLine, { materials, unitsOf }: Known) {
  const { productCode, mainQuantity, secondQuantity, secondQuantityName } = line
  const [, first, ...others] = unitsOf(productCode)
  if (!others.some(({ unitName }) => unitName === secondQuantityName)) return secondQuantity
  const product = productLists.flatMap(list => materials[list] ?? []).find(({ matCode }) => matCode === productCode)
  return secondOf(mainQuantity, isSet(product?.coefficient) ? product!.coefficient : first.coefficient, 6)
}

/** As much of the auxiliary unit of a batch as was reported there, or all of it. */
export function usedOf(batch: FoundBatch, lines: ClassLine[], isAll: boolean, basis: Known): Used {
  const [whole, auxiliary] = [decimal(batch.availableQuantity), decimal(batch.auxiliaryStockQuantity)]
  if (isAll) return { feedingQuantity: whole.toNumber(), auxiliaryQuantity: auxiliary.toNumber() }
  const made = sumOf(lines, line => inFirstUnit(line, basis))
  const auxiliaryQuantity = reserveDecimal(made, 6)
  const share = reserveDecimal(decimal(auxiliaryQuantity).times(whole).div(auxiliary), basis.placesOf(batch.unitName))
  // Rounded, it may be more than there is.
  const feedingQuantity = isBeyond(batch, auxiliaryQuantity) ? share : Math.min(share, whole.toNumber())
  return { feedingQuantity, auxiliaryQuantity }
}

/** A batch that a task was fed for a report, which has not been taken yet. */
export interface FedAhead extends Used {
  batch: FoundBatch
  isAll: boolean
  /** Nobody knows whether the report was taken. */
  lost?: SentReport
}

const storeKey = 'batchesFedAhead'
/** After a week, what a task was fed has gone into other reports. */
const memory = 7 * 24 * 3600_000
function keptNow() {
  const kept = Object.entries(storage.get<Record<string, { fed: FedAhead; at: number }>>(storeKey) ?? {})
  return Object.fromEntries(kept.filter(([, { at }]) => Date.now() - at < memory))
}
/** By task: it is not fed once more, even when the user has left the task meanwhile, or the phone has ended the app. */
export const fedAhead = {
  get: (task: string): FedAhead | undefined => keptNow()[task]?.fed,
  set(task: string, fed?: FedAhead) {
    const { [task]: _, ...others } = keptNow()
    storage.set(storeKey, fed ? { ...others, [task]: { fed, at: Date.now() } } : others)
  },
}

/** What is left of it after a part has gone back. */
export const partOf = (fed: FedAhead, feedingQuantity: number): FedAhead => ({
  ...fed,
  feedingQuantity,
  auxiliaryQuantity: reserveDecimal(decimal(fed.auxiliaryQuantity).times(feedingQuantity).div(fed.feedingQuantity), 6),
})

/** What there is of a scanned batch together with what was taken of it for the report. */
export const withFed = (found: FoundBatch, { feedingQuantity, auxiliaryQuantity }: Used): FoundBatch => ({
  ...found,
  availableQuantity: addNum(found.availableQuantity, feedingQuantity),
  auxiliaryStockQuantity: addNum(found.auxiliaryStockQuantity, auxiliaryQuantity),
})
