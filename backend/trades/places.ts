/*
 * Answers questions about the tree of factories, warehouses, areas and locations, either listing
 * what lies below a place or looking up a single code. The codes given decide the level, and the
 * result's key tells the caller which level it got. One warehouse, `closed`, is left out of the
 * authorised list and fails the authorisation check, but the plain list and lookups still return
 * it.
 */
import type { Trade } from '../factory'
import { factories, labelFields, pathOf, placeWithCode } from '../warehouse/places'

/**
 * Codes narrow from left to right: F1 alone asks for warehouses, and adding a warehouse code asks
 * for its areas.
 */
interface Question {
  facCode: string
  sgCode?: string
  subCode?: string
}

/** The list below the last code that was given. */
function lists({ facCode, sgCode, subCode }: Question) {
  if (facCode === 'all') return { facList: factories.map(({ code, name }) => ({ facCode: code, facDesc: name })) }
  const path = pathOf({ factoryCode: facCode, warehouseCode: sgCode, shelfAreaCode: subCode })
  // The last place on the path is the deepest one found. An empty path or a place with nothing
  // below gives an empty list.
  const below = path[path.length - 1]?.below ?? []
  // The first missing code decides, so an area code without a warehouse code still yields
  // warehouses.
  if (!sgCode) return { sgList: below.map(({ code, name }) => ({ sgCode: code, sgName: name })) }
  if (!subCode) return { subList: below.map(({ code, name }) => ({ subStorageCode: code, subStorageName: name })) }
  return { locationList: below.map(({ code, name }) => ({ locationCode: code, locationName: name })) }
}

/**
 * Returns a list of one place, or an empty list for an unknown code.
 */
function find(code: string) {
  const place = placeWithCode(code)
  return place ? [labelFields(place)] : []
}

/** The warehouse in which nobody may work by phone. */
const closed = 'W202'

export const places: Trade = () => ({
  'inventoryTask/getFacStorModelList': lists,
  'inventoryTask/getFacStorModelListByWarehouseAuth': (question: Question) => {
    // Only a warehouse list needs filtering; answers for other levels pass through unchanged.
    const { sgList, ...others } = lists(question)
    return sgList ? { sgList: sgList.filter(({ sgCode }) => sgCode !== closed) } : others
  },
  'inventoryTask/getFacStorageBySgCode': ({ sgCode }: { sgCode: string }) => find(sgCode),
  'inventoryTask/getFacSubStorageBySubCode': ({ subCode }: { subCode: string }) => find(subCode),
  'inventoryTask/getFacLocationByLocationCode': ({ locationCode }: { locationCode: string }) => find(locationCode),
  'inventoryTask/checkWarehouseAuthor': ({ sgCode }: { sgCode: string }) => (sgCode === closed ? null : find(sgCode)[0]),
})
