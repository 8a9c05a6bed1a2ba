/** Place in the warehouses of a factory, as far down as it is known. Levels that are not selected are empty. */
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

/** Fields of a place. They are selected one after the other, and have no meaning alone. */
export const placeLevels = Object.keys(emptyPlace()) as (keyof Place)[]

type Below = Pick<Place, 'warehouseName' | 'shelfAreaName' | 'shelfName'>
const nameOrDashes = (name: unknown) => name || '--'

/** Warehouse, shelf area and shelf of a record: "成品仓/A区/--". */
export const placeText = (place: { [Name in keyof Below]?: string | null }, separator = '/') =>
  [place.warehouseName, place.shelfAreaName, place.shelfName].map(nameOrDashes).join(separator)

/**
 * Warehouse, shelf area and shelf as far as they are selected: "成品仓/A区". Empty without a warehouse. A level without a name is
 * shown as "--".
 */
export const chosenPlaceText = (place: Place) =>
  [
    [place.warehouseCode, place.warehouseName],
    [place.shelfAreaCode, place.shelfAreaName],
    [place.shelfCode, place.shelfName],
  ]
    .filter(([code, name]) => code || name)
    .map(([, name]) => nameOrDashes(name))
    .join('/')
