import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { MaterialForm } from '../documents/materialForm'
import type { DocumentState } from './documents'
import type { Paged, PageQuestion } from './paged'

type Quantity = number | string

/** The kinds of documents by which goods leave. */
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
  // unconfirmed: the fields below
  customerName?: string
  workshopName?: string
  supplierName?: string
}

export interface StockOutListQuery extends PageQuestion {
  status: string
  materialProperties: string
  orderDate: [string, string] | ''
  startTime: string
  endTime: string
  statusList: string[]
  keyWord: string
  type?: 'PURCHASE_IN'
  /** Some services want this field too, though the number is searched as a keyword. */
  stockOutNo?: ''
}

/** A piece that leaves with its batch. */
export interface SerialNumEntry {
  serialNo: string
  /** Tells the entries of a list apart. */
  serialNum?: number
  batchNo?: string
  quantity?: Quantity
  materialNo?: string
  shelfModelId?: string | null
}

/** What is taken from one batch. */
export interface StockOutBatchEntry extends Partial<Place> {
  batchNo?: string
  quantity?: Quantity
  /** What lies of it at its place. */
  availableQuantity?: Quantity
  /** The stock record it is taken from. */
  shelfModelId?: string | null
  /** That of its line, for a kept batch of which the service does not say it. The app's own, since services know `shelfModelId` alone. */
  shelfModelIdOfLine?: string | null
  /** Tells the batches of a line apart. */
  orderNum: number
  /** It came from a label, not from the list. */
  scan?: boolean
  materialNo?: string
  modelName?: string
  modelSpec?: string
  stockOutCreateRelationId?: string
  inventoryTypeCode?: string
  inventoryTypeName?: string
  /** "1" once its label was scanned to make sure of it. */
  checkoutResult?: '1'
  /** Chosen on this visit. */
  stockOutSerialTemporaryStorageDomainList?: SerialNumEntry[] | null
  /** Held by the service since an earlier visit. */
  stockOutWorkSerialCommandList?: SerialNumEntry[] | null
}

/** One material of a document, with what is to leave of it now. */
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
  /** What lies at the place of the line. */
  stockQuantity?: Quantity
  shelfModelId?: string | null
  // unconfirmed: the fields of a factory
  factoryVOList?: { factoryCode: string; factoryName: string }[] | null
  supplyCode?: string
  supplyName?: string
  stockOutWorkDetailBatchVoList: StockOutBatchEntry[]
}

export interface StockOutWork {
  id?: string
  stockOutNo?: string
  stockOutWorkDetailVoList?: StockOutWorkLine[] | null
  /** The lines whose quantities the app has proposed: nobody has kept any for them. */
  proposedFor?: string[]
}

/** "draft" keeps the work for later, "confirmed" books the goods. */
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

/** A batch that leaves without a document, with what is known of it in stock. */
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

/** What was issued of one material. */
export interface StockOutDetailLine extends Partial<Place> {
  id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  alreadyStockOutQuantity?: Quantity
  stockOutQuantity?: Quantity
  status?: string
  /** The numbers of the pieces, with "," between them. */
  // unconfirmed
  serialNos?: string | null
  stockOutShelfModelVOList?:
    { batchNoStockString?: string; stockInQuantity?: Quantity; serialNoStockVOList?: { serialNo: string }[] | null }[] | null
}

/** Which stock of a material may leave with a line; levels that are left out fit every place. */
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
  // unconfirmed: the next two
  /** The weight of a small pack in grams, or how much is in a box. */
  grammage?: Quantity
  /** Small packs or boxes. */
  unitNum?: Quantity
}

export interface StockStatus {
  code: string
  // unconfirmed
  name?: string
}

export interface Supplier {
  supplyCode: string
  supplyName: string
}

/** The documents that ask for a material, by their kind. */
export interface DocumentsOfMaterial {
  type: string
  // unconfirmed
  typeName?: string
  stockOutNoList: string[]
}

