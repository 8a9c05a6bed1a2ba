import type { endpoints } from '@/api/request'
import type { DocumentState, Paged, PageQuestion, StockInType, StockOutType } from '../../service'

/** A document as the lists show it. */
export interface LiveDocument extends DocumentState {
  id: string
  stockInNo?: string
  stockOutNo?: string
  taskNo?: string
  moveNo?: string
  // unconfirmed: the fields below
  /** The name of its state, where the service has one. */
  statusName?: string
  /** The arrival that the goods came with. */
  billNo?: string
  supplierName?: string
  supplyName?: string
  customerName?: string
  workshopName?: string
  remark?: string
  /** The warehouse in which the keeper worked when he opened it. */
  defaultFacCode?: string
  defaultWarehouseCode?: string
}

/** The last two: a stock take, and a move of stock. */
export type LiveType = StockInType | StockOutType | 'TAKE_TOCK' | 'STOCK_MOVE'

/** Beside these the filters of the list, each by the name of its field. */
export interface LiveQuery extends PageQuestion {
  statusList: string[]
  keyWord?: string
  /** A number from a label, searched in other fields than a typed text. */
  keyWordScan?: string
}

export interface NamedCode {
  code: string
  name: string
}

type Documents = Paged<LiveDocument>

// unconfirmed: all paths but those of the purchase returns and the workshops
export const documentService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listStockIn: post<LiveQuery & { type: StockInType; barcode?: string }, Documents>('stock-in/list-stock-in'),
  queryAppSaleDeliveryList: post<LiveQuery, Documents>('stock-out/query-app-sale-delivery-list'),
  queryAppProMatList: post<LiveQuery, Documents>('stock-out/query-app-pro-mat-list'),
  queryOtherOutList: post<LiveQuery, Documents>('stock-out/query-other-out-list'),
  queryPiecemealOutList: post<LiveQuery, Documents>('stock-out/query-piecemeal-out-list'),
  getStockOutList: post<LiveQuery, Documents>('stock-out/query-purchase-return-list'),
  queryOutsourceSendList: post<LiveQuery, Documents>('stock-out/query-outsource-send-list'),
  queryTransferOutList: post<LiveQuery, Documents>('stock-out/query-transfer-out-list'),
  /** The type tells the two kinds apart that share it. */
  queryScrapOutList: post<LiveQuery & { type: StockOutType }, Documents>('stock-out/query-scrap-out-list'),

  /** What lists can be narrowed by. */
  queryDepartmentList: get<void, NamedCode[] | null>('basic/queryDepartmentList'),
  getWorkShops: post<Record<string, never>, NamedCode[] | null>('basic/getWorkShops?workshopName='),
  queryProPickType: get<void, NamedCode[] | null>('stock-out/query-pro-pick-type'),
  querySourceTypeList: get<{ type: LiveType }, NamedCode[] | null>('basic/querySourceTypeList'),
})
