import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { Paged, PageParams } from './paged'
import type { DocumentState, ManualDocumentHead, ManualDocumentLine } from './documents'
import type { OperationType } from './stockOut'

type Quantity = number | string

/** Types of stock-in documents. */
export type StockInType =
  'PURCHASE_IN' | 'PRODUCTION_IN' | 'PICK_RETURN_IN' | 'OTHER_IN' | 'SCRAP_IN' | 'OUT_SOURCE_RETURN_IN' | 'ORDER_RETURN_IN'

export interface StockInDocument extends DocumentState {
  id: string
  stockInNo: string
  // unconfirmed: the names of the fields below
  customerName?: string
  workshopName?: string
  supplierName?: string
  /** Supplier of a purchase at lumbrisk. */
  supplyName?: string
}

export interface StockInListQuery extends PageParams {
  type: StockInType
  status: string
  statusList: string[]
  materialProperties: string
  orderDate: string
  startBillDate: string
  endBillDate: string
  keyWord?: string
  /** arvelin: search text in the list of other stock-ins, sent instead of `keyWord`. */
  stockInNo?: string
}

/** Piece with a serial number that belongs to a batch. */
export interface SerialNoStock {
  id: string
  serialNo: string
}

/** Quantity of one batch that is received. A row without `batchNo` stands for goods without a batch number. */
export interface StockInBatchRow {
  id: string
  batchNo?: string | null
  quantity?: Quantity
  materialNo?: string
  /** Place that was saved for the batch in an earlier session. */
  stockInShelfVO?: (Partial<Place> & { id?: string }) | null
  serialNoStockVOList?: SerialNoStock[] | null
}

/** Line of a stock-in document, with the quantity that is received now. */
export interface StockInPendingLine extends Place {
  stockInId: string
  stockInDetailId: string
  stockInNo?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  applyQuantity?: Quantity
  /** Quantity received so far. lumbrisk sends `pendingQuantity` instead. */
  stockInQuantity?: Quantity
  pendingQuantity?: Quantity
  currentQuantity?: Quantity
  supplyCode?: string
  supplyName?: string
  /** Factories that may receive the goods. Empty if any factory may. */
  factoryVOList?: Pick<Place, 'factoryCode' | 'factoryName'>[] | null
  batchNoStockVOList?: StockInBatchRow[] | null
}

export interface StockInBatchCommand extends Pick<Place, 'factoryCode' | 'warehouseCode' | 'shelfAreaCode' | 'shelfCode'> {
  batchNo: string | null
  batchNoStockId: string | null
  quantity?: Quantity
  stockInDetailId: string
  stockInShelfId: string | null
  serialNoStockCommandList: { serialNoStockId: string }[]
  materialNo?: string
  modelName?: string
  modelSpec?: string
}

export interface StockInLineCommand {
  applyQuantity?: Quantity
  modelName?: string
  stockInQuantity?: Quantity
  currentQuantity: number
  stockInDetailId: string
  batchNoStockCommandList: StockInBatchCommand[]
}

export interface StockInWorkRequest {
  /** Whether the user has confirmed the warning of the service. */
  canEditFlag: boolean
  operationType: OperationType
  stockInId: string
  stockInWorkDetailCommandList: StockInLineCommand[]
}

/** Line of a manually entered stock-in. */
export interface ManualStockInLine extends ManualDocumentLine {
  applyQuantity?: Quantity | null
  batchNo?: string
  /** arvelin: packaging of the goods. */
  grammage?: Quantity
  unitNum?: Quantity
  remainder?: string
  /** lumbrisk: quantity in the auxiliary unit, and the costs. */
  auxiliaryQuantity?: Quantity | null
  price?: Quantity | null
  amount?: Quantity | null
}

/** Request body of a manually entered stock-in. */
export interface ManualStockIn extends ManualDocumentHead {
  /** Undefined for a new document. */
  stockInId?: string
  type?: string
  status: 'draft' | 'todo'
  operateType?: 'web'
  /** "Y": the goods are booked into stock when the document is saved. */
  requestAutoIn?: 'Y'
  /** Set if the user has confirmed the warning of the service. */
  canEditFlag?: true
  stockInDetailCommandList: ManualStockInLine[]
}

