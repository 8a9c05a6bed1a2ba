import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { Paged, PageParams } from './paged'

/** Material that can be added to a manually entered document, with its storage place if it has one. */
export interface InventoryItem extends Partial<Place> {
  id?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  unitCode?: string
  unitName?: string
  unitMeasure?: number | string | null
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  auxiliaryUnitMeasure?: number | string | null
  coefficient?: number | string | null
  fixedUnit?: string | number
  availableQuantityForItemAdd?: number | null
  stockOutNo?: string
}

/** Filters of the material list. */
// unconfirmed: the field names `itemCategorysCode` and `materialsType`
export interface MaterialFilters {
  itemCategorysCode?: string
  materialsType?: string
  /** Factory in which the materials are stored. */
  factoryCode?: string
  warehouseCode?: string
}

export interface InventoryItemQuery extends MaterialFilters {
  type: 'OTHER_IN' | 'OTHER_OUT'
  keyWord?: string
  paginationVO: PageParams & { currentPage: number }
}

export interface MaterialProperty {
  propertyCode: string
  propertyName: string
}

export const materialService = ({ post }: ReturnType<typeof endpoints>) => ({
  queryItemInfo: post<InventoryItemQuery, Paged<InventoryItem>>('inventoryTask/queryItemInfo'),
  queryItemPropertyList: post<{ propertyName?: string }, MaterialProperty[] | null>('inventoryTask/queryItemPropertyList'),
})
