import { pageLink } from '@/kit/pages/link'
import type {
  BatchInStock,
  BatchNoStockEntry,
  InventoryItem,
  InventoryItemQuery,
  SerialNumEntry,
  ShelfStockRow,
  StockInBatchRow,
  StockInDocument,
  StockInPendingLine,
  StockInType,
  StockMoveItemQuery,
  StockMoveMaterial,
  StockOutBatchEntry,
  StockOutDocument,
  StockOutType,
  StockOutWorkLine,
  StockTakeBatch,
  StockTakeLine,
  StockTakeSerial,
} from './service'

/** "0" only shows what there is. */
type Flag = { flag?: '0' | '1' }

/** The pieces that leave with a batch: picked from those in stock, or scanned. */
export const serialOut = pageLink<
  Flag & { opt?: StockOutBatchEntry; materialNo?: string; serialNoStockVOList?: SerialNumEntry[] },
  SerialNumEntry[]
>('../serial/serialOut', 'serialNum')

/** The pieces that come in with a batch are entered here; without one those in the list are shown. */
export const serials = pageLink<
  Flag & { opt?: StockInBatchRow; stockInId?: string; stockInDetailId?: string; serialNoStockVOList?: { serialNo: string }[] },
  string[]
>('../serial/serial', 'serialNum')

/** The pieces of a batch that are found while it is counted. `stored`: those that the service has, if not all. */
export const takenSerials = pageLink<
  Flag & { item: StockTakeBatch & Partial<Omit<StockTakeSerial, 'serialNo' | 'serialNum' | 'isAdd'>>; stored?: string[] },
  StockTakeSerial[]
>('../serial/inventorySerial', 'serialNum', { item: true })

/** The batches that are found while a material is counted. */
export const takenBatches = pageLink<{ item: StockTakeLine }, StockTakeBatch[]>('../batchNumber/inventoryBatchNum', 'batchNum', {
  item: true,
})

/** The batches in which the goods of a line come in. */
export const stockInBatches = pageLink<{ item: StockInPendingLine; pageType?: StockInType }, BatchNoStockEntry[]>(
  '../batchNumber/modifyBatchNum',
  'addBatchNo',
  { item: true },
)

export interface PickedBatch {
  batchNo: string
  batchNum: number
  materialNo: string
}
type DeliveryLine = Record<'id' | 'factoryCode' | 'materialNo' | 'shelfAreaCode' | 'shelfCode', string> & {
  batchNumList?: PickedBatch[]
}

/** The batch from which a line is delivered. */
export const deliveredBatch = pageLink<
  { opt: DeliveryLine; index?: string },
  { batchList: PickedBatch[]; batchIndex: string | undefined }
>('../batchNumber/batchnumber', 'batchNum', { opt: true })

export interface BatchToLeave extends BatchInStock {
  stockOutQuantity: number | string
  /** Of the one that the line has of it already. */
  orderNum?: number
}

/** The batches at the place of a line, to be ticked with what leaves of each. */
export const stockOutBatches = pageLink<
  { materialDetail: StockOutWorkLine & { stilStockOutQuantity: number }; selected?: StockOutBatchEntry[] },
  BatchToLeave[]
>('./hand', 'getBatchSelect', { materialDetail: true })

/** The materials for an other stock-in or stock-out. `params`: what else the form asks for, such as its place. */
export const materials = pageLink<{ type?: InventoryItemQuery['type']; params?: object }, InventoryItem[]>(
  './selectMaterial',
  'addMaterialChooseEmit',
)
/** The same where the page has to be told for which kind of document. */
export const materialsFor = pageLink<{ type: InventoryItemQuery['type']; params?: object }, InventoryItem[]>(
  '../selectMaterial/index',
  materials.event,
  { type: true },
)

/** Documents that are written by hand: new, or the stored one that the address names. */
export const writtenStockIn = pageLink<{ stockInId?: string }>('../otherInStock/form', 'back')
export const writtenStockOut = pageLink<{ stockOutNo?: string }>('../otherStock/form', 'refresh')

/** The goods of a document that leave. A carrier of goods brings its document along. */
export const stockOutWork = pageLink<{
  type: StockOutType
  item?: StockOutDocument
  holderCode?: string
  /** "Y": the oldest batch has to leave first, and each one is confirmed by a scan. */
  status?: 'Y' | 'N'
}>('./modify', 'refresh', { type: true })

export const stockOutDetail = pageLink<{ item: StockOutDocument; type?: StockOutType }>('./detail', '', { item: true })
export const issuedLines = pageLink<{ stockOutNo: string }>('./detail', '', { stockOutNo: true })

/** The goods of a document that come in, or those on a carrier. */
export const stockInWork = pageLink<{ type: StockInType; item?: StockInDocument; holderCode?: string }>(
  '../purchase/modify',
  'back',
  { type: true },
)
export const stockInDetail = pageLink<{ item: StockInDocument; type?: StockInType }>('../purchase/detail', '', { item: true })
export const receivedOrder = pageLink<{ item: { id: string } }>('../receive/detail', '', { item: true })

/** The stock at the place that goods leave, to be ticked. `selected`: what the form has already; `only`: one is asked for. */
export const stockToMove = pageLink<
  {
    outFactoryCode?: string
    outWarehouseCode?: string
    item?: Partial<StockMoveItemQuery>
    selected?: StockMoveMaterial[]
    only?: '1'
  },
  StockMoveMaterial[]
>('./selectItem', 'handleDataItem')

export const stockMove = pageLink<{ moveNo: string }>('./editForm', 'back', { moveNo: true })
export const newStockMove = pageLink<object>('../stockMove/addForm', 'back')

export const stockTake = pageLink<{ id: string }>('./modify', 'back', { id: true })

/** The stock on hand, at first that of a material. */
export const stockOf = pageLink<{ item?: { materialNo?: string } }>('../stockCheck/index')

/** The batches of a material in stock, at first those with the given number. */
export const batchStock = pageLink<{ item: ShelfStockRow & { initBatchNo?: string } }>('./serial', '', { item: true })
export const serialStock = pageLink<{ item: ShelfStockRow }>('./serialNoDetail', '', { item: true })
