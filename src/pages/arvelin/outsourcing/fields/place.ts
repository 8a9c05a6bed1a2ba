import { placeText, type Place } from '@/components/places'
import type { LevelNode } from '@/components/choices/levels'
import type { Sparse } from '@/utils/sparse'
import type { OutsourcingIssue, StoragePlace } from '../records'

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

/** The place with the field names of this service. */
export const placeFields = (place: Place): StoragePlace => ({
  factoryCode: place.factoryCode,
  factoryName: place.factoryName,
  warehouseCode: place.warehouseCode,
  warehouseName: place.warehouseName,
  warehouseAreaCode: place.shelfAreaCode,
  warehouseAreaName: place.shelfAreaName,
  warehouseSpaceCode: place.shelfCode,
  warehouseSpaceName: place.shelfName,
})

export const placeOfRecord = (record: Sparse<StoragePlace>): Place => ({
  factoryCode: record.factoryCode ?? '',
  factoryName: record.factoryName ?? '',
  warehouseCode: record.warehouseCode ?? '',
  warehouseName: record.warehouseName ?? '',
  shelfAreaCode: record.warehouseAreaCode ?? '',
  shelfAreaName: record.warehouseAreaName ?? '',
  shelfCode: record.warehouseSpaceCode ?? '',
  shelfName: record.warehouseSpaceName ?? '',
})

/** The place in two further formats that the service stores: as a text, and as codes if it has a shelf area. */
export function placeTexts({ factoryCode, ...place }: Place): Pick<OutsourcingIssue, 'warehouseStr' | 'warehouseOptions'> {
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
