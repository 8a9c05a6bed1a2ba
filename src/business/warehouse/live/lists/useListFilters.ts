import { useFilters } from '@/components/lists/useFilters'
import { beginChoice, pickOne, type Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { LiveService } from '../service'
import type { ListFilter, LiveListEdition } from './edition'

type Query = Record<string, string> & { statusList: string[]; days: string[] }

/** What a list of documents can be narrowed by, and how that is sent. */
export function useListFilters(list: LiveListEdition, service: LiveService, reload: () => void) {
  const { shown: isShown } = usePage()
  /** The service may know more of them. */
  const states = useReply<Option[]>(
    async () => {
      const found = await list.askStates?.(service)
      return found?.length ? found.map(({ value, label }) => ({ value, label: list.states[value] ?? label })) : undefined
    },
    Object.entries(list.states).map(([value, label]) => ({ value, label })),
  )
  const namesOf = (codes: string[]) =>
    states.data
      .filter(({ value }) => codes.includes(value))
      .map(({ label }) => label)
      .join()
  const none = Object.fromEntries(list.filters.map(({ field }) => [field, '']))
  const filters = useFilters({ ...none, statusList: list.shown, days: [] } as unknown as Query, reload, {
    labels: { statusList: namesOf(list.shown) } as Partial<Record<string, string>>,
    cleared: { statusList: list.cleared } as unknown as Partial<Query>,
  })
  const { query } = filters

  /** What stands below a filter ends with it. */
  const withThoseBelow = (field: string): string[] => [
    field,
    ...list.filters.filter(({ below }) => below === field).flatMap(other => withThoseBelow(other.field)),
  ]
  const clear = (field: string) => filters.clear(...withThoseBelow(field))

  void states.ask()

  return {
    query,
    queryStr: filters.queryStr as Record<string, string | undefined>,
    chips: filters.chips,
    clear,
    states,
    chooseStates: (codes: string[]) => (codes.length ? filters.choose('statusList', codes, namesOf(codes)) : clear('statusList')),
    chooseDays: ({ startDate, endDate }: { startDate: string; endDate: string }) =>
      filters.choose('days', [startDate, endDate], `${startDate}至${endDate}`),
    async choose({ field, label, options, below }: ListFilter) {
      if (below && !query[below]) return refuse(`请先选择${list.filters.find(other => other.field === below)!.label}`)
      const isAwaited = beginChoice()
      const entries = await options(service, query)
      if (!isShown.value || !isAwaited()) return
      if (!entries.length) return refuse('暂无数据')
      const chosen = await pickOne(label, entries, query[field])
      if (!chosen || chosen.value === query[field]) return
      for (const other of withThoseBelow(field).slice(1)) {
        query[other] = ''
        delete filters.queryStr[other]
      }
      filters.choose(field, chosen.value, chosen.label)
    },
    /** As it is asked for. */
    sent() {
      const { statusList, days, ...others } = query
      return { ...others, statusList, ...list.days(days[0] ?? '', days[1] ?? '') }
    },
  }
}
