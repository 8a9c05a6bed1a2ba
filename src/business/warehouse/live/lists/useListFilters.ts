/*
 * Builds the filter state of a document list from its edition. Status options start from the
 * edition's own names and are requested from the service once during setup, while the other
 * filters compute theirs from the service and the current query. `useFilters` receives it all,
 * along with `reload`.
 */
import type { FilterOption, FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useReply } from '@/kit/reply'
import type { LiveService } from '../service'
import type { ListQuery, LiveListEdition } from './edition'

export function useListFilters(list: LiveListEdition, service: LiveService, reload: () => unknown) {
  /** Status options. The service may provide more than the edition lists. */
  const states = useReply<FilterOption[]>(
    async () => {
      const serviceOptions = await list.askStates?.(service)
      // The edition's name for a status wins over the service's. An empty reply yields
      // `undefined`, not an empty option list.
      return serviceOptions?.length
        ? serviceOptions.map(({ value, label }) => ({ value, label: list.states[value] ?? label }))
        : undefined
    },
    Object.entries(list.states).map(([value, label]) => ({ value, label })),
  )
  void states.ask()

  const statusRows: FilterRow<ListQuery>[] = [{ key: 'statusList', label: '单据状态', options: states, several: true }]
  const emptyFilters = Object.fromEntries(list.filters.map(({ key }) => [key, '']))
  // `emptyFilters` is spread first, so `statusList` and `days` keep their arrays even if a filter
  // has the same key.
  return useFilters<ListQuery>({ ...emptyFilters, statusList: list.initialStatuses, days: [] }, reload, {
    rows: [
      ...(list.initialStatuses.length ? statusRows : []),
      ...list.filters.map(filter => ({ ...filter, options: (query: ListQuery) => filter.options(service, query) })),
      { key: 'days', label: '单据日期' },
    ],
    labels: { statusList: list.initialStatuses.length ? '单据状态' : '' },
    clearedValues: { statusList: list.clearedStatuses },
  })
}
