import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { StockMoveMaterial } from './moves'
import type { Paged, PageParams } from './paged'

export interface ShelfStockRow extends Partial<Place> {
  id?: string
  ecid?: string
  orgcode?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  modelCategoryName?: string
  batchNo?: string
  materialProperties?: string
  shelfInfo?: string
  supplierName?: string
  stockQuantity?: number | null
  reservedQuantity?: number | null
  availableQuantity?: number | null
  auxiliaryStockQuantity?: number | null
  unitName?: string
  auxiliaryUnitName?: string
  inventoryTypeCode?: string
  /** "checking": a stock take is in progress. */
  status?: string
}

export interface ShelfStockQuery extends PageParams {
  currentPage: number
  ecid?: string
  keyWord?: string
  /** Grouping of the rows. 1: by warehouse, 2: by batch, 3: by shelf, 5: by supplier. */
  queryModel: 1 | 2 | 3 | 5
  modelCategorys?: string[]
  type: 'PURCHASE_IN'
  factoryCode?: string
  warehouseCode?: string
  shelfAreaCode?: string
  shelfCode?: string
  batchNo?: string
  supplierCode?: string
  notDisplayZeroStock?: boolean
  /** Required values of batch properties. */
  batchFieldList?: { projectCode: string; projectValue: string }[]
}

/** Property that batches can have, such as a colour. */
export interface BatchProperty {
  projectCode: string
  projectName: string
  /** "2": a number. "1" with `enumMark` 1: one of the values in `enumStr`, which are separated by ",". */
  projectType?: string | number | null
  enumMark?: string | number | null
  enumStr?: string | null
  value?: string | null
}

export interface BatchStockQuery extends PageParams {
  currentPage: number
  queryModel: 2
  notDisplayZeroStock: true
  ecid?: string
  orgcode?: string
  exactMaterialNo: string
  batchNo: string
  warehouseCode?: string
  facCode: string
  /** Warehouse that the user has selected as a filter. `warehouseCode` is the one of the stock row. */
  stock: string
  shelfAreaCode: string
  shelfCode: string
}

/** Stock of one batch at one place. */
export interface BatchStockRow extends ShelfStockRow {
  qualityStatusName?: string
  sourceBillNo?: string
  mrpNo?: string
  salesOrderNoList?: string
  orderLine?: string
  productOrderNo?: string
  consignedProcessingOrderCode?: string
  lastStockInAt?: string
  lastStockOutAt?: string
  productRequest?: string
  custCode?: string
  omMerchandiserName?: string
  performanceNo?: string
  performanceDataInfo?: string
  updatedBy?: string
  batchAttribute?: string
}

export interface ItemCategory {
  categorysCode: string
  categoryName: string
  children?: ItemCategory[] | null
}

export interface SerialQuery extends PageParams {
  shelfModelId?: string
  ecid?: string
  orgcode?: string
  status: 'confirmed'
  serialStauts: '10'
  type: 'in'
}

export const stockService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listShelfStockPage: post<ShelfStockQuery, Paged<ShelfStockRow>>('shelf-stock/list-shelf-stock-page'),
  listShelfModelPage: post<BatchStockQuery, Paged<BatchStockRow>>('shelf-model/list-shelf-model-page'),
  getItemCategoryTreeList: get<void, ItemCategory[] | null>('basic/getItemCategoryTreeInfo'),
  queryltemByShelf: post<{ batchNo: string }, StockMoveMaterial | null>('shelf-model/queryItemModelShelfByCode'),
  queryltemModellnfoByCode: post<object>('basic/queryItemModelInfoByCode'),
  /** A result without `itemCode` means that the material does not exist. */
  getItemInfoByCode: get<
    { materialNo: string },
    { itemCode?: string; itemName?: string; itemSpec?: string; availableQuantity?: number } | null
  >('basic/getItemInfoByCode'),
  getItemInfoPage: (query: object = {}) => post<object, Paged<Record<string, unknown>>>('basic/getItemInfoPage')(query),
  getWorkShops: post<object>('basic/getWorkShops'),
  // unconfirmed: the path
  listSerialNoStockPage: post<SerialQuery, Paged<{ id: string; serialNo: string }>>('shelf-stock/list-serial-no-stock-page'),
  // unconfirmed: the path
  queryListByGroupType: post<{ groupType: 2 }, BatchProperty[] | null>('basic/queryListByGroupType'),
  // unconfirmed: the path
  editShelfInfo: post<{ id: string; shelfInfo: string }>('shelf-model/edit-shelf-info'),
})
