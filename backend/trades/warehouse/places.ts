import type { PlaceQuestion } from '@/business/warehouse/service'
import type { Trade } from '../../factory'
import { factories, labelFields, pathOf, placeWithCode } from '../../warehouse/places'
import { sumOf } from '../../warehouse/quantities'
import type { Stock } from '../../warehouse/stock'

export const factoryList = factories.map(({ code, name }) => ({ facCode: code, facDesc: name }))

/** The list below the last code that was given. */
export function placeLists({ facCode, sgCode, subCode, locationFlag }: PlaceQuestion, stock: Stock) {
  if (facCode === 'all') return { facList: factoryList }
  const path = pathOf({ factoryCode: facCode, warehouseCode: sgCode, shelfAreaCode: subCode })
  const below = path[path.length - 1]?.below ?? []
  if (!sgCode) return { sgList: below.map(({ code, name }) => ({ sgCode: code, sgName: name })) }
  if (!subCode) return { subList: below.map(({ code, name }) => ({ subStorageCode: code, subStorageName: name })) }
  const note = (shelfCode: string) => {
    const quantity = sumOf(stock.at({ shelfCode }), record => record.quantity)
    return locationFlag === 'Y' ? `(库存数量${quantity})` : ''
  }
  return { locationList: below.map(({ code, name }) => ({ locationCode: code, locationName: name + note(code) })) }
}

function find(code: string) {
  const place = placeWithCode(code)
  return place ? [labelFields(place)] : []
}

/** The warehouse in which nobody may work by phone. */
const closed = 'W202'

export const places: Trade = ({ stock }) => ({
  'inventoryTask/getFacStorModelList': (question: PlaceQuestion) => placeLists(question, stock),
  // Production asks its own service.
  'ime/web/basic/getFacStorModelList': (question: PlaceQuestion) => placeLists(question, stock),
  'inventoryTask/getFacStorModelListByWarehouseAuth': (question: PlaceQuestion) => {
    const { sgList, ...others } = placeLists(question, stock)
    return sgList ? { sgList: sgList.filter(({ sgCode }) => sgCode !== closed) } : others
  },
  'inventoryTask/getFacStorageBySgCode': ({ sgCode }: { sgCode: string }) => find(sgCode),
  'inventoryTask/getFacSubStorageBySubCode': ({ subCode }: { subCode: string }) => find(subCode),
  'inventoryTask/getFacLocationByLocationCode': ({ locationCode }: { locationCode: string }) => find(locationCode),
  'inventoryTask/checkWarehouseAuthor': ({ sgCode }: { sgCode: string }) => (sgCode === closed ? null : find(sgCode)[0]),
})
