/*
 * Sets up the filters of one inspection list. The fields of the list decide which rows are
 * offered, while the options come from the service when a row asks for them.
 */
import type { FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { Option } from '@/kit/notices/pickOne'
import type { InspectionService } from '../service'
import type { Filters, InspectionFilter } from './inspectionLists'

/** Filters of an inspection list. */
export function useInspectionFilters(service: InspectionService, fields: InspectionFilter[], reload: () => unknown) {
  // The functions of the service are passed without their object, so they must not use `this`.
  const optionsFrom = (ask: () => Promise<{ data: Option[] | null }>) => async () => (await ask()).data
  const allRows: FilterRow<Filters>[] = [
    { key: 'taskStatus', label: '任务状态', options: optionsFrom(service.getStatuses) },
    { key: 'warehouseCode', label: '仓库', options: optionsFrom(service.getWarehouses) },
    { key: 'supplierCode', label: '供应商', options: optionsFrom(service.getSuppliers) },
    { key: 'customerCode', label: '客户', options: optionsFrom(service.getCustomers) },
    { key: 'workshopCode', label: '车间', options: optionsFrom(service.getWorkshops) },
    {
      key: 'plCode',
      label: '产线',
      below: 'workshopCode',
      // An empty string means that no workshop is chosen, and is passed on as undefined.
      options: async ({ workshopCode }) => (await service.getLines({ workshopCode: workshopCode || undefined })).data,
    },
    { key: 'startTime', label: '开始时间', since: true, chip: text => `${text}起` },
  ]
  // `endTime` has no row of its own but belongs to the query. The keys of this object also select
  // the rows below.
  const emptyFilters = Object.fromEntries([...fields, 'endTime'].map(field => [field, ''])) as unknown as Filters
  return useFilters<Filters>({ ...emptyFilters, taskStatus: null }, reload, {
    rows: allRows.filter(({ key }) => key in emptyFilters),
  })
}
