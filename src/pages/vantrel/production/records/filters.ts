/*
 * Defines the filters of the production records, their empty state and their conversion to a
 * query. The keys of `noFilters` tie the three together: the filter rows are typed by them, and
 * `recordQueryOf` takes them apart.
 */
import type { RecordQuery } from '@/business/production/workshop/reported/service'
import { taskChoices } from '@/business/production/workshop/home/taskChoices'
import type { WorkshopService } from '@/business/production/workshop/service'
import type { DayRange, FilterRow } from '@/components/lists/filterRow'

/**
 * The casts are needed because `Filters` is derived from these values: an empty array or undefined
 * alone would not tell what it may hold later.
 */
export const noFilters = {
  processCode: [] as string[],
  productCode: '',
  productName: '',
  reportTime: undefined as DayRange | undefined,
  repWorkAccountList: [] as string[],
  deviceName: [] as string[],
  workShopCode: [] as string[],
}
type Filters = typeof noFilters

/** Filters for the production records of vantrel. */
export function recordFilters(service: WorkshopService): FilterRow<Filters>[] {
  // `taskChoices` gets a copy of the service in which `getWorkshops` is replaced, so the workshops
  // come from `getWorkShopBySetting`.
  const { processes, workshops, devices, reporters } = taskChoices({ ...service, getWorkshops: service.getWorkShopBySetting })
  return [
    { key: 'processCode', ...processes },
    { key: 'productCode', label: '产品编码', typed: true },
    { key: 'productName', label: '产品名称', typed: true },
    { key: 'reportTime', label: '报工日期' },
    { key: 'repWorkAccountList', ...reporters },
    { key: 'deviceName', ...devices },
    { key: 'workShopCode', ...workshops },
  ]
}

const ifAny = (codes: string[]) => (codes.length ? codes : undefined)

/**
 * The range of days is split into start and end, both undefined if none is chosen. Empty lists of
 * reporters and devices are omitted, but `processCode` and `workShopCode` pass unchanged, even if
 * empty.
 */
export const recordQueryOf = ({ reportTime, repWorkAccountList, deviceName, ...others }: Filters): RecordQuery => ({
  ...others,
  reportTimeStart: reportTime?.[0],
  reportTimeEnd: reportTime?.[1],
  repWorkAccountList: ifAny(repWorkAccountList),
  deviceName: ifAny(deviceName),
})
