import { emptyPlace, type Place, type PlaceLookups } from '@/components/places'
import { refuse } from '@/kit/notices/toast'
import { Refused } from '@/kit/refused'
import type { InventoryService, LabelLimits, PlaceLists, PlaceQuestion, StockMovePlaces, StorageLocation } from './service'

/** The rows of a list as a picker shows them. */
export const options = <Row>(rows: Row[] | null | undefined, value: keyof Row, label: keyof Row) =>
  (rows ?? []).map(row => ({ value: String(row[value] ?? ''), label: String(row[label] || '--') }))

/** The entries of one of the lists that the service keeps by their codes. */
export const codeList = async (service: Pick<InventoryService, 'getInventoryEnum'>, code: string) =>
  options((await service.getInventoryEnum({ code })).data, 'enCode', 'fullName')

/** The fields of a place as the lookups of labels name them. */
export const placeOf = (found: StorageLocation): Place => ({
  factoryCode: found.facCode ?? '',
  factoryName: found.facDesc ?? '',
  warehouseCode: found.sgCode ?? '',
  warehouseName: found.sgName ?? '',
  shelfAreaCode: found.subCode ?? '',
  shelfAreaName: found.subName ?? '',
  shelfCode: found.locationCode ?? '',
  shelfName: found.locationName ?? '',
})

/**
 * Finds the place of a label; `more` limits the warehouses. Some services say why there is none: `tellsWhy` passes that on to
 * the user.
 */
export function labelledPlace(service: InventoryService, more: LabelLimits = {}, tellsWhy = false): PlaceLookups['find'] {
  const find = {
    1: (sgCode: string) => service.getFacStorageBySgCode({ sgCode, ...more }),
    2: (subCode: string) => service.getFacSubStorageBySubCode({ subCode, ...more }),
    3: (locationCode: string) => service.getFacLocationByLocationCode({ locationCode, ...more }),
  }
  return async ({ code, level }) => {
    const { data, msg } = await find[level](code)
    if (!data?.length && tellsWhy && msg) {
      refuse(msg)
      throw new Refused(msg)
    }
    return data?.length ? placeOf(data[0]) : undefined
  }
}

/** The places of a service, from the factories down to the shelves. */
export function placeLists(
  service: Pick<InventoryService, 'getFacStorModelList'>,
  more: Partial<PlaceQuestion> = {},
): Omit<PlaceLookups, 'find'> {
  const ask = async (question: PlaceQuestion): Promise<PlaceLists> => (await service.getFacStorModelList(question)).data ?? {}
  return {
    factories: async () => options((await ask({ facCode: 'all' })).facList, 'facCode', 'facDesc'),
    warehouses: async ({ factoryCode }) => options((await ask({ facCode: factoryCode, ...more })).sgList, 'sgCode', 'sgName'),
    shelfAreas: async ({ factoryCode, warehouseCode }) =>
      options((await ask({ facCode: factoryCode, sgCode: warehouseCode })).subList, 'subStorageCode', 'subStorageName'),
    shelves: async ({ factoryCode, warehouseCode, shelfAreaCode }) =>
      options(
        (await ask({ facCode: factoryCode, sgCode: warehouseCode, subCode: shelfAreaCode })).locationList,
        'locationCode',
        'locationName',
      ),
  }
}

/** The same with the labels of places, which inventory services know. */
export const placeLookups = (service: InventoryService, more?: Partial<PlaceQuestion>): PlaceLookups => ({
  ...placeLists(service, more),
  find: labelledPlace(service),
})

/** The same for goods that come in: the shelves say how much lies there, which is not part of their name. */
export function placesToFill(service: InventoryService, limits: () => LabelLimits = () => ({}), tellsWhy = false): PlaceLookups {
  return {
    ...placeLookups(service),
    warehouses: place => placeLookups(service, { type: limits().type }).warehouses(place),
    async shelves({ factoryCode, warehouseCode, shelfAreaCode }) {
      const asked = { facCode: factoryCode, sgCode: warehouseCode, subCode: shelfAreaCode, locationFlag: 'Y' } as const
      const { data } = await service.getFacStorModelList(asked)
      return options(data?.locationList, 'locationCode', 'locationName').map(shelf => ({
        ...shelf,
        name: shelf.label.split('(库存数量')[0],
      }))
    },
    find: label => labelledPlace(service, limits(), tellsWhy)(label),
  }
}

