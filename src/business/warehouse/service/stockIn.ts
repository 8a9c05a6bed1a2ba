import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { Paged, PageQuestion } from './paged'
import type { DocumentState, HandwrittenHead, HandwrittenLine } from './documents'
import type { OperationType } from './stockOut'

type Quantity = number | string

/** The kinds of documents by which goods come in. */
export type StockInType =
  'PURCHASE_IN' | 'PRODUCTION_IN' | 'PICK_RETURN_IN' | 'OTHER_IN' | 'SCRAP_IN' | 'OUT_SOURCE_RETURN_IN' | 'ORDER_RETURN_IN'

export interface StockInDocument extends DocumentState {
  id: string
  stockInNo: string
  // unconfirmed: the fields below
  customerName?: string
  workshopName?: string
  supplierName?: string
  /** lumbrisk: the supplier of a purchase. */
  supplyName?: string
}

export interface StockInListQuery extends PageQuestion {
  type: StockInType
  status: string
  statusList: string[]
  materialProperties: string
  orderDate: string
  startBillDate: string
  endBillDate: string
  keyWord?: string
  /** The same for other stock-ins. */
  stockInNo?: string
}

/** A numbered piece that came in with a batch. */
export interface SerialNoStock {
  id: string
  serialNo: string
}

/** What comes in of one batch. One without a number stands for goods that have none. */
export interface StockInBatchRow {
  id: string
  batchNo?: string | null
  quantity?: Quantity
  materialNo?: string
  /** Where it was put on an earlier visit. */
  stockInShelfVO?: (Partial<Place> & { id?: string }) | null
  serialNoStockVOList?: SerialNoStock[] | null
}

/** One material of a document, with what comes in of it now. */
export interface StockInPendingLine extends Place {
  stockInId: string
  stockInDetailId: string
  stockInNo?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  applyQuantity?: Quantity
  /** What has come in so far. lumbrisk says in its place what still waits. */
  stockInQuantity?: Quantity
  pendingQuantity?: Quantity
  currentQuantity?: Quantity
  supplyCode?: string
  supplyName?: string
  /** Where it may go, if not everywhere. */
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
  /** The user has agreed to what the service warned of. */
  canEditFlag: boolean
  operationType: OperationType
  stockInId: string
  stockInWorkDetailCommandList: StockInLineCommand[]
}

/** How much comes in of a material on a document that is written by hand. */
export interface WrittenStockInLine extends HandwrittenLine {
  applyQuantity?: Quantity | null
  batchNo?: string
  /** Arvelin: how it is packed. */
  grammage?: Quantity
  unitNum?: Quantity
  remainder?: string
  /** Lumbrisk: the same in the auxiliary unit, and what it costs. */
  auxiliaryQuantity?: Quantity | null
  price?: Quantity | null
  amount?: Quantity | null
}

/** A stock-in that is written by hand. */
export interface WrittenStockIn extends HandwrittenHead {
  /** Of a stored one. */
  stockInId?: string
  type?: string
  status: 'draft' | 'todo'
  operateType?: 'web'
  /** "Y": the goods are put away as soon as it is saved. */
  requestAutoIn?: 'Y'
  /** The user has agreed to what the service warned of. */
  canEditFlag?: true
  stockInDetailCommandList: WrittenStockInLine[]
}

/** A batch of a line as it is stored. */
export interface BatchNoStockEntry {
  stockInDetailId: string
  /** Of a stored one, else an empty text. */
  batchNoStockId: string
  materialNo?: string
  originalState: 10
  deleted: boolean
  quantity?: Quantity
  batchNo: string
  stockInNo?: string
}

/** A piece of a batch as it is stored. */
export interface SerialNoStockEntry {
  serialNo: string
  serialNum: number
  /** Of a stored one, else an empty text. */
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

/** A batch in which goods have come or left, with its pieces. */
export interface BookedBatch {
  batchNo?: string | null
  quantity?: Quantity
  serialNoStockVOList?: { serialNo: string }[] | null
}

/** What came in of one material. */
export interface StockInDetailLine extends Partial<Place> {
  // unconfirmed: all but the serial numbers
  id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  applyQuantity?: Quantity
  stockInQuantity?: Quantity
  batchNo?: string
  serialNoStockVOList?: { serialNo: string }[] | null
  /** Not all services say the batches in which it came. */
  batchNoStockVOList?: BookedBatch[] | null
}

/** The documents that a material comes in with, by their kind. */
export interface ReceiptsOfMaterial {
  type: string
  typeName?: string | null
  stockNoList?: string[] | null
}

type StockInDetail = (Partial<StockInDocument> & { stockInDetailExpVOList?: StockInDetailLine[] | null }) | null
type Pending = StockInPendingLine[] | null

/** Documents by which goods come in. */
export const stockInService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listStockIn: post<StockInListQuery, Paged<StockInDocument>>('stock-in/list-stock-in'),
  // unconfirmed: the answer
  getStockInData: get<{ materialNo: string }, ReceiptsOfMaterial[] | null>('stock-in/getStockInData'),
  getStockInDetail: post<{ stockInId: string }, StockInDetail>('stock-in/get-stock-in-edit'),
  createStockIn: post<WrittenStockIn, { id?: string; stockInNo?: string } | null>('stock-in/create-stock-in'),
  updateStockInWork: post<WrittenStockIn>('stock-in/update-stock-in'),
  stockInWorkByBatchList: post<object>('stock-in/create-stock-in-work-batch'),
  batchDeleteStockInWork: post<{ stockInIds: string[] }>('stock-in/delete-stock-in'),
  /** The id stands in the path, and nothing in the body. */
  cancelStockInWork: ({ id }: { id: string | number }) => post(`stock-in/cancelStockInWork/${encodeURIComponent(id)}`)(),

  // unconfirmed: all paths below
  getStockInPendingWork: post<{ id: string }, Pending>('stock-in/get-stock-in-pending-work'),
  getStockInPendingWorkStckInNo: post<{ stockInNo: string }, Pending>('stock-in/get-stock-in-pending-work-by-stock-in-no'),
  /** The work that waits for a carrier of goods. */
  scanStockInPendingWork: post<{ holderCode: string }, Pending>('stock-in/scan-stock-in-pending-work'),
  /** An answer without data is no success: its message is a question to the user. */
  createStockInWork: post<StockInWorkRequest>('stock-in/create-stock-in-work'),
  /** A document that is written by hand. Without data in the answer, its message may be such a question too. */
  createStockInWorkScan: post<WrittenStockIn>('stock-in/create-stock-in-work-scan'),
  deleteStockInWork: post<{ stockInDetailId: string; batchNoStockIds: string[] }>('stock-in/delete-stock-in-work'),
  /** New numbers by a rule, such as "SG01" for batches. */
  batchGenerate: post<{ serialCode: 'SG01'; num: 1 }, string[] | null>('stock-in/batch-generate'),
  createBatchNoStock: post<BatchNoStockEntry[]>('stock-in/create-batch-no-stock'),
  /** Stores the pieces of a batch. Those that were taken off are sent too, with their mark. */
  createSerialNoStock: post<SerialNoStockEntry[]>('stock-in/create-serial-no-stock'),
})
