import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { SerialNoStock, StockInType } from '../../service'
import type { QuantityPair, EnteredQuantityPair, Quantity, Units } from './units'

/** Shelf on which goods were put. Its id is the `stockShelfId` of their entry. */
export type StoredShelf = Partial<Place> & { id?: string }

/** Entry for a line: a batch, or a quantity without a batch number. */
export interface StockInEntry extends QuantityPair {
  id: string
  batchNo?: string | null
  /** Id of the shelf. Several ids are joined by ",". */
  stockShelfId?: string | null
  stockInShelfVO?: StoredShelf | null
  inventoryTypeCode?: string | null
  serialNoStockVOList?: SerialNoStock[] | null
  // unconfirmed: the field. If it is missing, only the first of several shelves is known
  shelfInfoList?: ShelfPart[] | null
}

/** Line of a document: one material with its entries. */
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
  /** Quantity still to be received, in both units. */
  pendingQuantity?: Quantity
  auxiliarypendingQuantity?: Quantity
  /** Quantity that was entered but not posted yet, in both units. */
  currentQuantity?: Quantity
  auxiliaryCurrentQuantity?: Quantity
  /** Received quantity, in both units. */
  stockInQuantity?: Quantity
  // unconfirmed: the field name
  auxiliaryStockInQuantity?: Quantity
  /** How entries can be made: 0 by batch and by quantity, 1 by batch, 3 by quantity. */
  buttonType?: number | string | null
  batchNoStockVOList?: StockInEntry[] | null
}

/** Part of an entry that is on a separate shelf. */
export interface ShelfPart extends EnteredQuantityPair {
  uuid: string
  shelfAreaName: string | null
  shelfAreaCode: string | null
  shelfName: string | null
  shelfCode: string | null
  auxiliaryUnitCode?: string | null
}

/** Request body for storing an entry. The fields depend on the page that sends it. */
export interface StockInPendingEntry extends Partial<{ [Field in keyof Place]: string | null }>, QuantityPair {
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
  /** Shelf id of a stored entry. Empty for a new entry. */
  stockShelfId: string
  inventoryTypeCode?: string | null
  shelfInfoList?: ShelfPart[]
  /** Id of the entry that is changed. */
  batchNoStockId?: string
}

/** Lines with entries, lines still to be received, and received lines. */
export interface StockInWorkDetail {
  currentStockInDetailList?: StockInLine[] | null
  pendingStockInDetailList?: StockInLine[] | null
  stockInDetailExpVOList?: StockInLine[] | null
}

/** Scanned batch with the data of its line. */
export type ScannedReceipt = StockInLine & Omit<StockInEntry, 'id'> & { id?: string; stockId?: string; stockDetailId?: string }

/** Requests for stock-in documents. The service keeps each entry until the document is posted. */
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
  /** One edition sends the ids of the lines and their place, the other one the complete lines. */
  submitStockInWork: post<
    | { idList: string[]; stockInDetailIdList: string[]; factoryCode: string; warehouseCode: string }
    | { idList: string[]; stockInDetaildList: StockInLine[] }
  >('stock-in-app/submitStockInWork'),
})
