import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { Counted, Quantity, Units } from './units'

type Codes = Pick<Place, 'factoryCode' | 'warehouseCode'> & Partial<Pick<Place, 'shelfAreaCode' | 'shelfCode'>>
type Shelf = Partial<Pick<Place, 'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName'>>

/** What is to leave of one batch; the service keeps it until the document is posted. */
export interface StockOutEntry extends Shelf, Counted {
  stockOutBatchNoStockId: string
  batchNo?: string
  inventoryTypeCode?: string | null
}

/** One material of a document, with what is to leave of it: batches, or a plain quantity, which has its id in `stockTempStorageId`. */
export interface StockOutLine extends Shelf, Units {
  /** Sent back as `stockOutCreateRelationId` or `createRelationId`. */
  id: string
  stockOutId: string
  stockOutDetailId: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  /** Asked for, issued by earlier work, and still to be issued. */
  stockOutQuantity?: Quantity
  alreadyStockOutQuantity?: Quantity
  waitOutQuantity?: Quantity
  waitOutAuxiliaryQuantity?: Quantity
  stockTempStorageId?: string | null
  temporaryStorageStockOutQuantity?: Quantity
  auxiliaryQuantity?: Quantity
  stockOutWorkDetailBatchVoList?: StockOutEntry[] | null
  /** The processor's warehouse that the goods are sent to. */
  osWarehouseCode?: string | null
  batchControl?: string | null
}

export interface LiveStockOutWork {
  outQuantityTotal?: Quantity
  auxiliaryOutQuantityTotal?: Quantity
  stockOutWorkDetailVoList?: StockOutLine[] | null
  /** Where the goods for a processor are proposed to go. */
  defaultOsFactoryCode?: string
  defaultOsFactoryName?: string
  defaultOsWarehouseCode?: string
  defaultOsWarehouseName?: string
}

/** A batch as it lies at one place. The four codes name it together. */
export interface BatchAtPlace extends Shelf {
  batchNo: string
  inventoryTypeCode?: string | null
  availableQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
  stockInDate?: string
}

type ProposedBatch = Shelf & Counted & { batchNo: string; inventoryTypeCode?: string | null }

export interface StockOutBatchCommand extends Shelf, Counted {
  /** Of a stored one, else an empty text. */
  stockOutBatchNoStockId: string
  batchNo?: string
  inventoryTypeCode?: string | null
}

/** A plain quantity as it is stored. */
export interface StockTempStorage extends Codes {
  osWarehouseCode?: string | null
  stockOutId: string
  stockOutDetailId: string
  stockOutCreateRelationId: string
  /** Empty for a new one. */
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

/** How much of a batch lies at a place. */
export interface LyingQuantity {
  stockQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
}

type MaterialAt = Codes & { materialNo: string }
interface WorkQuestion {
  stockOutNo?: string
  defaultFacCode?: string
  defaultWarehouseCode?: string
}

/** A scanned batch as it may leave with a document. */
export interface ScannedIssue extends Shelf, Units, Counted {
  materialNo: string
  batchNo?: string
  applyQuantity?: Quantity
  auxiliaryApplyQuantity?: Quantity
  inventoryTypeName?: string
  inventoryTypeCode?: string | null
  osWarehouseCode?: string | null
}

/** Documents by which goods leave: the service keeps each entry, by document and warehouse, until the document is posted. */
// unconfirmed: all paths
export const liveStockOutService = ({ post }: ReturnType<typeof endpoints>) => ({
  /** A transfer has no lines where another warehouse issues it. */
  queryWorkInfo: post<WorkQuestion, LiveStockOutWork | null>('stock-out/query-work-info'),
  /** "0": what was entered, "1": what is still to be issued. */
  queryStockOutPendingWorkDetail: post<WorkQuestion & { dataType: '0' | '1' }, StockOutLine[] | null>(
    'stock-out/query-stock-out-pending-work-detail',
  ),
  stockOutWork: post<LiveStockOutRequest>('stock-out/stock-out-work'),
  /** Gives up what is reserved for lines. */
  updateAndReleaseReservedQuantity: post<{
    stockOutId: string
    stockOutWorkDetailCommandList: (Codes & { materialNo: string; stockOutCreateRelationId: string })[]
  }>('stock-out/update-and-release-reserved-quantity'),

  /** The batches of a line, all at once. */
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
  updateOrSaveSingleBatchNoTemp: post<Codes & Counted & { stockOutBatchNoStockId: string; osWarehouseCode?: string | null }>(
    'stock-out/update-or-save-single-batch-no-temp',
  ),
  /** Takes a batch, or a plain quantity. */
  deleteStockTemp: post<
    ({ stockOutBatchNoStockId: string } | { stockTempStorageId?: string | null }) & { osWarehouseCode?: string | null }
  >('stock-out/delete-stock-temp'),

  /** A scanned batch: its material says with which of the lines it leaves. */
  queryOutBatchInfo: post<
    Codes & { warehouseName?: string; stockOutId: string; batchNo: string; materialNo?: string },
    ScannedIssue | null
  >('stock-out/query-out-batch-info'),
  saveScannedBatch: post<
    MaterialAt &
      Counted & {
        osWarehouseCode?: string | null
        batchNo: string
        stockOutId: string
        inventoryTypeCode: string | null
        createRelationIdList: string[]
      }
  >('stock-out-app/update-or-save-single-batch-no-temp'),

  getAppBatchNos: post<MaterialAt, BatchAtPlace[] | null>('stock-out/get-app-batch-nos'),
  /** The batches that should leave with a line, and how much of each. */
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
  /** What lies at a place. */
  queryQuantityInfo: post<MaterialAt & { batchNo?: string; inventoryTypeCode?: string | null }, LyingQuantity | null>(
    'stock-out/query-quantity-info',
  ),
  /** How much of it may leave with a document. */
  queryValidStockOutQuantity: post<
    MaterialAt & {
      stockOutId: string
      createRelationId: string
      batchInfoQueryVOList: { batchNo: string; inventoryTypeCode: string | null }[]
      callFromAppFlag: 'Y'
    },
    { validStockOutQuantity?: Quantity } | null
  >('stock-out/query-valid-stock-out-quantity'),
  /** How much of it the document still asks for. */
  queryWaitOutQuantity: post<MaterialAt & { stockOutId: string }, { waitOutQuantity?: Quantity } | null>(
    'stock-out/query-wait-out-quantity',
  ),
  /** Whether more may be issued than was asked for: "percent" more, or with 0 nothing. */
  verifyOverInOutQuantity: post<
    { compareQuantity: Quantity; stockQuantity: Quantity; type: 'PRODUCTION_OUT' },
    { verifyPassed?: boolean; percent?: number | string } | null
  >('stock-out/verify-over-in-out-quantity'),

  /** The place of a label, if it lies in the warehouse. */
  queryShelfSingle: post<{ warehouseCode: string; shelfCode: string }, Shelf | null>('stock-out/query-shelf-single'),
  queryShelfAreaSingle: post<{ warehouseCode: string; shelfAreaCode: string }, Shelf | null>('stock-out/query-shelf-area-single'),
})