/** lumbrisk and vantrel: only the warehouses that the user may work in. */
export function permittedPlaces(service: InventoryService, more: Partial<PlaceQuestion> = {}): PlaceLookups {
  const all = placeLookups(service)
  return {
    ...all,
    async warehouses({ factoryCode }) {
      const { data } = await service.getFacStorModelListByWarehouseAuth({ facCode: factoryCode, ...more })
      return options(data?.sgList, 'sgCode', 'sgName')
    },
    async find(label) {
      const place = await all.find(label)
      const permitted = place && (await service.checkWarehouseAuthor({ sgCode: place.warehouseCode })).data
      return permitted ? place : undefined
    },
  }
}

/** bremoth and pelmora: the keepers know a scanned shelf by its code. */
export const withShelfCodes = (places: PlaceLookups): PlaceLookups => ({
  ...places,
  async find(label) {
    const place = await places.find(label)
    return place && { ...place, shelfName: place.shelfName && place.shelfCode }
  },
})

/** What is proposed to those who start with the first factory. */
export async function firstFactory(places: PlaceLookups): Promise<Place> {
  const [first] = await places.factories()
  return { ...emptyPlace(), factoryCode: first?.value ?? '', factoryName: first?.label ?? '' }
}

/** The place that a document leaves or enters. What it leaves open reads "--" until another place is chosen. */
export function placeOfSide(document: StockMovePlaces, side: 'out' | 'in'): Place {
  const warehouseCode = document[`${side}WarehouseCode`] ?? ''
  const open = warehouseCode && '--'
  return {
    factoryCode: document[`${side}FactoryCode`] ?? '',
    factoryName: document[`${side}FactoryName`] ?? '',
    warehouseCode,
    warehouseName: document[`${side}WarehouseName`] ?? '',
    shelfAreaCode: document[`${side}ShelfAreaCode`] ?? '',
    shelfAreaName: document[`${side}ShelfAreaName`] || open,
    shelfCode: document[`${side}ShelfCode`] ?? '',
    shelfName: document[`${side}ShelfName`] || open,
  }
}

/** Its codes, as documents and queries are sent. */
export const sideCodes = (place: Place, side: 'out' | 'in'): StockMovePlaces => ({
  [`${side}FactoryCode`]: place.factoryCode,
  [`${side}WarehouseCode`]: place.warehouseCode,
  [`${side}ShelfAreaCode`]: place.shelfAreaCode,
  [`${side}ShelfCode`]: place.shelfCode,
})

/** The codes alone, as most queries are sent. */
export const placeCodes = ({ factoryCode, warehouseCode, shelfAreaCode, shelfCode }: Place) => ({
  factoryCode,
  warehouseCode,
  shelfAreaCode,
  shelfCode,
})

type Codes = { [Level in 'warehouseCode' | 'shelfAreaCode' | 'shelfCode']?: string | null }
const levels = ['warehouseCode', 'shelfAreaCode', 'shelfCode'] as const

/** Whether two records name the same place. */
export const isSamePlace = (one: Codes, other: Codes) =>
  !!one.warehouseCode && levels.every(level => (one[level] || '') === (other[level] || ''))

/** The same as far as both name one: a level that is left open fits every place. */
export const fitsPlace = (one: Codes, other: Codes) =>
  levels.every(level => !one[level] || !other[level] || one[level] === other[level])

/** "第一工厂/原料仓". What has no name is called by its code. */
export const warehouseText = (place: Pick<Place, 'factoryCode' | 'factoryName' | 'warehouseCode' | 'warehouseName'>) =>
  [place.factoryName || place.factoryCode, place.warehouseName || place.warehouseCode].filter(Boolean).join('/')

/** Where some stock lies. */
export const placeOfStock = (stock: Partial<Place>): Place => {
  const place = emptyPlace()
  for (const field of Object.keys(place) as (keyof Place)[]) place[field] = stock[field] ?? ''
  return place
}
