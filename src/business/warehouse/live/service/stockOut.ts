import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { QuantityPair, Quantity, Units } from './units'

type Codes = Pick<Place, 'factoryCode' | 'warehouseCode'> & Partial<Pick<Place, 'shelfAreaCode' | 'shelfCode'>>
type Shelf = Partial<Pick<Place, 'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName'>>

/** Quantity to issue from one batch. The service keeps it until the document is posted. */
export interface StockOutEntry extends Shelf, QuantityPair {
  stockOutBatchNoStockId: string
  batchNo?: string
  inventoryTypeCode?: string | null
}

/**
 * Line of a document: one material with its entries. These are batches, or a quantity without batches, whose id is in
 * `stockTempStorageId`.
 */
export interface StockOutLine extends Shelf, Units {
  /** Sent in requests as `stockOutCreateRelationId` or `createRelationId`. */
  id: string
  stockOutId: string
  stockOutDetailId: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  /** Requested quantity, quantity issued before, and remaining quantity. */
  stockOutQuantity?: Quantity
  alreadyStockOutQuantity?: Quantity
  waitOutQuantity?: Quantity
  waitOutAuxiliaryQuantity?: Quantity
  stockTempStorageId?: string | null
  temporaryStorageStockOutQuantity?: Quantity
  auxiliaryQuantity?: Quantity
  stockOutWorkDetailBatchVoList?: StockOutEntry[] | null
  /** Warehouse of the processor that the goods are sent to. */
  osWarehouseCode?: string | null
  batchControl?: string | null
}

export interface LiveStockOutWork {
  outQuantityTotal?: Quantity
  auxiliaryOutQuantityTotal?: Quantity
  stockOutWorkDetailVoList?: StockOutLine[] | null
  /** Proposed warehouse of the processor. */
  defaultOsFactoryCode?: string
  defaultOsFactoryName?: string
  defaultOsWarehouseCode?: string
  defaultOsWarehouseName?: string
}

/** Stock of a batch on one shelf. Identified by batch number, inventory type, shelf area and shelf. */
export interface BatchAtPlace extends Shelf {
  batchNo: string
  inventoryTypeCode?: string | null
  availableQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
  stockInDate?: string
}

type ProposedBatch = Shelf & QuantityPair & { batchNo: string; inventoryTypeCode?: string | null }

export interface StockOutBatchCommand extends Shelf, QuantityPair {
  /** Id of a stored entry. Empty for a new entry. */
  stockOutBatchNoStockId: string
  batchNo?: string
  inventoryTypeCode?: string | null
}

/** Request body for storing a quantity without batches. */
export interface StockTempStorage extends Codes {
  osWarehouseCode?: string | null
  stockOutId: string
  stockOutDetailId: string
  stockOutCreateRelationId: string
  /** Empty for a new entry. */
  stockTempStorageId: string
  currentQuantity: Quantity
  auxiliaryCurrentQuantity: Quantity
}

export interface StockOutLineCommand extends Codes {
  osWarehouseCode?: string | null
  currentQuantity: Quantity
  auxiliaryQuantity: Quantity
  materialNo: string
  stockOutId: string
  stockOutDetailId: string
  stockOutCreateRelationId: string
  stockOutWorkBatchCommandList: StockOutEntry[]
}

export interface LiveStockOutRequest {
  stockOutId: string
  operationType: 'confirmed'
  stockOutNo?: string
  stockOutWorkDetailCommandList: StockOutLineCommand[]
}

/** Stock at a place, in both units. */
export interface StockAtPlace {
  stockQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
}

type MaterialAt = Codes & { materialNo: string }
interface StockOutWorkQuery {
  stockOutNo?: string
  defaultFacCode?: string
  defaultWarehouseCode?: string
}

/** Scanned batch that can be issued with a document. */
export interface ScannedIssue extends Shelf, Units, QuantityPair {
  materialNo: string
  batchNo?: string
  applyQuantity?: Quantity
  auxiliaryApplyQuantity?: Quantity
  inventoryTypeName?: string
  inventoryTypeCode?: string | null
  osWarehouseCode?: string | null
}

