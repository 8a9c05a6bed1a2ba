import { emptyPlace, type Place, type PlaceLookups } from '@/components/places'
import { showError } from '@/kit/notices/toast'
import { ReportedError } from '@/kit/reportedError'
import type { InventoryService, LabelLimits, PlaceLists, PlaceQuery, StockMovePlaces, StorageLocation } from './service'

/** Converts rows of a service to options of a picker. */
export const options = <Row>(rows: Row[] | null | undefined, value: keyof Row, label: keyof Row) =>
  (rows ?? []).map(row => ({ value: String(row[value] ?? ''), label: String(row[label] || '--') }))

/** Options from one of the service's lists, which is identified by its code. */
export const codeList = async (service: Pick<InventoryService, 'getInventoryEnum'>, code: string) =>
  options((await service.getInventoryEnum({ code })).data, 'enCode', 'fullName')

/** Converts the result of a label lookup to a place. */
export const placeOf = (location: StorageLocation): Place => ({
  factoryCode: location.facCode ?? '',
  factoryName: location.facDesc ?? '',
  warehouseCode: location.sgCode ?? '',
  warehouseName: location.sgName ?? '',
  shelfAreaCode: location.subCode ?? '',
  shelfAreaName: location.subName ?? '',
  shelfCode: location.locationCode ?? '',
  shelfName: location.locationName ?? '',
})

/**
 * Returns a function that finds the place of a label. `more`: limits the warehouses. `canShowMessage`: whether the
 * message of the service is shown if there is no place.
 */
export function labelledPlace(service: InventoryService, more: LabelLimits = {}, canShowMessage = false): PlaceLookups['find'] {
  const find = {
    1: (sgCode: string) => service.getFacStorageBySgCode({ sgCode, ...more }),
    2: (subCode: string) => service.getFacSubStorageBySubCode({ subCode, ...more }),
    3: (locationCode: string) => service.getFacLocationByLocationCode({ locationCode, ...more }),
  }
  return async ({ code, level }) => {
    const { data, msg } = await find[level](code)
    if (!data?.length && canShowMessage && msg) {
      showError(msg)
      throw new ReportedError(msg)
    }
    return data?.length ? placeOf(data[0]) : undefined
  }
}

/** Lookups for each level of a place, from factory to shelf. */
export function placeLists(
  service: Pick<InventoryService, 'getFacStorModelList'>,
  more: Partial<PlaceQuery> = {},
): Omit<PlaceLookups, 'find'> {
  const ask = async (placeQuery: PlaceQuery): Promise<PlaceLists> => (await service.getFacStorModelList(placeQuery)).data ?? {}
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

/** Lookups for each level of a place, and for place labels. */
export const placeLookups = (service: InventoryService, more?: Partial<PlaceQuery>): PlaceLookups => ({
  ...placeLists(service, more),
  find: labelledPlace(service),
})

/**
 * Lookups for the place of received goods. The options for shelves also contain the stock, which is not part of the shelf's name.
 */
export function placesToFill(
  service: InventoryService,
  limits: () => LabelLimits = () => ({}),
  canShowMessage = false,
): PlaceLookups {
  return {
    ...placeLookups(service),
    warehouses: place => placeLookups(service, { type: limits().type }).warehouses(place),
    async shelves({ factoryCode, warehouseCode, shelfAreaCode }) {
      const shelfQuery = { facCode: factoryCode, sgCode: warehouseCode, subCode: shelfAreaCode, locationFlag: 'Y' } as const
      const { data } = await service.getFacStorModelList(shelfQuery)
      return options(data?.locationList, 'locationCode', 'locationName').map(shelf => ({
        ...shelf,
        name: shelf.label.split('(库存数量')[0],
      }))
    },
    find: label => labelledPlace(service, limits(), canShowMessage)(label),
  }
}

/** arvelin, lumbrisk and vantrel: only the warehouses in which the user may work. */
export function permittedPlaces(service: InventoryService, more: Partial<PlaceQuery> = {}): PlaceLookups {
  const allPlaces = placeLookups(service)
  return {
    ...allPlaces,
    async warehouses({ factoryCode }) {
      const { data } = await service.getFacStorModelListByWarehouseAuth({ facCode: factoryCode, ...more })
      return options(data?.sgList, 'sgCode', 'sgName')
    },
    async find(label) {
      const place = await allPlaces.find(label)
      const permitted = place && (await service.checkWarehouseAuthor({ sgCode: place.warehouseCode })).data
      return permitted ? place : undefined
    },
  }
}

/** bremoth and pelmora: a scanned shelf is shown by its code. */
export const withShelfCodes = (places: PlaceLookups): PlaceLookups => ({
  ...places,
  async find(label) {
    const place = await places.find(label)
    return place && { ...place, shelfName: place.shelfName && place.shelfCode }
  },
})

/** First factory of the list, used as default. */
export async function firstFactory(places: PlaceLookups): Promise<Place> {
  const [first] = await places.factories()
  return { ...emptyPlace(), factoryCode: first?.value ?? '', factoryName: first?.label ?? '' }
}

/**
 * Source (`out`) or destination (`in`) of a document. Missing shelf levels are shown as "--" until the user selects another
 * place.
 */
export function placeOfSide(document: StockMovePlaces, side: 'out' | 'in'): Place {
  const warehouseCode = document[`${side}WarehouseCode`] ?? ''
  const placeholder = warehouseCode && '--'
  return {
    factoryCode: document[`${side}FactoryCode`] ?? '',
    factoryName: document[`${side}FactoryName`] ?? '',
    warehouseCode,
    warehouseName: document[`${side}WarehouseName`] ?? '',
    shelfAreaCode: document[`${side}ShelfAreaCode`] ?? '',
    shelfAreaName: document[`${side}ShelfAreaName`] || placeholder,
    shelfCode: document[`${side}ShelfCode`] ?? '',
    shelfName: document[`${side}ShelfName`] || placeholder,
  }
}

/** Codes of a place, in the request fields for source or destination. */
export const sideCodes = (place: Place, side: 'out' | 'in'): StockMovePlaces => ({
  [`${side}FactoryCode`]: place.factoryCode,
  [`${side}WarehouseCode`]: place.warehouseCode,
  [`${side}ShelfAreaCode`]: place.shelfAreaCode,
  [`${side}ShelfCode`]: place.shelfCode,
})

/** Codes of a place, as most queries send them. */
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

/** Whether two places match in all levels that both contain. */
export const fitsPlace = (one: Codes, other: Codes) =>
  levels.every(level => !one[level] || !other[level] || one[level] === other[level])

/** Factory and warehouse for display, such as "第一工厂/原料仓". Codes replace missing names. */
export const warehouseText = (place: Pick<Place, 'factoryCode' | 'factoryName' | 'warehouseCode' | 'warehouseName'>) =>
  [place.factoryName || place.factoryCode, place.warehouseName || place.warehouseCode].filter(Boolean).join('/')

/** Place of a stock record. */
export const placeOfStock = (stock: Partial<Place>): Place => {
  const place = emptyPlace()
  for (const field of Object.keys(place) as (keyof Place)[]) place[field] = stock[field] ?? ''
  return place
}
