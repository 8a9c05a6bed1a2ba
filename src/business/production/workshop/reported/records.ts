import type { BatchProperty } from '@/components/batches/properties'
import type { Quantity } from '../../records'
import type { CountedRow } from '../quantities/counted'

/** What was reported of one product in one class of quality. */
export interface ReportRecord extends CountedRow {
  id: string
  /** Its class of quality. */
  itemType?: string | null
  matName?: string
  matCode?: string
  matSpec?: string
  /** Its units. */
  mainQuantityName?: string
  secondQuantityName?: string
  meteringUnitMeasure?: Quantity
  pushWarehouse?: string
  pushWarehouseCode?: string
  /** Who has reported it: their numbers and their names, joined by ",". */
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
  /** These belong to the list, and are never sent back. */
  children?: unknown
  batchPropertyList?: BatchProperty[] | null
}

/** What was reported at one time. */
export interface ReportBatch {
  batchNo?: string
  productionOrderCode?: string
  createTime?: string
  deviceName?: string
  repWorkName?: string | null
  repGroupName?: string
  details?: ReportRecord[] | null
}

/** What the user may do with a record: correct and delete it, only correct it, or neither, since that is for others. */
export type RecordRight = 'all' | 'change' | 'others'
