import type { DraftRow } from '@/business/warehouse/documents/documentForm'
import type { Place } from '@/components/places'

type Quantity = number | string | null

/** Material that was issued to a workshop, with the quantity that can still be returned. */
export interface ReturnableMaterial extends Partial<Place> {
  /** Stock-out document and line with which the material was issued. */
  stockOutNo: string
  stockOutId: string
  stockOutDetailId: string
  materialNo: string
  modelName?: string
  unitName?: string
  /** Decimal places of the quantities. */ // unconfirmed: the field name
  unitMeasure?: Quantity
  ableReturnQuantity?: Quantity
  auxiliaryAbleReturnQuantity?: Quantity
  /** Quantity requested for return, and the part that the warehouse has received. */
  totalApplyQuantity?: Quantity
  totalStockInQuantity?: Quantity
  orderCode?: string
  taskId?: string
}

export interface ReturnableDocument {
  stockOutNo: string
  materials?: ReturnableMaterial[] | null
}

/** Line of a return. All fields of the issued material are sent along with it. */
export interface ReturnLine extends DraftRow, Place {
  sourceBillNo?: string
  sourceBillId?: string
  /** Stock-out line that is returned. It can only occur once in a return. */
  sourceDetailId: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  /** Decimal places of the quantities. */ // unconfirmed: the field name
  unitMeasure?: Quantity
  ableApplyQuantity?: Quantity
  auxiliaryAbleApplyQuantity?: Quantity
  applyQuantity?: Quantity
  /** Quantity that the warehouse has received. */
  stockInQuantity?: Quantity
  orderCode?: string
  taskId?: string
}

/** Return of material from a workshop to the warehouse. */
export interface ProductionReturn {
  id: string
  stockInNo?: string
  status?: string
  factoryCode?: string
  factoryName?: string
  /** Code and name of the workshop. */
  supplyCode?: string
  supplyName?: string
  billDate?: string
  remark?: string | null
  materialProperties?: string
  stockInDetailExpVOList?: ReturnLine[] | null
}
