/*
 * Keeps what a list of older inspections is narrowed by: codes in `query`, their readable names in
 * `queryStr`, and the handlers that change both. `pick` gets the options of a field, lets the user
 * choose one and hands it to `useFilters`, which also holds `reload`. Workshops and production
 * lines come from one reply, since lines are children of workshops, so a change of workshop drops
 * the line. The execution time is one filter to the user but two values in the query.
 */
import { getDictionaryByCode } from '@/api/account'
import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { checkService } from '../service'

const labels = {
  checkType: '检验类型',
  taskStatus: '任务状态',
  auditStatus: '审批状态',
  poorHandleStatus: '处理状态',
  workshop: '车间',
  productionLine: '产线',
  executorUserId: '执行人',
  exeStartTime: '执行时间',
}
export type Filter = keyof typeof labels
type Picked = Exclude<Filter, 'exeStartTime'>
type Query = Record<Filter | 'exeEndTime', string>

const auditStatuses = [
  { value: 'pending', label: '待审批' },
  { value: 'passed', label: '已通过' },
  { value: 'rejected', label: '已驳回' },
]

export const dictionary = async (code: string): Promise<Option[] | undefined> =>
  (await getDictionaryByCode(code)).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName }))
export const colleagues = async (): Promise<Option[] | undefined> =>
  (await checkService.getColleagues()).data?.list?.map(({ id, realName }) => ({ value: id, label: realName }))

/** What a list of the older inspections can be narrowed by. `start`: what it is narrowed by when it opens. */
export function useRecordFilters(fields: Filter[], start: Partial<Query>, reload: () => unknown, without?: string) {
  // Each field begins as an empty text, and `exeEndTime` is added because it has no field of its
  // own. The same object is the cleared state, so what `start` sets is not part of that state.
  const none = Object.fromEntries([...fields, 'exeEndTime'].map(field => [field, ''])) as Query
  const filters = useFilters<Query>({ ...none, ...start }, reload, {
    labels: Object.fromEntries(Object.keys(start).map(field => [field, labels[field as Filter]])),
    cleared: none,
  })
  const { query, queryStr } = filters

  const workshops = useReply(async () => (await checkService.getWorkshops()).data, [])
  const pickWorkshop = usePickList(workshops)
  const optionsOf = (rows: { omCode: string; omName: string }[]) =>
    rows.map(({ omCode, omName }) => ({ value: omCode, label: omName }))
  /** A list of the service. It also names the filter that is on from the start. */
  function own(field: Picked, ask: () => Promise<Option[] | undefined>) {
    // The reply brings the name for a code that was set before any choice. Both sides are compared
    // as text, so a code 2 matches "2".
    const options = useReply(ask, [], found => {
      const named = found.find(({ value }) => String(value) === String(query[field]))
      if (named) queryStr[field] = named.label
    })
    // Only a filter that is on from the start needs its name at once; the other lists are not
    // asked for here.
    if (start[field]) void options.ask()
    return usePickList(options)
  }
  const lists: Record<Picked, () => Promise<Option[]>> = {
    checkType: own('checkType', () => dictionary('qualityCheckType')), // unconfirmed
    taskStatus: own('taskStatus', async () => (await dictionary('qualityTaskStatus'))?.filter(({ value }) => value !== without)),
    auditStatus: async () => auditStatuses,
    poorHandleStatus: own('poorHandleStatus', () => dictionary('poorHandStatus')),
    workshop: async () => optionsOf(await pickWorkshop()),
    async productionLine() {
      const known = await pickWorkshop()
      // Those of the chosen workshop, if there is one.
      const lines = known.filter(({ omCode }) => !query.workshop || omCode === query.workshop).flatMap(({ child }) => child ?? [])
      // Said only when workshops are known but have no lines; without any workshops the list is
      // just empty.
      if (known.length && !lines.length) refuse('暂无数据')
      return optionsOf(lines)
    },
    executorUserId: own('executorUserId', colleagues),
  }

  /** A line counts only in its workshop. */
  function leaveLine() {
    query.productionLine = ''
    delete queryStr.productionLine
  }

  return {
    labels,
    query,
    queryStr,
    chips: filters.chips,
    clear(field: string) {
      if (field === 'workshop') leaveLine()
      // The end day goes with the start, or the query would keep half a span.
      if (field === 'exeStartTime') query.exeEndTime = ''
      filters.clear(field as Filter)
    },
    async pick(field: Picked) {
      const options = await lists[field]()
      const chosen = await pickOne(labels[field], options, query[field])
      // Giving up or choosing the same value changes nothing, so a chosen line also survives
      // picking its own workshop again.
      if (!chosen || chosen.value === query[field]) return
      // The line goes before the new workshop is set, so a line of the old one never stands beside
      // it.
      if (field === 'workshop') leaveLine()
      filters.choose(field, chosen.value, chosen.label)
    },
    chooseDays({ startDate, endDate }: { startDate: string; endDate: string }) {
      query.exeEndTime = endDate
      filters.choose('exeStartTime', startDate, `${startDate}至${endDate}`)
    },
  }
}
