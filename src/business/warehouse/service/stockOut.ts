import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { MaterialForm } from '../documents/materialForm'
import type { DocumentState } from './documents'
import type { Paged, PageParams } from './paged'

type Quantity = number | string

/** Types of stock-out documents. */
export type StockOutType =
  | 'shipment'
  | 'producePicking'
  | 'purchaseOut'
  | 'outsourceReceive'
  | 'scrapOut'
  | 'piecemealOut'
  | 'otherStock'
  | 'TRANSFER_OUT'
  | 'outSourceIssue'

export interface StockOutDocument extends DocumentState {
  id: string
  stockOutNo: string
  // unconfirmed: the names of the fields below
  customerName?: string
  workshopName?: string
  supplierName?: string
}

export interface StockOutListQuery extends PageParams {
  status: string
  materialProperties: string
  orderDate: [string, string] | ''
  startTime: string
  endTime: string
  statusList: string[]
  keyWord: string
  type?: 'PURCHASE_IN'
  /** Some services require this field, although the document number is searched with `keyWord`. */
  stockOutNo?: ''
}

/** Piece with a serial number that is issued with its batch. */
export interface SerialNumEntry {
  serialNo: string
  /** Identifies the entry within its list. */
  serialNum?: number
  batchNo?: string
  quantity?: Quantity
  materialNo?: string
  shelfModelId?: string | null
}

/** Quantity that is issued from one batch. */
export interface StockOutBatchEntry extends Partial<Place> {
  batchNo?: string
  quantity?: Quantity
  /** Stock of the batch at its place. */
  availableQuantity?: Quantity
  /** Id of the stock record that the batch is taken from. */
  shelfModelId?: string | null
  /** `shelfModelId` of the line, as a fallback for a saved batch without one. Used in the app only, never sent. */
  shelfModelIdOfLine?: string | null
  /** Identifies the batch within its line. */
  orderNum: number
  /** Whether the batch was added by scanning its label, and not selected from the list. */
  scan?: boolean
  materialNo?: string
  modelName?: string
  modelSpec?: string
  stockOutCreateRelationId?: string
  inventoryTypeCode?: string
  inventoryTypeName?: string
  /** "1": the user has confirmed the batch by scanning its label. */
  checkoutResult?: '1'
  /** Pieces selected in this session. */
  stockOutSerialTemporaryStorageDomainList?: SerialNumEntry[] | null
  /** Pieces that the service has stored in an earlier session. */
  stockOutWorkSerialCommandList?: SerialNumEntry[] | null
}

/** Line of a stock-out document, with the quantity that is issued now. */
export interface StockOutWorkLine extends Place {
  id: string
  stockOutId?: string
  stockOutDetailId?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  stockOutQuantity?: Quantity
  alreadyStockOutQuantity?: Quantity
  temporaryStorageStockOutQuantity?: Quantity
  currentStockOutQuantity?: Quantity
  /** Stock at the place of the line. */
  stockQuantity?: Quantity
  shelfModelId?: string | null
  // unconfirmed: the field names of a factory
  factoryVOList?: { factoryCode: string; factoryName: string }[] | null
  supplyCode?: string
  supplyName?: string
  stockOutWorkDetailBatchVoList: StockOutBatchEntry[]
}

export interface StockOutWork {
  id?: string
  stockOutNo?: string
  stockOutWorkDetailVoList?: StockOutWorkLine[] | null
  /** Ids of the lines without a saved quantity, for which the app has proposed one. */
  proposedFor?: string[]
}

/** "draft" saves the work for later, "confirmed" books the goods. */
export type OperationType = 'draft' | 'confirmed'

export interface StockOutWorkCommand extends StockOutWorkLine {
  currentQuantity?: Quantity
  stockOutCreateRelationId?: string
  stockOutWorkBatchCommandList: StockOutBatchEntry[]
}

export interface StockOutWorkRequest {
  operationType: OperationType
  stockOutId?: string
  stockOutNo?: string
  stockOutWorkDetailCommandList: StockOutWorkCommand[]
}

