/** A place in the warehouses of a factory, as far down as it is known. A level that is not chosen is an empty text. */
export type Place = Record<`${'factory' | 'warehouse' | 'shelfArea' | 'shelf'}${'Code' | 'Name'}`, string>

export const emptyPlace = (): Place => ({
  factoryCode: '',
  factoryName: '',
  warehouseCode: '',
  warehouseName: '',
  shelfAreaCode: '',
  shelfAreaName: '',
  shelfCode: '',
  shelfName: '',
})

/** All of them are chosen one after the other, and say nothing alone. */
export const placeLevels = Object.keys(emptyPlace()) as (keyof Place)[]

type Below = Pick<Place, 'warehouseName' | 'shelfAreaName' | 'shelfName'>
const named = (name: unknown) => name || '--'

/** Warehouse, shelf area and shelf of a record: "成品仓/A区/--". */
export const placeText = (place: { [Name in keyof Below]?: string | null }, separator = '/') =>
  [place.warehouseName, place.shelfAreaName, place.shelfName].map(named).join(separator)

/** The same as far as it was chosen: "成品仓/A区"; nothing without a warehouse. What a document left open has the name "--". */
export const chosenPlaceText = (place: Place) =>
  [
    [place.warehouseCode, place.warehouseName],
    [place.shelfAreaCode, place.shelfAreaName],
    [place.shelfCode, place.shelfName],
  ]
    .filter(([code, name]) => code || name)
    .map(([, name]) => named(name))
    .join('/')
