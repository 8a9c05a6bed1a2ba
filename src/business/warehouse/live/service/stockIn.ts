import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { SerialNoStock, StockInType } from '../../service'
import type { Counted, EnteredCount, Quantity, Units } from './units'

/** Where goods were put; its id stands in `stockShelfId` of their entry. */
export type StoredShelf = Partial<Place> & { id?: string }

/** What was entered for a line: a batch, or without a number a plain quantity. */
export interface StockInEntry extends Counted {
  id: string
  batchNo?: string | null
  /** One, or several with "," between them. */
  stockShelfId?: string | null
  stockInShelfVO?: StoredShelf | null
  inventoryTypeCode?: string | null
  serialNoStockVOList?: SerialNoStock[] | null
  // unconfirmed: without it, only the first of several shelves is known
  shelfInfoList?: ShelfPart[] | null
}

/** One material of a document, with what was entered for it. */
export interface StockInLine extends Partial<Place>, Units {
  stockInDetailId: string
  stockInId?: string
  stockInNo?: string
  type?: StockInType
  appInsertType?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  materialProperties?: string
  applyQuantity?: Quantity
  /** Still to come in, in both units. */
  pendingQuantity?: Quantity
  auxiliarypendingQuantity?: Quantity
  /** Entered and not posted yet, in both units. */
  currentQuantity?: Quantity
  auxiliaryCurrentQuantity?: Quantity
  /** What has come in, in both units. */
  stockInQuantity?: Quantity
  // unconfirmed
  auxiliaryStockInQuantity?: Quantity
  /** How it may be entered: 0 both ways, 1 by batch, 3 by quantity. */
  buttonType?: number | string | null
  batchNoStockVOList?: StockInEntry[] | null
}

/** A part of an entry that lies on a shelf of its own. */
export interface ShelfPart extends EnteredCount {
  uuid: string
  shelfAreaName: string | null
  shelfAreaCode: string | null
  shelfName: string | null
  shelfCode: string | null
  auxiliaryUnitCode?: string | null
}

/** An entry as it is stored. Which fields are sent depends on where it was made. */
export interface StockInPendingEntry extends Partial<{ [Field in keyof Place]: string | null }>, Counted {
  /** "1": by batch, "2": by quantity. */
  appInsertType: string
  batchNo?: string
  stockInNo?: string
  stockId?: string
  stockDetailId?: string
  materialNo?: string
  modelName?: string
  modelSpec?: string
  materialProperties?: string
  type?: string
  /** Of a stored one, else an empty text. */
  stockShelfId: string
  inventoryTypeCode?: string | null
  shelfInfoList?: ShelfPart[]
  /** The entry that is changed. */
  batchNoStockId?: string
}

/** What was entered, what is still to come, and what has come in. */
export interface StockInWorkDetail {
  currentStockInDetailList?: StockInLine[] | null
  pendingStockInDetailList?: StockInLine[] | null
  stockInDetailExpVOList?: StockInLine[] | null
}

/** A scanned batch with its line: what it is put away with. */
export type ScannedReceipt = StockInLine & Omit<StockInEntry, 'id'> & { id?: string; stockId?: string; stockDetailId?: string }

/** Documents by which goods come in: the service keeps each entry until the document is posted. */
export const liveStockInService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  addStockInPendingData: post<StockInPendingEntry>('stock-in-app/insertPendingData'),
  deleteStockInPendingData: get<{ batchNoStockId?: string; stockShelfId?: string | null }>('stock-in-app/deletePendingData'),
  // unconfirmed: all paths below
  getStockInPendingWork: post<{ id: string }, StockInLine[] | null>('stock-in-app/getStockInPendingWork'),
  queryPendingWorkDetail: get<{ id: string }, StockInWorkDetail | null>('stock-in-app/queryPendingWorkDetail'),
  queryBatchInfo: post<{ stockId?: string; batchNo: string; materialNo?: string; arrivalNo?: string }, ScannedReceipt | null>(
    'stock-in-app/queryBatchInfo',
  ),
  /** Moves an entry to another shelf. */
  updateShelfArea: post<Partial<StockInPendingEntry>>('stock-in-app/updateShelfArea'),
  /** One edition sends the ids of the lines with their place, the other the lines. */
  submitStockInWork: post<
    | { idList: string[]; stockInDetailIdList: string[]; factoryCode: string; warehouseCode: string }
    | { idList: string[]; stockInDetaildList: StockInLine[] }
  >('stock-in-app/submitStockInWork'),
})
