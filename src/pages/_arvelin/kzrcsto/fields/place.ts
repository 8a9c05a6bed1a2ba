import { placeText, type Place } from '@/components/places'
import type { LevelNode } from '@/components/choices/levels'

/** The place of a factory's warehouse, shelf area and shelf, as far as they are known. */
export const placeInFactory = (
  { factoryCode, factoryName }: Pick<Place, 'factoryCode' | 'factoryName'>,
  [warehouse, area, shelf]: (LevelNode | undefined)[] = [],
): Place => ({
  factoryCode,
  factoryName,
  warehouseCode: warehouse?.value ?? '',
  warehouseName: warehouse?.label ?? '',
  shelfAreaCode: area?.value ?? '',
  shelfAreaName: area?.label ?? '',
  shelfCode: shelf?.value ?? '',
  shelfName: shelf?.label ?? '',
})

/** What this service calls the fields of a place. */
const names: [keyof Place, string][] = [
  ['factoryName', 'factoryName'],
  ['factoryCode', 'factoryCode'],
  ['warehouseName', 'warehouseName'],
  ['warehouseCode', 'warehouseCode'],
  ['shelfAreaName', 'warehouseAreaName'],
  ['shelfAreaCode', 'warehouseAreaCode'],
  ['shelfName', 'warehouseSpaceName'],
  ['shelfCode', 'warehouseSpaceCode'],
]

export const placeFields = (place: Place) => Object.fromEntries(names.map(([own, sent]) => [sent, place[own]]))

export const placeOfRecord = (record: Record<string, unknown>) =>
  Object.fromEntries(names.map(([own, sent]) => [own, String(record[sent] ?? '')])) as Place

/** The place once more: as it is shown, and below the warehouse also as a choice. */
export function placeTexts({ factoryCode, ...place }: Place) {
  const { warehouseCode, warehouseName, shelfAreaCode, shelfAreaName, shelfCode, shelfName } = place
  return {
    warehouseStr: warehouseCode ? placeText(place) : '',
    warehouseOptions: shelfAreaCode
      ? {
          factoryCode,
          name: [warehouseName, shelfAreaName, shelfName].join('/'),
          value: [warehouseCode, shelfAreaCode, shelfCode],
        }
      : {},
  }
}
