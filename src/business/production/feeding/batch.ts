import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { PlacesOf } from '../report/units'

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

/** The auxiliary quantity of a part. All of a batch has its own, which may have been counted. */
export function auxiliaryOf({ quantity, auxiliaryQuantity, coefficient, subUnit }: Counted, part: unknown, placesOf: PlacesOf) {
  const whole = decimal(auxiliaryQuantity)
  const each = decimal(coefficient)
  if (!isNull(auxiliaryQuantity) && decimal(part).eq(decimal(quantity))) return whole.toNumber()
  const share = each.gt(0) ? decimal(part).times(each) : whole.times(decimal(part)).div(decimal(quantity))
  return reserveDecimal(share, placesOf(subUnit))
}

export const auxiliaryIn = ({ quantity, auxiliaryQuantity, told }: ScannedBatch, part: unknown, placesOf: PlacesOf) =>
  auxiliaryOf({ quantity, auxiliaryQuantity, ...told }, part, placesOf)
