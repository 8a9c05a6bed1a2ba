import type { FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { Option } from '@/kit/notices/pickOne'
import type { InspectionService } from '../service'
import type { Filters, InspectionFilter } from './inspectionLists'

/** What a list of inspections can be narrowed by. */
export function useInspectionFilters(service: InspectionService, fields: InspectionFilter[], reload: () => unknown) {
  const listed = (ask: () => Promise<{ data: Option[] | null }>) => async () => (await ask()).data
  const known: FilterRow<Filters>[] = [
    { key: 'taskStatus', label: '任务状态', options: listed(service.getStatuses) },
    { key: 'warehouseCode', label: '仓库', options: listed(service.getWarehouses) },
    { key: 'supplierCode', label: '供应商', options: listed(service.getSuppliers) },
    { key: 'customerCode', label: '客户', options: listed(service.getCustomers) },
    { key: 'workshopCode', label: '车间', options: listed(service.getWorkshops) },
    {
      key: 'plCode',
      label: '产线',
      below: 'workshopCode',
      options: async ({ workshopCode }) => (await service.getLines({ workshopCode: workshopCode || undefined })).data,
    },
    { key: 'startTime', label: '开始时间', since: true, chip: text => `${text}起` },
  ]
  const none = Object.fromEntries([...fields, 'endTime'].map(field => [field, ''])) as unknown as Filters
  return useFilters<Filters>({ ...none, taskStatus: null }, reload, {
    rows: known.filter(({ key }) => key in none),
  })
}
