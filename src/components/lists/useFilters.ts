import { computed, reactive, type ComputedRef } from 'vue'

/** A chosen filter as it is shown above a list, with a mark that clears it. */
export interface FilterChip {
  key: string
  text: string
}

export interface Filters<Query> {
  /** What is sent. */
  query: Query
  /** What is shown for it. */
  queryStr: Partial<Record<keyof Query, string>>
  chips: ComputedRef<FilterChip[]>
  choose<Key extends keyof Query>(key: Key, value: Query[Key], label: string): void
  clear(...keys: (keyof Query)[]): void
}

/**
 * The filters of a list. Each choice loads it anew; a cleared filter is again what it was at the start, unless `cleared` says
 * otherwise. `labels`: those that are on from the start.
 */
export function useFilters<Query extends object>(
  start: Query,
  reload: () => unknown,
  { labels = {}, cleared = start }: { labels?: Filters<Query>['queryStr']; cleared?: Partial<Query> } = {},
): Filters<Query> {
  const query = reactive({ ...start }) as Query
  const queryStr = reactive({ ...labels }) as Filters<Query>['queryStr']
  const chips = computed(() =>
    Object.entries<string | undefined>(queryStr).flatMap(([key, text]) => (text ? [{ key, text }] : [])),
  )

  return {
    query,
    queryStr,
    chips,
    choose(key, value, label) {
      query[key] = value
      queryStr[key] = label
      void reload()
    },
    clear(...keys) {
      for (const key of keys) {
        query[key] = cleared[key] ?? start[key]
        delete queryStr[key]
      }
      void reload()
    },
  }
}
