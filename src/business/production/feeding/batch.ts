import type { FedBatch } from '@/api/production'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { PlacesOf } from '../steps/units'

/** What a service says of a scanned batch. They have two sets of names for it. */
export interface FoundBatch {
  batchNo?: string
  /** How much of it there is. */
  batchCount?: Quantity
  /** The same for a report that uses it up. */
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
  // What only goes back to the service.
  factoryCode?: string
  type?: string
  ingredientsBatch?: string
  orderLine?: string
  itemId?: string
  lineIsImType?: string
  bomBasicQuality?: Quantity
}

/** A scanned batch, whatever its service calls things. `told`: what each feeding says of it. */
export const batchOf = (found: FoundBatch) => ({
  quantity: decimal(found.batchCount).toNumber(),
  auxiliaryQuantity: found.auxiliaryStockQuantity ?? found.auxiliaryQuantity,
  told: {
    coefficient: found.coefficient,
    productBatchNo: found.batchNo,
    productCode: found.itemCode || found.materialNo,
    productName: found.itemName || found.modelName,
    productSpec: found.itemSpec || found.productSpec,
    sourceWarehouse: found.receiptWarehouseName,
    sourceWarehouseCode: found.receiptWarehouse,
    unit: found.unit || found.unitName,
    subUnit: found.subUnit || found.auxiliaryUnitName,
    proBatchNo: found.proBatchNo,
  },
  found,
})
export type ScannedBatch = ReturnType<typeof batchOf>

interface Counted {
  quantity: unknown
  auxiliaryQuantity: unknown
  coefficient?: unknown
  subUnit?: string
}

/** The auxiliary quantity of a part. All of a batch has its own, which may have been counted, and no part has more. */
export function auxiliaryOf({ quantity, auxiliaryQuantity, coefficient, subUnit }: Counted, part: unknown, placesOf: PlacesOf) {
  const whole = decimal(auxiliaryQuantity)
  const each = decimal(coefficient)
  const counted = isNull(auxiliaryQuantity) ? undefined : whole.toNumber()
  if (counted !== undefined && decimal(part).eq(decimal(quantity))) return counted
  const share = each.gt(0) ? decimal(part).times(each) : whole.times(decimal(part)).div(decimal(quantity))
  return Math.min(counted ?? Infinity, reserveDecimal(share, placesOf(subUnit)))
}

/** What is there of a batch besides the parts that are collected already. */
export interface Left {
  left: number
  /** Nothing: its service does not say. */
  auxiliaryLeft: unknown
}

export function leftOf({ quantity, auxiliaryQuantity, told }: ScannedBatch, parts: FedBatch[], placesOf: PlacesOf): Left {
  if (!parts.length) return { left: quantity, auxiliaryLeft: auxiliaryQuantity }
  const whole = auxiliaryOf({ quantity, auxiliaryQuantity, ...told }, quantity, placesOf)
  const without = (all: number, of: (part: FedBatch) => unknown) => Math.max(0, decimal(all).minus(sumOf(parts, of)).toNumber())
  return {
    left: without(quantity, part => part.feedingQuantity),
    auxiliaryLeft: without(whole, part => part.subFeedingQuantity),
  }
}

export const auxiliaryIn = ({ batch, left, auxiliaryLeft }: Left & { batch: ScannedBatch }, part: unknown, placesOf: PlacesOf) =>
  auxiliaryOf({ quantity: left, auxiliaryQuantity: auxiliaryLeft, ...batch.told }, part, placesOf)
