/*
 * Turns the tree of factories, warehouses, areas and shelves into the lists for choosing a place
 * step by step, and looks up single places by their code. placeLists lists the level of the first
 * code that is missing from the query and names the key of its reply after that level, so callers
 * tell the levels apart by the key. One warehouse is withheld where access is checked.
 */
import type { PlaceQuery } from '@/business/warehouse/service'
import type { Trade } from '../../factory'
import { factories, labelFields, pathOf, placeWithCode } from '../../warehouse/places'
import { sumOf } from '../../warehouse/quantities'
import type { Stock } from '../../warehouse/stock'

export const factoryList = factories.map(({ code, name }) => ({ facCode: code, facDesc: name }))

/** List of the places one level below the codes of the query. */
export function placeLists({ facCode, sgCode, subCode, locationFlag }: PlaceQuery, stock: Stock) {
  if (facCode === 'all') return { facList: factoryList }
  const path = pathOf({ factoryCode: facCode, warehouseCode: sgCode, shelfAreaCode: subCode })
  // The last element of the path is the deepest chosen place. An empty path gives an empty list.
  const below = path[path.length - 1]?.below ?? []
  // The order of these checks matters: F1 alone lists its warehouses, F1 with W102 lists the areas
  // of W102, and with an area too, its shelves follow.
  if (!sgCode) return { sgList: below.map(({ code, name }) => ({ sgCode: code, sgName: name })) }
  if (!subCode) return { subList: below.map(({ code, name }) => ({ subStorageCode: code, subStorageName: name })) }
  const quantityNote = (shelfCode: string) => {
    // Adds up the stock on the shelf over all materials. With locationFlag 'Y', a sum of 40
    // extends the name by (库存数量40).
    const quantity = sumOf(stock.at({ shelfCode }), record => record.quantity)
    return locationFlag === 'Y' ? `(库存数量${quantity})` : ''
  }
  return { locationList: below.map(({ code, name }) => ({ locationCode: code, locationName: name + quantityNote(code) })) }
}

function placesWithCode(code: string) {
  const place = placeWithCode(code)
  // The result has one element or none, so checkWarehouseAuthor gets undefined for an unknown
  // code, as opposed to null for the closed warehouse.
  return place ? [labelFields(place)] : []
}

/** A warehouse that phone users have no access to. */
const closedWarehouse = 'W202'

export const places: Trade = ({ stock }) => ({
  'inventoryTask/getFacStorModelList': (query: PlaceQuery) => placeLists(query, stock),
  // Path of the production service.
  'ime/web/basic/getFacStorModelList': (query: PlaceQuery) => placeLists(query, stock),
  'inventoryTask/getFacStorModelListByWarehouseAuth': (query: PlaceQuery) => {
    // Only the warehouse level has an sgList; replies for the other levels pass through unchanged.
    const { sgList, ...others } = placeLists(query, stock)
    return sgList ? { sgList: sgList.filter(({ sgCode }) => sgCode !== closedWarehouse) } : others
  },
  'inventoryTask/getFacStorageBySgCode': ({ sgCode }: { sgCode: string }) => placesWithCode(sgCode),
  'inventoryTask/getFacSubStorageBySubCode': ({ subCode }: { subCode: string }) => placesWithCode(subCode),
  'inventoryTask/getFacLocationByLocationCode': ({ locationCode }: { locationCode: string }) => placesWithCode(locationCode),
  'inventoryTask/checkWarehouseAuthor': ({ sgCode }: { sgCode: string }) =>
    sgCode === closedWarehouse ? null : placesWithCode(sgCode)[0],
})
