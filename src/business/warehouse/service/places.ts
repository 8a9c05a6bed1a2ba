import type { endpoints } from '@/api/request'

/**
 * Query for the places of one level: `facCode` "all" returns the factories, and each further code the places one level deeper.
 */
export interface PlaceQuery {
  facCode: string
  sgCode?: string
  subCode?: string
  /** "Y": the shelf names end with the stock quantity. */
  locationFlag?: 'Y'
  type?: string
  // unconfirmed: the effect of `adminFlag`
  adminFlag?: 'Y'
}

export interface PlaceLists {
  facList?: { facCode: string; facDesc: string }[]
  sgList?: { sgCode: string; sgName: string }[]
  subList?: { subStorageCode: string; subStorageName: string }[]
  locationList?: { locationCode: string; locationName: string }[]
}

/** Result of looking up a scanned place label. A warehouse has the first four fields, a shelf has all of them. */
export interface StorageLocation {
  facCode?: string
  facDesc?: string
  sgCode?: string
  sgName?: string
  subCode?: string
  subName?: string
  locationCode?: string
  locationName?: string
}

/** Limits the warehouses that a place label may refer to. */
export interface LabelLimits {
  /** "Y": only warehouses of suppliers and processors, "N": all others. */
  type?: 'Y' | 'N'
  notEqSgType?: 'tpw'
}

type StorageLocations = StorageLocation[] | null

// unconfirmed: all paths except that of `getFacStorModelListByWarehouseAuth`
export const placeService = ({ post }: ReturnType<typeof endpoints>) => ({
  getFacStorModelList: post<PlaceQuery, PlaceLists | null>('inventoryTask/getFacStorModelList'),
  /** Returns only the warehouses in which the user may work. */
  getFacStorModelListByWarehouseAuth: post<PlaceQuery, PlaceLists | null>('inventoryTask/getFacStorModelListByWarehouseAuth'),
  getFacStorageBySgCode: post<{ sgCode: string } & LabelLimits, StorageLocations>('inventoryTask/getFacStorageBySgCode'),
  getFacSubStorageBySubCode: post<{ subCode: string } & LabelLimits, StorageLocations>('inventoryTask/getFacSubStorageBySubCode'),
  getFacLocationByLocationCode: post<{ locationCode: string } & LabelLimits, StorageLocations>(
    'inventoryTask/getFacLocationByLocationCode',
  ),
  /** Returns the warehouse if the user may work in it. */
  checkWarehouseAuthor: post<{ sgCode: string }, StorageLocation | null>('inventoryTask/checkWarehouseAuthor'),
})
