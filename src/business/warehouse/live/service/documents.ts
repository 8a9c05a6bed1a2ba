import type { endpoints } from '@/api/request'
import type { DocumentState, Paged, PageParams, StockInType, StockOutType } from '../../service'

/** Document as returned by the lists. */
export interface LiveDocument extends DocumentState {
  id: string
  stockInNo?: string
  stockOutNo?: string
  taskNo?: string
  moveNo?: string
  // unconfirmed: the fields below
  /** Name of the status, if the service returns one. */
  statusName?: string
  /** Number of the arrival that the goods belong to. */
  billNo?: string
  supplierName?: string
  supplyName?: string
  customerName?: string
  workshopName?: string
  remark?: string
  /** Warehouse in which the keeper worked when the document was opened. */
  defaultFacCode?: string
  defaultWarehouseCode?: string
}

/** "TAKE_TOCK": stock takes. "STOCK_MOVE": stock moves. */
export type LiveType = StockInType | StockOutType | 'TAKE_TOCK' | 'STOCK_MOVE'

/** Query of a list. The filters of the list are added by the names of their fields. */
export interface LiveQuery extends PageParams {
  statusList: string[]
  keyWord?: string
  /** Number from a scanned label. The service searches for it in other fields than for a typed text. */
  keyWordScan?: string
}

export interface NamedCode {
  code: string
  name: string
}

type Documents = Paged<LiveDocument>

// unconfirmed: all paths except those of purchase returns and workshops
export const documentService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listStockIn: post<LiveQuery & { type: StockInType; barcode?: string }, Documents>('stock-in/list-stock-in'),
  queryAppSaleDeliveryList: post<LiveQuery, Documents>('stock-out/query-app-sale-delivery-list'),
  queryAppProMatList: post<LiveQuery, Documents>('stock-out/query-app-pro-mat-list'),
  queryOtherOutList: post<LiveQuery, Documents>('stock-out/query-other-out-list'),
  queryPiecemealOutList: post<LiveQuery, Documents>('stock-out/query-piecemeal-out-list'),
  getStockOutList: post<LiveQuery, Documents>('stock-out/query-purchase-return-list'),
  queryOutsourceSendList: post<LiveQuery, Documents>('stock-out/query-outsource-send-list'),
  queryTransferOutList: post<LiveQuery, Documents>('stock-out/query-transfer-out-list'),
  /** `type` selects one of the two types of documents that share this path. */
  queryScrapOutList: post<LiveQuery & { type: StockOutType }, Documents>('stock-out/query-scrap-out-list'),

  /** Options for the filters of lists. */
  queryDepartmentList: get<void, NamedCode[] | null>('basic/queryDepartmentList'),
  getWorkShops: post<Record<string, never>, NamedCode[] | null>('basic/getWorkShops?workshopName='),
  queryProPickType: get<void, NamedCode[] | null>('stock-out/query-pro-pick-type'),
  querySourceTypeList: get<{ type: LiveType }, NamedCode[] | null>('basic/querySourceTypeList'),
})
