import type { endpoints } from '@/api/request'
import type { Paged, PageQuestion } from './paged'

type Documents = Paged<Record<string, unknown>>

/** Documents by which goods leave, and what is there to leave. */
export const stockOutService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  queryOtherOutList: post<PageQuestion, Documents>('stock-out/query-other-out-list'),
  queryOutsourcingList: post<PageQuestion, Documents>('stock-out/query-outsourcing-list'),
  queryPiecemealOutList: post<PageQuestion, Documents>('stock-out/query-piecemeal-out-list'),
  querySaleDeliveryList: post<PageQuestion, Documents>('stock-out/query-sale-delivery-list'),
  queryScrapOutList: post<PageQuestion, Documents>('stock-out/query-scrap-out-list'),
  getStockOutList: post<PageQuestion, Documents>('stock-out/query-purchase-return-list'),

  getWarehouseByFactoryCode: post<object>('stock-out/get-warehouse-by-factory-code'),
  getWarehouseByFactoryMaterialCode: post<object>('stock-out/get-warehouse-by-factory-material-code'),
  getShelfAreaByWarehouseCode: post<object>('stock-out/get-shelf-area-by-warehouse-code'),
  getShelfAreaByWarehouseMaterialCode: post<object>('stock-out/get-shelf-area-by-warehouse-material-code'),
  getShelfByShelfAreaCode: post<object>('stock-out/get-shelf-by-shelf-area-code'),
  getShelfByShelfAreaMaterialCode: post<object>('stock-out/get-shelf-by-shelf-area-material-code'),

  getBatchNos: post<object>('stock-out/get-batch-nos'),
  getStockByMaterialNo: get<object>('stock-out/getStockByMaterialNo'),
  getStockOutData: get<object>('stock-out/getStockOutData'),
  getNum: post<object>('stock-out/get-available-quantity-by-warehouse-code'),
  getAvailableQuantity: post<object>('stock-out/getAvailableQuantity'),
  /** Whether the oldest batch has to leave first. */
  getStrategySetByCode: get<void, { status?: 'Y' | 'N' } | null>('strategySet/queryOneByCode/batchFifo'),

  queryOutWorkList: post<object>('stock-out/query-work-info'),
  queryWorkInfoApp: post<object>('stock-out/query-work-info-app'),
  queryWorkInfoAppBatch: post<object>('stock-out/query-work-info-app-batch'),
  saveOutWorkList: post<object>('stock-out/stock-out-work'),
})
