import { storage } from '@/kit/storage'
import { addNum, decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { isSet, secondOf } from '../../common/formulas'
import type { ServiceBatch } from '../../feeding/batch'
import { productLists, type ReportBasis } from '../reportBasis'
import type { ClassLine } from './lines'
import type { SentReport } from './sentReport'

export const keyOf = ({ materialNo, batchNo }: ServiceBatch) => `${materialNo}/${batchNo}`

/** Quantity of a batch that a report consumes. */
export interface ConsumedQuantity {
  feedingQuantity: number
  auxiliaryQuantity: number
}
export const noQuantity: ConsumedQuantity = { feedingQuantity: 0, auxiliaryQuantity: 0 }

/** Whether a report consumes more than there is. A batch without an auxiliary quantity can only be consumed as a whole. */
export const exceedsStock = ({ auxiliaryStockQuantity }: ServiceBatch, auxiliaryQuantity: number) =>
  decimal(auxiliaryStockQuantity).gt(0) && decimal(auxiliaryQuantity).gt(decimal(auxiliaryStockQuantity))

type UnitBasis = Pick<ReportBasis, 'materials' | 'unitsOf' | 'placesOf'>

/**
 * Reported quantity of a line in the first auxiliary unit of its product. In another one, such as pallets, the number would be
 * far too small.
 */
function inFirstUnit(line: ClassLine, { materials, unitsOf }: UnitBasis) {
  const { productCode, mainQuantity, secondQuantity, secondQuantityName } = line
  const [, firstUnit, ...otherUnits] = unitsOf(productCode)
  if (!otherUnits.some(({ unitName }) => unitName === secondQuantityName)) return secondQuantity
  const product = productLists.flatMap(list => materials[list] ?? []).find(({ matCode }) => matCode === productCode)
  return secondOf(mainQuantity, isSet(product?.coefficient) ? product!.coefficient : firstUnit.coefficient, 6)
}

/** Quantity of a batch that a report consumes: as many auxiliary units as were reported, or the whole batch. */
export function consumedOf(batch: ServiceBatch, lines: ClassLine[], isAll: boolean, basis: UnitBasis): ConsumedQuantity {
  const [whole, auxiliary] = [decimal(batch.availableQuantity), decimal(batch.auxiliaryStockQuantity)]
  if (isAll) return { feedingQuantity: whole.toNumber(), auxiliaryQuantity: auxiliary.toNumber() }
  const reportedQuantity = sumOf(lines, line => inFirstUnit(line, basis))
  const auxiliaryQuantity = reserveDecimal(reportedQuantity, 6)
  const share = reserveDecimal(decimal(auxiliaryQuantity).times(whole).div(auxiliary), basis.placesOf(batch.unitName))
  // The rounded share may be more than there is.
  const feedingQuantity = exceedsStock(batch, auxiliaryQuantity) ? share : Math.min(share, whole.toNumber())
  return { feedingQuantity, auxiliaryQuantity }
}

/**
 * Batch that was fed for a report which the service has not accepted yet. It is stored on the device, so its field names must not
 * change.
 */
export interface FedAhead extends ConsumedQuantity {
  batch: ServiceBatch
  isAll: boolean
  /** Set if the answer to the report was lost, so that its outcome is unknown. */
  lost?: SentReport
}

const storeKey = 'batchesFedAhead'
/** After a week, other reports have consumed the batch. */
const maxAge = 7 * 24 * 3600_000
function storedEntries() {
  const entries = Object.entries(storage.get<Record<string, { fed: FedAhead; at: number }>>(storeKey) ?? {})
  return Object.fromEntries(entries.filter(([, { at }]) => Date.now() - at < maxAge))
}
/**
 * Stores the batch that was fed ahead for each task, so that it is not fed again after the user has left the task or the app was
 * closed.
 */
export const fedAhead = {
  get: (task: string): FedAhead | undefined => storedEntries()[task]?.fed,
  set(task: string, fed?: FedAhead) {
    const { [task]: _, ...otherTasks } = storedEntries()
    storage.set(storeKey, fed ? { ...otherTasks, [task]: { fed, at: Date.now() } } : otherTasks)
  },
}

/** The rest after a part of the batch was returned. */
export const partOf = (fed: FedAhead, feedingQuantity: number): FedAhead => ({
  ...fed,
  feedingQuantity,
  auxiliaryQuantity: reserveDecimal(decimal(fed.auxiliaryQuantity).times(feedingQuantity).div(fed.feedingQuantity), 6),
})

/** Adds the quantity that was already fed for the report to the stock of a scanned batch. */
export const withFed = (scannedBatch: ServiceBatch, { feedingQuantity, auxiliaryQuantity }: ConsumedQuantity): ServiceBatch => ({
  ...scannedBatch,
  availableQuantity: addNum(scannedBatch.availableQuantity, feedingQuantity),
  auxiliaryStockQuantity: addNum(scannedBatch.auxiliaryStockQuantity, auxiliaryQuantity),
})
