/*
 * Builds the filters for the lists of the older inspections. A list names its fields, which become
 * the keys of an empty query, and only rows with a key in that query are offered. Most options are
 * given as functions that ask the service, and the workshops and production lines share one
 * request.
 */
import { getDictionaryByCode } from '@/api/account'
import type { FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { Option } from '@/kit/notices/pickOne'
import { dataSources } from '../orders/searchChoices'
import { checkService } from '../service'

type PickedFilter =
  | 'checkType'
  | 'taskStatus'
  | 'auditStatus'
  | 'poorHandleStatus'
  | 'workshop'
  | 'productionLine'
  | 'executorUserId'
  | 'dataSource'
export type Filter = PickedFilter | 'exeStartTime'
export type RecordQuery = Record<PickedFilter, string> & { exeStartTime: string[] }

const auditStatuses = [
  { value: 'pending', label: '待审批' },
  { value: 'passed', label: '已通过' },
  { value: 'rejected', label: '已驳回' },
]

/**
 * A response without data gives undefined, not an empty list.
 */
export const dictionary = async (code: string): Promise<Option[] | undefined> =>
  (await getDictionaryByCode(code)).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName }))
export const colleagues = async (): Promise<Option[] | undefined> =>
  (await checkService.getColleagues()).data?.list?.map(({ id, realName }) => ({ value: id, label: realName }))

/** Returns a function that loads the workshops with their production lines, once for both filters. */
function useWorkshops() {
  // The promise is kept, not its result, so two filters that ask at the same time still cause one
  // request.
  let request: ReturnType<typeof checkService.getWorkshops> | undefined
  return async () => {
    try {
      return (await (request ??= checkService.getWorkshops())).data ?? []
    } catch (error) {
      // A kept failure would be returned to every later caller, so it is dropped and the next call
      // asks again.
      request = undefined
      throw error
    }
  }
}
const optionOf = ({ omCode, omName }: { omCode: string; omName: string }) => ({ value: omCode, label: omName })

/**
 * Filters of a list of the older inspections. `start`: filters that are set when the list opens. `hiddenStatus`: task status that
 * is not offered.
 */
export function useRecordFilters(fields: Filter[], start: Partial<RecordQuery>, reload: () => unknown, hiddenStatus?: string) {
  const workshops = useWorkshops()
  const allRows: FilterRow<RecordQuery>[] = [
    // unconfirmed: the code of the dictionary
    { key: 'checkType', label: '检验类型', options: () => dictionary('qualityCheckType') },
    {
      key: 'taskStatus',
      label: '任务状态',
      // Without a `hiddenStatus`, the comparison is with undefined and no status is left out.
      options: async () => (await dictionary('qualityTaskStatus'))?.filter(({ value }) => value !== hiddenStatus),
    },
    { key: 'auditStatus', label: '审批状态', options: auditStatuses },
    { key: 'poorHandleStatus', label: '处理状态', options: () => dictionary('poorHandStatus') },
    { key: 'workshop', label: '车间', options: async () => (await workshops()).map(optionOf) },
    {
      key: 'productionLine',
      label: '产线',
      below: 'workshop',
      // As long as no workshop is picked, the lines of all workshops are offered. A workshop
      // without `child` adds none.
      options: async ({ workshop }) =>
        (await workshops())
          .filter(({ omCode }) => !workshop || omCode === workshop)
          .flatMap(({ child }) => child ?? [])
          .map(optionOf),
    },
    { key: 'executorUserId', label: '执行人', options: colleagues },
    { key: 'dataSource', label: '数据来源', options: dataSources }, // unconfirmed: the codes
    { key: 'exeStartTime', label: '执行时间' },
  ]
  // The period stands after the spread because its empty value is a list, not a string. Its key is
  // therefore present for every list, whatever `fields` contains.
  const emptyQuery = { ...Object.fromEntries(fields.map(field => [field, ''])), exeStartTime: [] } as unknown as RecordQuery
  // The presets of `start` are part of the first query only, not of the cleared values.
  return useFilters({ ...emptyQuery, ...start }, reload, {
    clearedValues: emptyQuery,
    rows: allRows.filter(({ key }) => key in emptyQuery),
  })
}