/** Request body for issuing a batch without a document, with the stock figures of the batch. */
export interface IssuedRecord extends MaterialForm {
  batchNo?: string
  currentQuantity?: Quantity
  auxiliaryQuantity?: Quantity
  availableQuantity?: number | null
  auxiliaryStockQuantity?: number | null
  unitMeasure?: number | string | null
  auxiliaryUnitMeasure?: number | string | null
  coefficient?: number | string | null
  fixedUnit?: string | number
}

/** Line of a stock-out document as the detail page shows it. */
export interface StockOutDetailLine extends Partial<Place> {
  id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  alreadyStockOutQuantity?: Quantity
  stockOutQuantity?: Quantity
  status?: string
  /** Serial numbers of the pieces, separated by ",". */
  // unconfirmed: the field name
  serialNos?: string | null
  stockOutShelfModelVOList?:
    { batchNoStockString?: string; stockInQuantity?: Quantity; serialNoStockVOList?: { serialNo: string }[] | null }[] | null
}

/** Query for the batches that can be issued for a line. An empty place level matches every place. */
export interface BatchNosQuery {
  factoryCode: string
  materialNo: string
  shelfAreaCode: string
  shelfCode: string
  warehouseCode?: string
  stockOutCreateRelationId: string
}

export interface BatchInStock extends Partial<Place> {
  id?: string
  batchNo: string
  availableQuantity?: Quantity
  shelfModelId?: string | null
  inventoryTypeCode?: string
  inventoryTypeName?: string
  // unconfirmed: the field names `grammage` and `unitNum`
  /** Weight of one small pack in grams, or the quantity in one box. */
  grammage?: Quantity
  /** Number of small packs or boxes. */
  unitNum?: Quantity
}

export interface StockStatus {
  code: string
  // unconfirmed: the field name
  name?: string
}

export interface Supplier {
  supplyCode: string
  supplyName: string
}

/** Numbers of the stock-out documents of one type that require a material. */
export interface DocumentsOfMaterial {
  type: string
  // unconfirmed: the field name
  typeName?: string
  stockOutNoList: string[]
}

interface PlaceListQuery {
  factoryCode: string
  warehouseCode?: string
  shelfAreaCode?: string
  stockOutCreateRelationId?: string
  materialNo?: string
}

type Documents = Paged<StockOutDocument>
type Warehouses = Pick<Place, 'warehouseCode' | 'warehouseName'>[] | null
type ShelfAreas = Pick<Place, 'shelfAreaCode' | 'shelfAreaName'>[] | null
type Shelves = Pick<Place, 'shelfCode' | 'shelfName'>[] | null