/** Requests for stock-out documents. The service keeps each entry, by document and warehouse, until the document is posted. */
// unconfirmed: all paths
export const liveStockOutService = ({ post }: ReturnType<typeof endpoints>) => ({
  /** A transfer has no lines if another warehouse has to issue it. */
  queryWorkInfo: post<StockOutWorkQuery, LiveStockOutWork | null>('stock-out/query-work-info'),
  /** "0": lines with entries, "1": lines still to be issued. */
  queryStockOutPendingWorkDetail: post<StockOutWorkQuery & { dataType: '0' | '1' }, StockOutLine[] | null>(
    'stock-out/query-stock-out-pending-work-detail',
  ),
  stockOutWork: post<LiveStockOutRequest>('stock-out/stock-out-work'),
  /** Releases the quantities reserved for lines. */
  updateAndReleaseReservedQuantity: post<{
    stockOutId: string
    stockOutWorkDetailCommandList: (Codes & { materialNo: string; stockOutCreateRelationId: string })[]
  }>('stock-out/update-and-release-reserved-quantity'),

  /** Stores all batches of a line. */
  addStockOutPendingData: post<
    MaterialAt & {
      osWarehouseCode?: string | null
      stockOutId: string
      stockOutDetailId: string
      stockOutCreateRelationId: string
      stockBatchNoTempCommandList: StockOutBatchCommand[]
    }
  >('stock-out/add-stock-out-pending-data'),
  updateOrSaveStockTemp: post<StockTempStorage>('stock-out/update-or-save-stock-temp'),
  updateOrSaveSingleBatchNoTemp: post<Codes & QuantityPair & { stockOutBatchNoStockId: string; osWarehouseCode?: string | null }>(
    'stock-out/update-or-save-single-batch-no-temp',
  ),
  /** Deletes a batch, or a quantity without batches. */
  deleteStockTemp: post<
    ({ stockOutBatchNoStockId: string } | { stockTempStorageId?: string | null }) & { osWarehouseCode?: string | null }
  >('stock-out/delete-stock-temp'),

  /** Returns a scanned batch. Its material determines the lines with which it can be issued. */
  queryOutBatchInfo: post<
    Codes & { warehouseName?: string; stockOutId: string; batchNo: string; materialNo?: string },
    ScannedIssue | null
  >('stock-out/query-out-batch-info'),
  saveScannedBatch: post<
    MaterialAt &
      QuantityPair & {
        osWarehouseCode?: string | null
        batchNo: string
        stockOutId: string
        inventoryTypeCode: string | null
        createRelationIdList: string[]
      }
  >('stock-out-app/update-or-save-single-batch-no-temp'),

  getAppBatchNos: post<MaterialAt, BatchAtPlace[] | null>('stock-out/get-app-batch-nos'),
  /** Recommended batches for a line, with their quantities. */
  queryRecommendBatchNoInfo: post<
    MaterialAt &
      Pick<Units, 'auxiliaryUnitMeasure' | 'coefficient'> & {
        stockOutId: string
        createRelationId: string
        batchControl?: string | null
      },
    ProposedBatch[] | null
  >('stock-out/query-recommend-batch-no-info'),
  queryInventoryTypeList: post<MaterialAt & { batchNo?: string }, { code: string; name: string }[] | null>(
    'stock-out/query-inventory-type-list',
  ),
  /** Stock at a place. */
  queryQuantityInfo: post<MaterialAt & { batchNo?: string; inventoryTypeCode?: string | null }, StockAtPlace | null>(
    'stock-out/query-quantity-info',
  ),
  /** Quantity that may be issued with a document. */
  queryValidStockOutQuantity: post<
    MaterialAt & {
      stockOutId: string
      createRelationId: string
      batchInfoQueryVOList: { batchNo: string; inventoryTypeCode: string | null }[]
      callFromAppFlag: 'Y'
    },
    { validStockOutQuantity?: Quantity } | null
  >('stock-out/query-valid-stock-out-quantity'),
  /** Quantity of a material that the document still requires. */
  queryWaitOutQuantity: post<MaterialAt & { stockOutId: string }, { waitOutQuantity?: Quantity } | null>(
    'stock-out/query-wait-out-quantity',
  ),
  /** Whether the quantity may exceed the requested one. `percent`: allowed excess; 0 means none. */
  verifyOverInOutQuantity: post<
    { compareQuantity: Quantity; stockQuantity: Quantity; type: 'PRODUCTION_OUT' },
    { verifyPassed?: boolean; percent?: number | string } | null
  >('stock-out/verify-over-in-out-quantity'),

  /** Returns the place of a label, if it is in the warehouse. */
  queryShelfSingle: post<{ warehouseCode: string; shelfCode: string }, Shelf | null>('stock-out/query-shelf-single'),
  queryShelfAreaSingle: post<{ warehouseCode: string; shelfAreaCode: string }, Shelf | null>('stock-out/query-shelf-area-single'),
})
