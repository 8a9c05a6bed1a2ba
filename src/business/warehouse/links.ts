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

/** "0" opens the page read-only. */
type Flag = { flag?: '0' | '1' }

/** Page that selects the serial numbers issued with a batch. */
export const serialOut = pageLink<
  Flag & { opt?: StockOutBatchEntry; materialNo?: string; serialNoStockVOList?: SerialNumEntry[] },
  SerialNumEntry[]
>('../serial/serialOut', 'serialNum')

/** Page for the serial numbers of a received batch. Without a batch (`opt`), it only shows those in the list. */
export const serials = pageLink<
  Flag & { opt?: StockInBatchRow; stockInId?: string; stockInDetailId?: string; serialNoStockVOList?: { serialNo: string }[] },
  string[]
>('../serial/serial', 'serialNum')

/** Page for the serial numbers found while a batch is counted. `stored`: those that the service has already. Default: all. */
export const countedSerials = pageLink<
  Flag & { item: StockTakeBatch & Partial<Omit<StockTakeSerial, 'serialNo' | 'serialNum' | 'isAdd'>>; stored?: string[] },
  StockTakeSerial[]
>('../serial/inventorySerial', 'serialNum', { item: true })

/** Page for the batches found while a material is counted. */
export const countedBatches = pageLink<{ item: StockTakeLine }, StockTakeBatch[]>(
  '../batchNumber/inventoryBatchNum',
  'batchNum',
  {
    item: true,
  },
)

/** Page for the batches in which the goods of a line are received. */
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

/** Page that selects the batch from which a line is delivered. */
export const deliveredBatch = pageLink<
  { opt: DeliveryLine; index?: string },
  { batchList: PickedBatch[]; batchIndex: string | undefined }
>('../batchNumber/batchnumber', 'batchNum', { opt: true })

export interface BatchToIssue extends BatchInStock {
  stockOutQuantity: number | string
  /** Key of the entry that the line already has for this batch. */
  orderNum?: number
}

/** Page that selects the batches issued with a line, and the quantity of each. */
export const stockOutBatches = pageLink<
  { materialDetail: StockOutWorkLine & { stilStockOutQuantity: number }; selected?: StockOutBatchEntry[] },
  BatchToIssue[]
>('./hand', 'getBatchSelect', { materialDetail: true })

/** Page that selects materials for an other stock-in or stock-out. `params`: further filters, such as the place in the form. */
export const materials = pageLink<{ type?: InventoryItemQuery['type']; params?: object }, InventoryItem[]>(
  './selectMaterial',
  'addMaterialChooseEmit',
)
/** Page that selects materials, in editions where its address has to contain the type of the document. */
export const materialsFor = pageLink<{ type: InventoryItemQuery['type']; params?: object }, InventoryItem[]>(
  '../selectMaterial/index',
  materials.event,
  { type: true },
)

/** Forms of manually created documents. Without a parameter, they create a new one. */
export const manualStockIn = pageLink<{ stockInId?: string }>('../otherInStock/form', 'back')
export const manualStockOut = pageLink<{ stockOutNo?: string }>('../otherStock/form', 'refresh')

/** Page on which the goods of a document are issued. `holderCode`: code of a carrier, whose document is loaded. */
export const stockOutWork = pageLink<{
  type: StockOutType
  item?: StockOutDocument
  holderCode?: string
  /** "Y": the oldest batch has to be issued first, and each batch is confirmed by a scan. */
  status?: 'Y' | 'N'
}>('./modify', 'refresh', { type: true })

export const stockOutDetail = pageLink<{ item: StockOutDocument; type?: StockOutType }>('./detail', '', { item: true })
export const issuedLines = pageLink<{ stockOutNo: string }>('./detail', '', { stockOutNo: true })

/** Page on which the goods of a document, or those on a carrier, are received. */
export const stockInWork = pageLink<{ type: StockInType; item?: StockInDocument; holderCode?: string }>(
  '../purchase/modify',
  'back',
  { type: true },
)
export const stockInDetail = pageLink<{ item: StockInDocument; type?: StockInType }>('../purchase/detail', '', { item: true })
export const receivedOrder = pageLink<{ item: { id: string } }>('../receive/detail', '', { item: true })

/**
 * Page that selects the stock to move. `selected`: stock that the form already contains; `only`: a single row can be selected.
 */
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

/** Stock query. `item`: initial filter by material. */
export const stockOf = pageLink<{ item?: { materialNo?: string } }>('../stockCheck/index')

/** Page with the batches of a material in stock. `initBatchNo`: initial filter by batch number. */
export const batchStock = pageLink<{ item: ShelfStockRow & { initBatchNo?: string } }>('./serial', '', { item: true })
export const serialStock = pageLink<{ item: ShelfStockRow }>('./serialNoDetail', '', { item: true })