interface LinePlace {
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

/** Documents by which goods leave, and what is there to leave. */
export const stockOutService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  queryOtherOutList: post<StockOutListQuery, Documents>('stock-out/query-other-out-list'),
  queryOutsourcingList: post<StockOutListQuery, Documents>('stock-out/query-outsourcing-list'),
  queryPiecemealOutList: post<StockOutListQuery, Documents>('stock-out/query-piecemeal-out-list'),
  queryScrapOutList: post<StockOutListQuery, Documents>('stock-out/query-scrap-out-list'),
  /** What goes back to suppliers. */
  getStockOutList: post<StockOutListQuery, Documents>('stock-out/query-purchase-return-list'),
  querySaleDeliveryList: post<StockOutListQuery, Documents>('stock-out/query-sale-delivery-list'),
  // unconfirmed
  queryProMatList: post<StockOutListQuery, Documents>('stock-out/query-pro-mat-list'),
  // unconfirmed
  queryVendorList: post<void, Supplier[] | null>('basic/queryVendorList'),
  // unconfirmed
  querySearchCondition: post<void, { stockOutStatusList?: StockStatus[] | null } | null>('stock-out/query-search-condition'),

  // unconfirmed: the answers of the place lists
  getWarehouseByFactoryCode: post<LinePlace, Warehouses>('stock-out/get-warehouse-by-factory-code'),
  getWarehouseByFactoryMaterialCode: post<LinePlace, Warehouses>('stock-out/get-warehouse-by-factory-material-code'),
  getShelfAreaByWarehouseCode: post<LinePlace, ShelfAreas>('stock-out/get-shelf-area-by-warehouse-code'),
  getShelfAreaByWarehouseMaterialCode: post<LinePlace, ShelfAreas>('stock-out/get-shelf-area-by-warehouse-material-code'),
  getShelfByShelfAreaCode: post<LinePlace, Shelves>('stock-out/get-shelf-by-shelf-area-code'),
  getShelfByShelfAreaMaterialCode: post<LinePlace, Shelves>('stock-out/get-shelf-by-shelf-area-material-code'),

  getbatchNos: post<BatchNosQuery, BatchInStock[] | null>('stock-out/get-batch-nos'),
  /** Where a batch lies and how much of it; asked with the whole line. */
  // unconfirmed
  queryAvailableQuantityByBatchNo: post<
    StockOutWorkLine & { batchNo: string; stilStockOutQuantity: number },
    (Partial<Place> & { availableQuantity?: Quantity }) | null
  >('stock-out/query-available-quantity-by-batch-no'),
  // unconfirmed
  getSerialNos: post<
    { batchNo?: string; stockOutCreateRelationId?: string; materialNo?: string; shelfModelId: string | null },
    SerialNumEntry[] | null
  >('stock-out/get-serial-nos'),
  // unconfirmed: the answers of the next three
  /** The factories in which a material lies. */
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
  /** A rule of the tenant: "batchFifo", whether the oldest batch has to leave first; "batchNoAuth", whether numbers may repeat. */
  getStrategySetByCode: (code: 'batchFifo' | 'batchNoAuth' = 'batchFifo') =>
    get<{ code: string }, { status?: 'Y' | 'N' } | null>('strategySet/queryOneByCode/{code}')({ code }),

  queryWorkInfo: post<{ stockOutNo: string }, StockOutWork | null>('stock-out/query-work-info'),
  /** The same with a proposal of what to take where. */
  queryWorkInfoApp: post<{ stockOutNo: string }, StockOutWork | null>('stock-out/query-work-info-app'),
  /** The work that waits for a carrier of goods. */
  // unconfirmed
  scanQueryWorkInfo: post<{ holderCode: string }, StockOutWork | null>('stock-out/scan-query-work-info'),
  queryWorkInfoAppBatch: post<Partial<StockOutWorkLine>, StockOutBatchEntry[] | null>('stock-out/query-work-info-app-batch'),
  stockOutWork: post<StockOutWorkRequest>('stock-out/stock-out-work'),
  /** Issues goods without a document. */
  // unconfirmed
  stockOrderOutWork: post<IssuedRecord>('stock-out/stock-order-out-work'),
  // unconfirmed
  stockOutQueryInfo: post<
    { stockOutNo: string },
    (StockOutDocument & { stockOutDetailVoList?: StockOutDetailLine[] | null }) | null
  >('stock-out/query-info'),
})
