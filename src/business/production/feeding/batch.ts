import type { FedBatch } from '@/api/production'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { PlacesOf } from '../steps/units'

/** Scanned batch as a service returns it, with one of two sets of field names. */
export interface ServiceBatch {
  batchNo?: string
  /** Available quantity. */
  batchCount?: Quantity
  /** Available quantity, if the batch was scanned for a report that consumes it. */
  availableQuantity?: Quantity
  itemCode?: string
  itemName?: string
  itemSpec?: string
  unit?: string
  subUnit?: string
  auxiliaryQuantity?: Quantity
  materialNo?: string
  modelName?: string
  productSpec?: string
  unitName?: string
  auxiliaryUnitName?: string
  auxiliaryStockQuantity?: Quantity
  receiptWarehouse?: string
  receiptWarehouseName?: string
  coefficient?: Quantity
  proBatchNo?: string
  // Fields that are only passed back to the service.
  factoryCode?: string
  type?: string
  ingredientsBatch?: string
  orderLine?: string
  itemId?: string
  lineIsImType?: string
  bomBasicQuality?: Quantity
}

/** Scanned batch with uniform field names. `requestFields`: fields that each feeding request contains. */
export const batchOf = (source: ServiceBatch) => ({
  quantity: decimal(source.batchCount).toNumber(),
  auxiliaryQuantity: source.auxiliaryStockQuantity ?? source.auxiliaryQuantity,
  requestFields: {
    coefficient: source.coefficient,
    productBatchNo: source.batchNo,
    productCode: source.itemCode || source.materialNo,
    productName: source.itemName || source.modelName,
    productSpec: source.itemSpec || source.productSpec,
    sourceWarehouse: source.receiptWarehouseName,
    sourceWarehouseCode: source.receiptWarehouse,
    unit: source.unit || source.unitName,
    subUnit: source.subUnit || source.auxiliaryUnitName,
    proBatchNo: source.proBatchNo,
  },
  source,
})
export type ScannedBatch = ReturnType<typeof batchOf>

interface CountedBatch {
  quantity: unknown
  auxiliaryQuantity: unknown
  coefficient?: unknown
  subUnit?: string
}

/**
 * Auxiliary quantity of a part of a batch. The whole batch has its own one, which may have been counted, and a part never has
 * more.
 */
export function auxiliaryOf(
  { quantity, auxiliaryQuantity, coefficient, subUnit }: CountedBatch,
  part: unknown,
  placesOf: PlacesOf,
) {
  const whole = decimal(auxiliaryQuantity)
  const each = decimal(coefficient)
  const countedQuantity = isNull(auxiliaryQuantity) ? undefined : whole.toNumber()
  if (countedQuantity !== undefined && decimal(part).eq(decimal(quantity))) return countedQuantity
  const share = each.gt(0) ? decimal(part).times(each) : whole.times(decimal(part)).div(decimal(quantity))
  return Math.min(countedQuantity ?? Infinity, reserveDecimal(share, placesOf(subUnit)))
}

/** Quantity left of a batch, without the parts that are already collected. */
export interface Remaining {
  remaining: number
  /** Undefined if the service does not return it. */
  auxiliaryRemaining: unknown
}

export function remainingOf(
  { quantity, auxiliaryQuantity, requestFields }: ScannedBatch,
  parts: FedBatch[],
  placesOf: PlacesOf,
): Remaining {
  if (!parts.length) return { remaining: quantity, auxiliaryRemaining: auxiliaryQuantity }
  const whole = auxiliaryOf({ quantity, auxiliaryQuantity, ...requestFields }, quantity, placesOf)
  const withoutParts = (all: number, of: (part: FedBatch) => unknown) =>
    Math.max(0, decimal(all).minus(sumOf(parts, of)).toNumber())
  return {
    remaining: withoutParts(quantity, part => part.feedingQuantity),
    auxiliaryRemaining: withoutParts(whole, part => part.subFeedingQuantity),
  }
}

export const auxiliaryIn = (
  { batch, remaining, auxiliaryRemaining }: Remaining & { batch: ScannedBatch },
  part: unknown,
  placesOf: PlacesOf,
) => auxiliaryOf({ quantity: remaining, auxiliaryQuantity: auxiliaryRemaining, ...batch.requestFields }, part, placesOf)
