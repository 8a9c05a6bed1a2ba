import type { DictionaryEntry } from '@/api/account'
import { endpoints } from '@/api/request'
import { labelledPlace, placeLists } from '@/business/warehouse/places'
import { createInventoryService, type PlaceLists, type PlaceQuery } from '@/business/warehouse/service'
import type { PlaceLookups } from '@/components/places'

export interface Factory {
  facCode: string
  facDesc: string
}

export interface Workshop {
  facCode: string
  workshopCode: string
  workshopDesc: string
}

/** `sgType`: "templibrary" for a line-side warehouse. */
export interface StorageCategory {
  sgCode: string
  sgName: string
  sgType?: string
  facCode?: string
}

const { get, post } = endpoints('/ypem/ime/web', 'gatewayApi')
const withoutIndicator = { options: { load: false } }

/** Basic data for the production pages of lumbrisk. */
export const basics = {
  // unconfirmed: the path
  getWorkshopFacList: post<{ facCode: 'all' }, { facList?: Factory[] | null } | null>(
    '/basic/getWorkshopFacList',
    withoutIndicator,
  ),
  /** Workshops that the user can select. */
  // unconfirmed: the path
  getCompatibleWorkshops: post<{ status: 'Y' }, Workshop[] | null>('/basic/getCompatibleWorkshops', withoutIndicator),
  /** `propertyCode`: the part before the first "-" is the prefix of the tenant. */
  // unconfirmed: the path
  queryItemPropertyList: post<{ propertyName: string }, { propertyCode?: string | null }[] | null>(
    '/basic/queryItemPropertyList',
    withoutIndicator,
  ),
  getStorageCategoryList: get<void, StorageCategory[] | null>(
    '/kzrMeWorkOrderOperateRecord/getStorageCategoryList',
    withoutIndicator,
  ),
  getFacStorModelList: post<PlaceQuery, PlaceLists | null>('/basic/getFacStorModelList'),
  getItemCatoryTreeInfo: get<void, { id: string; fullName: string }[] | null>('/basic/getItemCategoryTreeInfo'),
  getInventoryEnum: get<{ code: string }, DictionaryEntry[] | null>('/basic/getInventoryEnum', withoutIndicator),
}

/** Storage places for issuing and returning material. Their labels are looked up in the warehouse service. */
export const places: PlaceLookups = {
  ...placeLists(basics),
  find: labelledPlace(createInventoryService('/ywms/iim/web/', 'gatewayApi')),
}
