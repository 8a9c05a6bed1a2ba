import { computed } from 'vue'
import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { InspectionService } from '../service'
import type { Filters, InspectionFilter, PickedFilter } from './inspectionLists'

const labels: Record<InspectionFilter, string> = {
  taskStatus: '任务状态',
  warehouseCode: '仓库',
  supplierCode: '供应商',
  customerCode: '客户',
  workshopCode: '车间',
  plCode: '产线',
  startTime: '开始时间',
}

/** What a list of inspections can be narrowed by. */
export function useInspectionFilters(service: InspectionService, fields: InspectionFilter[], reload: () => unknown) {
  const none = Object.fromEntries([...fields, 'endTime'].map(field => [field, ''])) as unknown as Filters
  const filters = useFilters<Filters>({ ...none, taskStatus: null }, reload)
  const { query, queryStr } = filters

  const optionsOf = (ask: () => Promise<{ data: Option[] | null }>) => useReply(async () => (await ask()).data, [])
  /** Those of the chosen workshop, if there is one. */
  const lines = optionsOf(() => service.getLines({ workshopCode: query.workshopCode || undefined }))
  const lists: Record<PickedFilter, () => Promise<Option[]>> = {
    taskStatus: usePickList(optionsOf(service.getStatuses)),
    warehouseCode: usePickList(optionsOf(service.getWarehouses)),
    supplierCode: usePickList(optionsOf(service.getSuppliers)),
    customerCode: usePickList(optionsOf(service.getCustomers)),
    workshopCode: usePickList(optionsOf(service.getWorkshops)),
    plCode: usePickList(lines),
  }
  /** A line counts only in its workshop. */
  function leaveLine() {
    lines.reset()
    query.plCode = ''
    delete queryStr.plCode
  }

  return {
    labels,
    query,
    queryStr,
    chips: computed(() => filters.chips.value.map(({ key, text }) => ({ key, text: key === 'startTime' ? `${text}起` : text }))),
    clear(field: string) {
      if (field === 'workshopCode') leaveLine()
      filters.clear(field as InspectionFilter)
    },
    clearAll() {
      lines.reset()
      filters.clear(...fields)
    },
    async pick(field: PickedFilter) {
      const options = await lists[field]()
      const chosen = await pickOne(labels[field], options, query[field] ?? '')
      if (!chosen || chosen.value === query[field]) return
      if (field === 'workshopCode') leaveLine()
      filters.choose(field, chosen.value, chosen.label || chosen.value)
    },
    chooseStart: (time: string) => filters.choose('startTime', time, time),
  }
}
