import type { WrittenRow } from '@/business/warehouse/documents/written'
import type { Place } from '@/components/places'

type Quantity = number | string | null

/** Material that a workshop was issued, with what may still go back of it. */
export interface ReturnableMaterial extends Partial<Place> {
  /** The document that it was issued with, and its line there. */
  stockOutNo: string
  stockOutId: string
  stockOutDetailId: string
  materialNo: string
  modelName?: string
  unitName?: string
  /** Decimal places of the quantities. */ // unconfirmed
  unitMeasure?: Quantity
  ableReturnQuantity?: Quantity
  auxiliaryAbleReturnQuantity?: Quantity
  /** What was applied for, and what of it the warehouse has taken in. */
  totalApplyQuantity?: Quantity
  totalStockInQuantity?: Quantity
  orderCode?: string
  taskId?: string
}

export interface ReturnableDocument {
  stockOutNo: string
  materials?: ReturnableMaterial[] | null
}

/** What goes back of one material, and where. All that came with the material is sent back with it. */
export interface ReturnLine extends WrittenRow, Place {
  sourceBillNo?: string
  sourceBillId?: string
  /** The line of the issue: it is returned by one line only. */
  sourceDetailId: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  /** Decimal places of the quantities. */ // unconfirmed
  unitMeasure?: Quantity
  ableApplyQuantity?: Quantity
  auxiliaryAbleApplyQuantity?: Quantity
  applyQuantity?: Quantity
  /** What has come in. */
  stockInQuantity?: Quantity
  orderCode?: string
  taskId?: string
}

/** Material that a workshop gives back to the warehouse. */
export interface ProductionReturn {
  id: string
  stockInNo?: string
  status?: string
  factoryCode?: string
  factoryName?: string
  /** The workshop. */
  supplyCode?: string
  supplyName?: string
  billDate?: string
  remark?: string | null
  materialProperties?: string
  stockInDetailExpVOList?: ReturnLine[] | null
}
