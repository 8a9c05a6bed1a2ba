import { computed } from 'vue'
import { getDictionaryByCode } from '@/api/account'
import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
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
  const none = Object.fromEntries([...fields, 'exeEndTime'].map(field => [field, ''])) as Query
  const begun = Object.keys(start) as Picked[]
  const filters = useFilters<Query>({ ...none, ...start }, reload, {
    labels: Object.fromEntries(begun.map(field => [field, labels[field]])),
    cleared: none,
  })
  const { query, queryStr } = filters

  const workshops = useReply(async () => (await checkService.getWorkshops()).data, [])
  const pickWorkshop = usePickList(workshops)
  const optionsOf = (rows: { omCode: string; omName: string }[]) =>
    rows.map(({ omCode, omName }) => ({ value: omCode, label: omName }))
  const own = (ask: () => Promise<Option[] | undefined>) => usePickList(useReply(ask, []))
  const lists: Record<Picked, () => Promise<Option[]>> = {
    checkType: own(() => dictionary('qualityCheckType')), // unconfirmed
    taskStatus: own(async () => (await dictionary('qualityTaskStatus'))?.filter(({ value }) => value !== without)),
    auditStatus: async () => auditStatuses,
    poorHandleStatus: own(() => dictionary('poorHandStatus')),
    workshop: async () => optionsOf(await pickWorkshop()),
    // Those of the chosen workshop, if there is one.
    productionLine: async () =>
      optionsOf(
        (await pickWorkshop())
          .filter(({ omCode }) => !query.workshop || omCode === query.workshop)
          .flatMap(({ child }) => child ?? []),
      ),
    executorUserId: own(colleagues),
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
    chips: computed(() => filters.chips.value),
    /** What the filters that are on from the start are called. */
    async nameStart() {
      for (const field of begun) {
        const value = start[field]
        const named = (await lists[field]()).find(option => option.value === value)
        if (named && query[field] === value) queryStr[field] = named.label
      }
    },
    clear(field: string) {
      if (field === 'workshop') leaveLine()
      if (field === 'exeStartTime') query.exeEndTime = ''
      filters.clear(field as Filter)
    },
    async pick(field: Picked) {
      const options = await lists[field]()
      const chosen = options.length ? await pickOne(labels[field], options, query[field]) : undefined
      if (!chosen || chosen.value === query[field]) return
      if (field === 'workshop') leaveLine()
      filters.choose(field, chosen.value, chosen.label)
    },
    chooseDays({ startDate, endDate }: { startDate: string; endDate: string }) {
      query.exeEndTime = endDate
      filters.choose('exeStartTime', startDate, `${startDate}至${endDate}`)
    },
  }
}
