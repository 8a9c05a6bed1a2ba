import { endpoints } from '@/api/request'
import { labelledPlace, placeLists } from '@/business/warehouse/places'
import { createInventoryService, type PlaceLists, type PlaceQuery } from '@/business/warehouse/service'
import type { PlaceLookups } from '@/components/places'

const { post } = endpoints('/ipem/ime/web', 'gatewayApi')

/** Places from which production takes its material. Scanned labels are looked up in the warehouse service. */
export const places: PlaceLookups = {
  ...placeLists({ getFacStorModelList: post<PlaceQuery, PlaceLists | null>('/inventoryTask/getFacStorModelList') }),
  find: labelledPlace(createInventoryService('/iwms/iim/web/', 'gatewayApi')),
}
