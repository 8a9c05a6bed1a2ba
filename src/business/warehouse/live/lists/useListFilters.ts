import type { FilterOption, FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useReply } from '@/kit/reply'
import type { LiveService } from '../service'
import type { ListQuery, LiveListEdition } from './edition'

/** What a list of documents can be narrowed by. */
export function useListFilters(list: LiveListEdition, service: LiveService, reload: () => unknown) {
  /** The service may know more of them. */
  const states = useReply<FilterOption[]>(
    async () => {
      const found = await list.askStates?.(service)
      return found?.length ? found.map(({ value, label }) => ({ value, label: list.states[value] ?? label })) : undefined
    },
    Object.entries(list.states).map(([value, label]) => ({ value, label })),
  )
  void states.ask()

  const ofStates: FilterRow<ListQuery>[] = [{ key: 'statusList', label: '单据状态', options: states, several: true }]
  const none = Object.fromEntries(list.filters.map(({ key }) => [key, '']))
  return useFilters<ListQuery>({ ...none, statusList: list.shown, days: [] }, reload, {
    rows: [
      ...(list.shown.length ? ofStates : []),
      ...list.filters.map(filter => ({ ...filter, options: (query: ListQuery) => filter.options(service, query) })),
      { key: 'days', label: '单据日期' },
    ],
    labels: { statusList: list.shown.length ? '单据状态' : '' },
    cleared: { statusList: list.cleared },
  })
}
