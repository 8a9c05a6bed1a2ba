import { computed } from 'vue'
import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { quality, type TaskQuery } from '../service'
import type { PickedFilter, TaskFilter } from './taskLists'

type Query = Pick<TaskQuery, TaskFilter | 'queryEndTime'> & { taskCode?: string }

const labels: Record<TaskFilter, string> = {
  status: '任务状态',
  warehouseCode: '仓库',
  workshopCode: '车间',
  productionLineCode: '产线',
  queryStartTime: '开始时间',
  isUrgent: '加急',
}
/** Where a chosen value does not explain itself. */
const chipTexts: Partial<Record<string, (text: string) => string>> = {
  queryStartTime: text => `${text}起`,
  taskCode: text => `生产任务：${text}`,
  isUrgent: text => `加急：${text}`,
}
const urgency = [
  { value: 'true', label: '是' },
  { value: 'false', label: '否' },
]

const useOptions = (ask: () => Promise<Option[] | undefined>) => useReply<Option[]>(ask, [])

/** What a list of tasks can be narrowed by. */
export function useTaskFilters(fields: TaskFilter[], reload: () => void) {
  const none = Object.fromEntries([...fields, 'queryEndTime'].map(field => [field, ''])) as unknown as Query
  const filters = useFilters(none, reload)
  const { query, queryStr } = filters
  /** Without a look at the list: something else is chosen at the same time. */
  const drop = (...keys: (keyof Query)[]) => {
    for (const key of keys) {
      Object.assign(query, { [key]: none[key] })
      delete queryStr[key]
    }
  }
  /** It counts alone: whoever narrows the list otherwise looks for something else. */
  const leaveWork = () => drop('taskCode')

  const statuses = useOptions(async () =>
    (await quality.getDict({ dictCode: 'taskStatus' })).data?.map(({ dictCode, dictName }) => {
      return { value: String(dictCode), label: dictName }
    }),
  )
  const warehouses = useOptions(async () =>
    (await quality.getWarehouses()).data?.map(({ sgCode, sgName }) => ({ value: sgCode, label: `${sgName}(${sgCode})` })),
  )
  const workshops = useOptions(async () =>
    (await quality.getWorkshops()).data?.map(({ workshopCode, workshopName }) => ({ value: workshopCode, label: workshopName })),
  )
  /** Those of the chosen workshop, if there is one. */
  const lines = useReply(async () => (await quality.getLines({ workshopCode: query.workshopCode || undefined })).data, [])
  const pickLine = usePickList(lines)

  const lists: Record<PickedFilter, () => Promise<Option[]>> = {
    status: usePickList(statuses),
    warehouseCode: usePickList(warehouses),
    workshopCode: usePickList(workshops),
    async productionLineCode() {
      // A line brings its workshop along, whose name is wanted by then.
      if (workshops.state === 'none') void workshops.ask()
      return (await pickLine()).map(({ plCode, plDesc }) => ({ value: plCode, label: plDesc }))
    },
    isUrgent: async () => urgency,
  }

  function setWorkshop(code = '') {
    query.workshopCode = code
    queryStr.workshopCode = workshops.data.find(({ value }) => value === code)?.label ?? code
  }

  return {
    query,
    queryStr,
    labels,
    statuses,
    chips: computed(() => filters.chips.value.map(({ key, text }) => ({ key, text: chipTexts[key]?.(text) ?? text }))),
    clear(field: string) {
      if (field === 'workshopCode') drop('productionLineCode')
      lines.reset()
      filters.clear(field as TaskFilter)
    },
    async pick(field: PickedFilter) {
      const options = await lists[field]()
      const chosen = await pickOne(labels[field], options, query[field])
      if (!chosen || chosen.value === query[field]) return
      if (field === 'workshopCode') drop('productionLineCode')
      if (field === 'productionLineCode') setWorkshop(lines.data.find(({ plCode }) => plCode === chosen.value)?.workshopCode)
      lines.reset()
      leaveWork()
      filters.choose(field, chosen.value, chosen.label || chosen.value)
    },
    chooseStart(time: string) {
      leaveWork()
      filters.choose('queryStartTime', time, time)
    },
    leaveWork,
    /** Only the inspections of one production task, or again what the user has asked for. */
    keepTo(taskCode?: string) {
      if (!taskCode) return filters.clear('taskCode')
      lines.reset()
      drop(...(Object.keys(queryStr) as (keyof Query)[]))
      filters.choose('taskCode', taskCode, taskCode)
    },
  }
}
