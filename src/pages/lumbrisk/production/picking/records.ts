import type { DraftHead, DraftRow } from '@/business/warehouse/documents/documentForm'
import type { StorageLocation } from '@/business/warehouse/service'
import type { Place } from '@/components/places'
import type { WorkshopHead } from '../documents/workplaces'

export type Quantity = number | string | null

/**
 * How the material is selected: "quotaPick" by tasks or from a list, "billPick" by tasks and limited to their need,
 * "lineEdgePick" from a list for a line-side warehouse, "5" by labels.
 */
export type PickType = 'quotaPick' | 'billPick' | 'lineEdgePick' | '5'

/** Units of a material. */
interface MaterialUnits {
  /** Decimal places of the main and of the auxiliary quantity. */
  meteringUnitMeasure?: Quantity
  unitMeasure?: Quantity
  /** Number of auxiliary units in one main unit. */
  coefficient?: Quantity
  unitName?: string
}

/** Line-side warehouse that receives the material. */
interface LineSide {
  alWarehouseCode?: string
  alWarehouseName?: string
}

/** Task and orders that the material is for. */
interface TaskReference {
  /** Number of the task. */
  taskId?: string | null
  orderCode?: string | null
  orderSaleNo?: string | null
  mrpNo?: string | null
}

export interface RequestLine extends DraftRow, Place, MaterialUnits, LineSide, TaskReference {
  itemCode: string
  itemName?: string
  itemDesc?: string
  unit?: string
  /** Requested quantity. */
  applyPickQty?: Quantity
  /** Quantity that the task needs, and the part that was already issued. */
  demandQty?: Quantity
  commitQty?: Quantity
  subDemandQty?: Quantity
  subCommitQty?: Quantity
  availableQty?: Quantity
  realtimeQty?: Quantity
  /** Material per product, and its loss rate in percent. */
  baseUsage?: Quantity
  lossRate?: Quantity
  /** Number of products that the requested quantity suffices for. */
  pickNumber?: Quantity
  auxiliaryUnit?: string
  auxiliaryUnitName?: string
  auxiliaryUnitQty?: Quantity
  /** Storage place as text. */
  warehouseDetail?: string
  /** Codes of the labels that were scanned for the line. */
  labels?: string[]
}

export interface RequestHead extends WorkshopHead, LineSide, DraftHead {
  pickType: PickType
  pickTypeName?: string
  documentDate: string
}

/** Request of a workshop for material from the warehouse. */
export interface MaterialRequest extends RequestHead {
  id: string
  stockOutApplyNo?: string
  statusName?: string
  detailList?: RequestLine[] | null
}

/** Material with its storage place. */
export interface StockedItem extends MaterialUnits, StorageLocation {
  id?: string
  itemCode: string
  itemName?: string
  itemDesc?: string
  itemSpec?: string
  unitCode?: string
  availableStockQty?: Quantity
  realtimeStockQty?: Quantity
  auxiliaryCode?: string
  auxiliaryName?: string
}

/** Content of a package label. */
export interface LabelledItem extends StockedItem {
  labelQuantity?: Quantity
  unit?: string
}

/** Material that the service proposes for a task. */
export interface TaskItem extends Omit<StockedItem, 'facCode'>, TaskReference {
  factoryCode?: string
  unitUsage?: Quantity
  pickNum?: Quantity
  applyPickQty?: Quantity
  demandQty?: Quantity
  commitQty?: Quantity
  lossRate?: Quantity
}

/** A production task that still needs material. */
export interface TaskToPick {
  productionOrderCode: string
  orderCode: string
  productCode: string
  productLineCode?: string
  processCode?: string
  salesOrder?: string
  mrpOrder?: string
  // unconfirmed: the fields below
  /** Number of products that still need material. */
  pickNumber?: Quantity
  itemCode?: string
  itemName?: string
  itemDesc?: string
  unitName?: string
  status?: string
  imgUrl?: string
}