/** Calls for stock-out documents and the stock that they can be served from. */
export const stockOutService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  queryOtherOutList: post<StockOutListQuery, Documents>('stock-out/query-other-out-list'),
  queryOutsourcingList: post<StockOutListQuery, Documents>('stock-out/query-outsourcing-list'),
  queryPiecemealOutList: post<StockOutListQuery, Documents>('stock-out/query-piecemeal-out-list'),
  queryScrapOutList: post<StockOutListQuery, Documents>('stock-out/query-scrap-out-list'),
  /** Lists the returns to suppliers. */
  getStockOutList: post<StockOutListQuery, Documents>('stock-out/query-purchase-return-list'),
  querySaleDeliveryList: post<StockOutListQuery, Documents>('stock-out/query-sale-delivery-list'),
  // unconfirmed: the path
  queryProMatList: post<StockOutListQuery, Documents>('stock-out/query-pro-mat-list'),
  // unconfirmed: the path
  queryVendorList: post<void, Supplier[] | null>('basic/queryVendorList'),
  // unconfirmed: the path
  querySearchCondition: post<void, { stockOutStatusList?: StockStatus[] | null } | null>('stock-out/query-search-condition'),

  // unconfirmed: the field names in the answers of the six place lists
  getWarehouseByFactoryCode: post<PlaceListQuery, Warehouses>('stock-out/get-warehouse-by-factory-code'),
  getWarehouseByFactoryMaterialCode: post<PlaceListQuery, Warehouses>('stock-out/get-warehouse-by-factory-material-code'),
  getShelfAreaByWarehouseCode: post<PlaceListQuery, ShelfAreas>('stock-out/get-shelf-area-by-warehouse-code'),
  getShelfAreaByWarehouseMaterialCode: post<PlaceListQuery, ShelfAreas>('stock-out/get-shelf-area-by-warehouse-material-code'),
  getShelfByShelfAreaCode: post<PlaceListQuery, Shelves>('stock-out/get-shelf-by-shelf-area-code'),
  getShelfByShelfAreaMaterialCode: post<PlaceListQuery, Shelves>('stock-out/get-shelf-by-shelf-area-material-code'),

  getbatchNos: post<BatchNosQuery, BatchInStock[] | null>('stock-out/get-batch-nos'),
  /** Returns the place and the quantity of a batch. The request body is the whole line. */
  // unconfirmed: the path
  queryAvailableQuantityByBatchNo: post<
    StockOutWorkLine & { batchNo: string; stilStockOutQuantity: number },
    (Partial<Place> & { availableQuantity?: Quantity }) | null
  >('stock-out/query-available-quantity-by-batch-no'),
  // unconfirmed: the path
  getSerialNos: post<
    { batchNo?: string; stockOutCreateRelationId?: string; materialNo?: string; shelfModelId: string | null },
    SerialNumEntry[] | null
  >('stock-out/get-serial-nos'),
  // unconfirmed: the field names in the answers of `getStockByMaterialNo`, `getStockOutData` and `getNum`
  /** Returns the factories that have a material in stock. */
  getStockByMaterialNo: get<{ materialNo: string }, { factoryCode: string; factoryName: string }[] | null>(
    'stock-out/getStockByMaterialNo',
  ),
  getStockOutData: get<{ materialNo: string }, DocumentsOfMaterial[] | null>('stock-out/getStockOutData'),
  getNum: post<{ warehouseCode: string; materialNo: string }, { availableQuantity?: Quantity } | null>(
    'stock-out/get-available-quantity-by-warehouse-code',
  ),
  getAvailableQuantity: post<
    Partial<Place> & { materialNo: string; outSouring?: 'N' },
    { availableQuantity?: number | null } | null
  >('stock-out/getAvailableQuantity'),
  /**
   * Returns a setting of the tenant. "batchFifo": the oldest batch has to be issued first. "batchNoAuth": batch numbers may
   * repeat.
   */
  getStrategySetByCode: (code: 'batchFifo' | 'batchNoAuth' = 'batchFifo') =>
    get<{ code: string }, { status?: 'Y' | 'N' } | null>('strategySet/queryOneByCode/{code}')({ code }),

  queryWorkInfo: post<{ stockOutNo: string }, StockOutWork | null>('stock-out/query-work-info'),
  /** Like `queryWorkInfo`, with proposed batches for each line. */
  queryWorkInfoApp: post<{ stockOutNo: string }, StockOutWork | null>('stock-out/query-work-info-app'),
  /** Returns the document that is waiting for a scanned goods carrier, such as a pallet. */
  // unconfirmed: the path
  scanQueryWorkInfo: post<{ holderCode: string }, StockOutWork | null>('stock-out/scan-query-work-info'),
  queryWorkInfoAppBatch: post<Partial<StockOutWorkLine>, StockOutBatchEntry[] | null>('stock-out/query-work-info-app-batch'),
  stockOutWork: post<StockOutWorkRequest>('stock-out/stock-out-work'),
  /** Issues a batch without a document. */
  // unconfirmed: the path
  stockOrderOutWork: post<IssuedRecord>('stock-out/stock-order-out-work'),
  // unconfirmed: the path
  stockOutQueryInfo: post<
    { stockOutNo: string },
    (StockOutDocument & { stockOutDetailVoList?: StockOutDetailLine[] | null }) | null
  >('stock-out/query-info'),
})