/** Batch of a stock-in line, as sent to be stored. */
export interface BatchNoStockEntry {
  stockInDetailId: string
  /** Empty for a new batch. */
  batchNoStockId: string
  materialNo?: string
  originalState: 10
  deleted: boolean
  quantity?: Quantity
  batchNo: string
  stockInNo?: string
}

/** Piece of a batch, as sent to be stored. */
export interface SerialNoStockEntry {
  serialNo: string
  serialNum: number
  /** Empty for a new piece. */
  serialNoStockId: string
  stockInDetailId: string
  type: 'in'
  deleted: boolean
  batchNo: string
  batchNoStockId: string
  materialNo: string
  quantity?: Quantity
  stockInShelfId: string
}

/** Batch of a booked line, with its pieces. */
export interface BookedBatch {
  batchNo?: string | null
  quantity?: Quantity
  serialNoStockVOList?: { serialNo: string }[] | null
}

/** Line of a stock-in document as the detail page shows it. */
export interface StockInDetailLine extends Partial<Place> {
  // unconfirmed: all field names except `serialNoStockVOList`
  id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  applyQuantity?: Quantity
  stockInQuantity?: Quantity
  batchNo?: string
  serialNoStockVOList?: { serialNo: string }[] | null
  /** Some services leave out the batches. */
  batchNoStockVOList?: BookedBatch[] | null
}

/** Numbers of the stock-in documents of one type that are waiting for a material. */
export interface ReceiptsOfMaterial {
  type: string
  typeName?: string | null
  stockNoList?: string[] | null
}

type StockInDetail = (Partial<StockInDocument> & { stockInDetailExpVOList?: StockInDetailLine[] | null }) | null
type PendingLines = StockInPendingLine[] | null

export const stockInService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listStockIn: post<StockInListQuery, Paged<StockInDocument>>('stock-in/list-stock-in'),
  // unconfirmed: the field names of the answer
  getStockInData: get<{ materialNo: string }, ReceiptsOfMaterial[] | null>('stock-in/getStockInData'),
  getStockInDetail: post<{ stockInId: string }, StockInDetail>('stock-in/get-stock-in-edit'),
  createStockIn: post<ManualStockIn, { id?: string; stockInNo?: string } | null>('stock-in/create-stock-in'),
  updateStockInWork: post<ManualStockIn>('stock-in/update-stock-in'),
  stockInWorkByBatchList: post<object>('stock-in/create-stock-in-work-batch'),
  batchDeleteStockInWork: post<{ stockInIds: string[] }>('stock-in/delete-stock-in'),
  /** The id is part of the path, and the request has no body. */
  cancelStockInWork: ({ id }: { id: string | number }) => post(`stock-in/cancelStockInWork/${encodeURIComponent(id)}`)(),

  // unconfirmed: all paths below
  getStockInPendingWork: post<{ id: string }, PendingLines>('stock-in/get-stock-in-pending-work'),
  getStockInPendingWorkStckInNo: post<{ stockInNo: string }, PendingLines>('stock-in/get-stock-in-pending-work-by-stock-in-no'),
  /** Lines that are waiting to be booked for a scanned goods carrier, such as a pallet. */
  scanStockInPendingWork: post<{ holderCode: string }, PendingLines>('stock-in/scan-stock-in-pending-work'),
  /** An answer without `data` means that nothing was booked: `msg` is a warning that the user has to confirm. */
  createStockInWork: post<StockInWorkRequest>('stock-in/create-stock-in-work'),
  /** Saves a manually entered document. An answer without `data` may be a warning, as with `createStockInWork`. */
  createStockInWorkScan: post<ManualStockIn>('stock-in/create-stock-in-work-scan'),
  deleteStockInWork: post<{ stockInDetailId: string; batchNoStockIds: string[] }>('stock-in/delete-stock-in-work'),
  /** Generates numbers by a rule, such as "SG01" for batch numbers. */
  batchGenerate: post<{ serialCode: 'SG01'; num: 1 }, string[] | null>('stock-in/batch-generate'),
  createBatchNoStock: post<BatchNoStockEntry[]>('stock-in/create-batch-no-stock'),
  /** Stores the pieces of a batch. Removed pieces are sent as well, with `deleted` set. */
  createSerialNoStock: post<SerialNoStockEntry[]>('stock-in/create-serial-no-stock'),
})
