import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { PlaceLabel } from '@/utils/readScan'
import type { Paged, PageParams, StockMoveMaterial, StockMoveRecord } from '../../service'
import type { LiveQuery } from './documents'
import type { Quantity } from './units'

/** Stock of one batch and quality at one place. */
export interface StockBatch extends StockMoveMaterial {
  itemUnitName?: string
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  inventoryTypeName?: string
  vendorName?: string
  reserveQuantity?: Quantity
  batchPropertyList?: unknown[] | null
}

interface StockBatchQuery extends PageParams, Partial<Place> {
  queryModel: 2
  notDisplayZeroStock: true
  keyWord?: string
  /** Exact batch number. */
  batchNoEq?: string
}

type BatchOfStock = Pick<Place, 'factoryCode' | 'warehouseCode'> &
  Pick<StockMoveMaterial, 'materialNo' | 'batchNo' | 'inventoryTypeCode'>

export const liveStockService = ({ post }: ReturnType<typeof endpoints>) => ({
  listStockBatches: post<StockBatchQuery, Paged<StockBatch>>('shelf-model/list-shelf-model-page'),
  stockMoveList: post<PageParams & Partial<LiveQuery>, Paged<StockMoveRecord>>('stock-move/getStockMoveList'),
  /** Returns the place of a label, by its code and level. */
  // unconfirmed: the path
  queryShelfInfo: post<{ code: string; codeType: PlaceLabel['level'] }, Partial<Place> | null>('stock-move/query-shelf-info'),
  /** Releases the reserved quantity of a batch. */
  // unconfirmed: the path
  releaseByBatchInfo: post<BatchOfStock>('stock-move/release-by-batch-info'),
})
