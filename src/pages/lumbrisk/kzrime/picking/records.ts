import type { WrittenHead, WrittenRow } from '@/business/warehouse/documents/written'
import type { StorageLocation } from '@/business/warehouse/service'
import type { Place } from '@/components/places'
import type { WorkshopHead } from '../documents/workplaces'

export type Quantity = number | string | null

/**
 * From where the material is chosen: "quotaPick" from tasks or a list, "billPick" from tasks, up to what they need, "lineEdgePick" from a
 * list, for a warehouse beside the line, "5" by labels.
 */
export type PickType = 'quotaPick' | 'billPick' | 'lineEdgePick' | '5'

/** How a material is counted, and how much of it lies in stock. */
interface Counted {
  /** Decimal places of the quantity, and of that in the auxiliary unit. */
  meteringUnitMeasure?: Quantity
  unitMeasure?: Quantity
  /** Auxiliary units in one unit. */
  coefficient?: Quantity
  unitName?: string
}

/** The warehouse beside a production line that gets the material. */
interface LineSide {
  alWarehouseCode?: string
  alWarehouseName?: string
}

/** What a line has of the work that its material is for. */
interface ForTask {
  /** The task, by its number. */
  taskId?: string | null
  orderCode?: string | null
  orderSaleNo?: string | null
  mrpNo?: string | null
}

export interface RequestLine extends WrittenRow, Place, Counted, LineSide, ForTask {
  itemCode: string
  itemName?: string
  itemDesc?: string
  unit?: string
  /** How much is asked for. */
  applyPickQty?: Quantity
  /** What its task needs, and what of it was issued. */
  demandQty?: Quantity
  commitQty?: Quantity
  subDemandQty?: Quantity
  subCommitQty?: Quantity
  availableQty?: Quantity
  realtimeQty?: Quantity
  /** How much a product takes, and how much gets lost, in percent. */
  baseUsage?: Quantity
  lossRate?: Quantity
  /** For how many products it is enough. */
  pickNumber?: Quantity
  auxiliaryUnit?: string
  auxiliaryUnitName?: string
  auxiliaryUnitQty?: Quantity
  /** The place as the service names it. */
  warehouseDetail?: string
  /** The labels that were scanned for it. */
  labels?: string[]
}

export interface RequestHead extends WorkshopHead, LineSide, WrittenHead {
  pickType: PickType
  pickTypeName?: string
  documentDate: string
}

/** What a workshop asks the warehouse for. */
export interface MaterialRequest extends RequestHead {
  id: string
  stockOutApplyNo?: string
  statusName?: string
  detailList?: RequestLine[] | null
}

/** A material with the place where it lies. */
export interface StockedItem extends Counted, StorageLocation {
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

/** What the label of a package says. */
export interface LabelledItem extends StockedItem {
  labelQuantity?: Quantity
  unit?: string
}

/** A material as the service proposes it for a task. */
export interface TaskItem extends Omit<StockedItem, 'facCode'>, ForTask {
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
  // What follows is unconfirmed.
  /** How many products it still needs material for. */
  pickNumber?: Quantity
  itemCode?: string
  itemName?: string
  itemDesc?: string
  unitName?: string
  status?: string
  imgUrl?: string
}
