import type { endpoints } from '@/api/request'

/** "all" asks for the factories; each further code for the level below it. */
export interface PlaceQuestion {
  facCode: string
  sgCode?: string
  subCode?: string
  /** "Y": the names of shelves end in a note of their stock. */
  locationFlag?: 'Y'
  type?: string
  // unconfirmed: what it changes
  adminFlag?: 'Y'
}

export interface PlaceLists {
  facList?: { facCode: string; facDesc: string }[]
  sgList?: { sgCode: string; sgName: string }[]
  subList?: { subStorageCode: string; subStorageName: string }[]
  locationList?: { locationCode: string; locationName: string }[]
}

/** A place as the lookups of scanned labels answer it: a warehouse has the first four fields, a shelf all of them. */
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

/** Which warehouses the label of a place may name. */
export interface LabelLimits {
  /** "Y": those of suppliers and processors, "N": the others. */
  type?: 'Y' | 'N'
  notEqSgType?: 'tpw'
}

type Found = StorageLocation[] | null

// unconfirmed: all paths but the second
export const placeService = ({ post }: ReturnType<typeof endpoints>) => ({
  getFacStorModelList: post<PlaceQuestion, PlaceLists | null>('inventoryTask/getFacStorModelList'),
  /** Only the warehouses that the user may work in. */
  getFacStorModelListByWarehouseAuth: post<PlaceQuestion, PlaceLists | null>('inventoryTask/getFacStorModelListByWarehouseAuth'),
  getFacStorageBySgCode: post<{ sgCode: string } & LabelLimits, Found>('inventoryTask/getFacStorageBySgCode'),
  getFacSubStorageBySubCode: post<{ subCode: string } & LabelLimits, Found>('inventoryTask/getFacSubStorageBySubCode'),
  getFacLocationByLocationCode: post<{ locationCode: string } & LabelLimits, Found>('inventoryTask/getFacLocationByLocationCode'),
  /** Answers with the warehouse when the user may work in it. */
  checkWarehouseAuthor: post<{ sgCode: string }, StorageLocation | null>('inventoryTask/checkWarehouseAuthor'),
})
