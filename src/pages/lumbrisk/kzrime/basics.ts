import type { DictionaryEntry } from '@/api/account'
import { endpoints } from '@/api/request'
import { labelledPlace, placeLists } from '@/business/warehouse/places'
import { createInventoryService, type PlaceLists, type PlaceQuestion } from '@/business/warehouse/service'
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

/** `sgType`: "templibrary" for a warehouse beside the production line. */
export interface StorageCategory {
  sgCode: string
  sgName: string
  sgType?: string
  facCode?: string
}

const { get, post } = endpoints('/ypem/ime/web', 'gatewayApi')
const quiet = { options: { load: false } }

/** What all that lumbrisk's production asks for goes back to. */
export const basics = {
  // unconfirmed
  getWorkshopFacList: post<{ facCode: 'all' }, { facList?: Factory[] | null } | null>('/basic/getWorkshopFacList', quiet),
  /** The workshops for which the user may act. */
  // unconfirmed
  getCompatibleWorkshops: post<{ status: 'Y' }, Workshop[] | null>('/basic/getCompatibleWorkshops', quiet),
  /** `propertyCode`: what stands before its first "-" is the tenant's own. */
  // unconfirmed
  queryItemPropertyList: post<{ propertyName: string }, { propertyCode?: string | null }[] | null>(
    '/basic/queryItemPropertyList',
    quiet,
  ),
  getStorageCategoryList: get<void, StorageCategory[] | null>('/kzrMeWorkOrderOperateRecord/getStorageCategoryList', quiet),
  getFacStorModelList: post<PlaceQuestion, PlaceLists | null>('/basic/getFacStorModelList'),
  getItemCatoryTreeInfo: get<void, { id: string; fullName: string }[] | null>('/basic/getItemCategoryTreeInfo'),
  getInventoryEnum: get<{ code: string }, DictionaryEntry[] | null>('/basic/getInventoryEnum', quiet),
}

/** Where material is taken from or goes back to. The labels of places are known to the warehouse alone. */
export const places: PlaceLookups = {
  ...placeLists(basics),
  find: labelledPlace(createInventoryService('/ywms/iim/web/', 'gatewayApi')),
}
