import type { BatchProperty } from '@/components/batches/properties'
import type { Quantity } from '../../records'
import type { CountedRow } from '../quantities/countingRules'

/** Reported quantity of a product in one quality class. */
export interface ReportRecord extends CountedRow {
  id: string
  /** Quality class. */
  itemType?: string | null
  matName?: string
  matCode?: string
  matSpec?: string
  /** Names of both units. */
  mainQuantityName?: string
  secondQuantityName?: string
  meteringUnitMeasure?: Quantity
  pushWarehouse?: string
  pushWarehouseCode?: string
  /** Numbers and names of the reporters, joined by ",". */
  repWorkAccount?: string | null
  repWorkName?: string | null
  reportTime?: string
  shiftName?: string
  repGroupCode?: string
  repGroupName?: string
  deviceCode?: string
  deviceName?: string
  remark?: string
  workShopCode?: string
  orderCode?: string
  processCode?: string
  productionOrderCode?: string
  batchNo?: string
  createTime?: string
  /** Fields of the list, which are never sent back. */
  children?: unknown
  batchPropertyList?: BatchProperty[] | null
}

/** A report with its records. */
export interface ReportBatch {
  batchNo?: string
  productionOrderCode?: string
  createTime?: string
  deviceName?: string
  repWorkName?: string | null
  repGroupName?: string
  details?: ReportRecord[] | null
}

/** What the user may do with a record: correct and delete it, only correct it, or neither, because it belongs to others. */
export type RecordRight = 'all' | 'change' | 'others'
