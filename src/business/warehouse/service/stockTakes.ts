import type { endpoints } from '@/api/request'
import type { DictionaryEntry } from '@/api/account'
import type { Paged, PageQuestion } from './paged'

/** A batch that was found while counting. */
export interface StockTakeBatch {
  /** Of a stored one. */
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
  /** What the books say. */
  availableQuantity?: number | null
  checkQuantity?: number | string
  inventoryResults?: string
  varianceQuantity?: number
  inventoryAttribute?: string
  inventoryAttributeName?: string
  /** The material is kept by batch. */
  batchNoFlag?: boolean
  batchNoList?: StockTakeBatch[] | null
}

/** A counted piece, with what is known of its batch. */
export interface StockTakeSerial extends Partial<
  Record<'batchNo' | 'factoryCode' | 'materialNo' | 'stockDetailId' | 'stockNo' | 'warehouseCode', string>
> {
  serialNo: string
  serialNum: number
  /** Entered here, and not stored yet. */
  isAdd: boolean
}

export interface StockTakeTask {
  id: string
  taskNo?: string
  /** "check": still open; "counted": submitted. */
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

export interface StockTakeQuery extends PageQuestion {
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
  /** A list of choices by its code, such as "qualityProperty". */
  getInventoryEnum: post<{ code: string }, DictionaryEntry[] | null>('inventoryTask/getInventoryEnum'),
})
