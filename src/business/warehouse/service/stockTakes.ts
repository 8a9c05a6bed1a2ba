import type { endpoints } from '@/api/request'
import type { DictionaryEntry } from '@/api/account'
import type { Paged, PageParams } from './paged'

/** Counted batch of a stock take line. */
export interface StockTakeBatch {
  /** Missing or empty for a batch that is not stored yet. */
  id?: string
  batchNo?: string
  quantity?: number | string
  materialNo?: string
  serialList?: string[]
  originalState?: number
  status?: number
}

export interface StockTakeLine {
  id: string
  itemCode: string
  itemName?: string
  itemSpecifiation?: string
  /** Book quantity. */
  availableQuantity?: number | null
  checkQuantity?: number | string
  inventoryResults?: string
  varianceQuantity?: number
  inventoryAttribute?: string
  inventoryAttributeName?: string
  /** Whether the material is managed in batches. */
  batchNoFlag?: boolean
  batchNoList?: StockTakeBatch[] | null
}

/** Counted piece with a serial number, and the data of its batch. */
export interface StockTakeSerial extends Partial<
  Record<'batchNo' | 'factoryCode' | 'materialNo' | 'stockDetailId' | 'stockNo' | 'warehouseCode', string>
> {
  serialNo: string
  serialNum: number
  /** Whether the piece was added on this page and is not stored yet. */
  isAdd: boolean
}

export interface StockTakeTask {
  id: string
  taskNo?: string
  /** "check": still open. "counted": submitted. */
  inventoryState?: string
  inventoryStateName?: string
  inventoryCategoryName?: string
  materialPropertiesName?: string
  documentTime?: string
  factoryName?: string
  warehouseName?: string
  shelfAreaName?: string
  shelfName?: string
  remark?: string
  detailList?: StockTakeLine[] | null
}

export interface StockTakeQuery extends PageParams {
  inventoryCategory: string
  statusList: string[]
  orderDate: string
  startBillDate: string
  endBillDate: string
  keyWord: string
  type: 'TAKE_TOCK'
}

// unconfirmed: all paths
export const stockTakeService = ({ post }: ReturnType<typeof endpoints>) => ({
  queryInventoryToList: post<StockTakeQuery, Paged<StockTakeTask>>('inventoryTask/queryInventoryToList'),
  queryInventoryById: post<{ id: string }, StockTakeTask | null>('inventoryTask/queryInventoryById'),
  updateInventoryTask: post<StockTakeTask>('inventoryTask/updateInventoryTask'),
  deleteInventoryTaskDetailById: post<{ id: string }>('inventoryTask/deleteInventoryTaskDetailById'),
  deleteBatchNoById: post<{ id: string }>('inventoryTask/deleteBatchNoById'),
  deleteBySerialNo: post<StockTakeSerial>('inventoryTask/deleteBySerialNo'),
  /** Returns the options of a code list, such as "qualityProperty". */
  getInventoryEnum: post<{ code: string }, DictionaryEntry[] | null>('inventoryTask/getInventoryEnum'),
})
