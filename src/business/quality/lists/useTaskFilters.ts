/*
 * Builds the filters of a task list from the fields that the list supports. The rows define labels
 * and options, `emptyQuery` decides which of them are offered, and `applyFilters` runs on a
 * change, sorts out the task code and then reloads the list. `limitTo` sets that code from
 * outside, since no row offers it.
 */
import type { FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { quality, type TaskQuery } from '../service'
import type { TaskFilter } from './taskLists'
import { productionLines, workshops } from './workplaces'

type Query = Pick<TaskQuery, TaskFilter | 'queryEndTime'> & { taskCode?: string }

/** Filters of a task list. */
export function useTaskFilters(fields: TaskFilter[], reload: () => void) {
  const statuses = useReply<Option[]>(
    async () =>
      (await quality.getDict({ dictCode: 'taskStatus' })).data?.map(({ dictCode, dictName }) => {
        return { value: String(dictCode), label: dictName }
      }),
    [],
  )
  const allRows: FilterRow<Query>[] = [
    { key: 'status', label: '任务状态', options: statuses },
    {
      key: 'warehouseCode',
      label: '仓库',
      options: async () =>
        (await quality.getWarehouses()).data?.map(({ sgCode, sgName }) => ({ value: sgCode, label: `${sgName}(${sgCode})` })),
    },
    { key: 'workshopCode', label: '车间', options: workshops },
    {
      key: 'productionLineCode',
      label: '产线',
      below: 'workshopCode',
      options: ({ workshopCode }) => productionLines(workshopCode),
    },
    { key: 'queryStartTime', label: '开始时间', since: true, chip: text => `${text}起` },
    {
      key: 'isUrgent',
      label: '加急',
      chip: text => `加急：${text}`,
      options: [
        { value: 'true', label: '是' },
        { value: 'false', label: '否' },
      ],
    },
  ]
  // Its keys select the rows offered below, so a field missing from `fields` gets no row.
  const emptyQuery = Object.fromEntries([...fields, 'queryEndTime'].map(field => [field, ''])) as unknown as Query

  // `filters` is assigned only further down, so this must not run before `useFilters` has
  // returned.
  function applyFilters() {
    // The filter by production task is never combined with others: it is dropped as soon as the user sets another one.
    if (filters.chips.value.length > 1) filters.drop('taskCode')
    reload()
  }
  const filters = useFilters(emptyQuery, applyFilters, { rows: allRows.filter(({ key }) => key in emptyQuery) })

  return {
    ...filters,
    statuses,
    /** Limits the list to the inspections of one production task. Without a code, the limit is removed. */
    limitTo(taskCode?: string) {
      if (!taskCode) return filters.clear('taskCode')
      // The other fields go first: with a status still set there would be two chips, and
      // `applyFilters` would drop the code chosen next.
      filters.drop(...fields)
      filters.choose('taskCode', taskCode, `生产任务：${taskCode}`)
    },
  }
}
