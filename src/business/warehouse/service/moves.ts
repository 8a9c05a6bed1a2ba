import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { Paged, PageParams } from './paged'

type Side<Direction extends 'out' | 'in'> = Partial<
  Record<`${Direction}${'Factory' | 'Warehouse' | 'ShelfArea' | 'Shelf'}${'Code' | 'Name'}`, string | null>
>
export type StockMovePlaces = Side<'out'> & Side<'in'>

export interface StockMoveMaterial extends Partial<Place> {
  materialNo: string
  modelName?: string
  modelSpec?: string
  /** Number of decimal places that a quantity may have. */
  unitMeasure?: number | string | null
  availableQuantity?: number | null
  /** Available quantity plus reserved quantity. */
  stockQuantity?: number | null
  /** Set if the record is the stock of a single batch. */
  batchNo?: string
  inventoryTypeCode?: string
  auxiliaryStockQuantity?: number | null
  auxiliaryUnitMeasure?: number | string | null
  /** Number of auxiliary units in one main unit. */
  coefficient?: number | string | null
  /** "1": the main quantity is computed from the auxiliary quantity. */
  fixedUnit?: string | number
  stockAvailableQuantity?: number | null
}

export interface StockMoveRecord extends StockMovePlaces {
  id: string
  moveNo: string
  /** A move in status "newing" can still be changed. */
  status: string
  statusName?: string
  moveDate?: string
  remark?: string
  consigneeId?: string
  moveDetailList?: StockMoveDetail[] | null
}

export interface StockMoveDetail
  extends StockMovePlaces, Omit<StockMoveMaterial, 'materialNo' | 'modelName' | 'modelSpec' | 'factoryCode'> {
  id?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  itemCategory?: string
  moveQuantity?: number | string
  auxiliaryMoveQuantity?: number | string
}

export interface StockMoveCreate extends StockMovePlaces {
  moveNo?: string
  moveDetailList: StockMoveDetail[]
  moveDate: string
  remark: string
  status: string
  consigneeId?: string
}

export interface StockMoveListQuery extends PageParams, StockMovePlaces {
  currentPage: number
  moveNo: string
  startBillDate: string
  endBillDate: string
}

export interface StockMoveItemQuery extends StockMovePlaces, Partial<Place> {
  currentPage: number
  pageNo?: number
  pageSize: number
  keyWord?: string
  barcode?: string
  /** Number of a scanned batch, which has to match exactly. */
  batchNoEq?: string
}

export const moveService = ({ post }: ReturnType<typeof endpoints>) => ({
  stockMoveList: post<StockMoveListQuery, Paged<StockMoveRecord>>('stock-move/getStockMoveList'),
  queryStockMove: post<{ moveNo: string }, StockMoveRecord | null>('stock-move/query-stock-move'),
  cerateStockMoveInfo: post<StockMoveCreate>('stock-move/cerateStockMoveInfo'),
  cerateAppStockMoveInfo: post<StockMoveCreate>('stock-move/app/cerateStockMoveInfo'),
  updateStockMove: post<StockMoveCreate>('stock-move/update-stock-move'),
  deleteStockMove: post<{ ids: string[] }>('stock-move/delete-stock-move'),
  deleteStockMoveDetail: post<{ detailIds: string[] }>('stock-move/delete-stock-move-detail'),
  queryItemByFactory: post<StockMoveItemQuery, Paged<StockMoveMaterial>>('stock-move/queryItemByFactory'),
  /** Stock of a scanned material or batch in a warehouse. */
  queryStockMoveItem: post<{ itemCode?: string; batchNo?: string; outWarehouseCode: string }, StockMoveMaterial | null>(
    'stock-move/app/queryItemInfo',
  ),
})
