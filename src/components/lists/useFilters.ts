import { computed, reactive, watch, type ComputedRef } from 'vue'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { renew, useReply } from '@/kit/reply'
import { usePickList } from '../form/usePickList'
import type { FilterOption, FilterRow, PickedRow } from './filterRow'

/** A chosen filter as it is shown above a list, with a mark that clears it. */
export interface FilterChip {
  key: string
  text: string
}

/** A filter that the list keeps elsewhere, such as a place: what is shown of it, and what clears it. */
interface OtherFilter {
  key: string
  text(): string
  clear(): void
}

export interface Filters<Query> {
  /** What is sent. */
  query: Query
  /** What is shown for it. */
  queryStr: Partial<Record<keyof Query, string>>
  chips: ComputedRef<FilterChip[]>
  rows: FilterRow<Query>[]
  choose<Key extends keyof Query>(key: Key, value: Query[Key], label: string): void
  clear(...keys: (keyof Query | string)[]): void
  /** Clears without loading the list: something else is chosen at the same time. */
  drop(...keys: (keyof Query | string)[]): void
  /** Lets the user choose in a row with options. */
  pick(row: PickedRow<Query>): Promise<void>
  /** What can be chosen there, as far as it has come. */
  optionsOf(row: PickedRow<Query>): Option[]
  /** The same for a panel that is about to open: empty where there is none, which the user was told. */
  listOf(row: PickedRow<Query>): Promise<Option[]>
  /** Asks anew for what can be chosen, such as states with how many there are of each. */
  renewOptions(key: keyof Query): Promise<unknown>
}

/** What can be chosen in a row: the service is asked when the user wants to see it. */
function useOptions<Query>({ options, several }: PickedRow<Query>, query: Query) {
  const known = Array.isArray(options) ? options : []
  const ownReply = () => useReply<FilterOption[]>(async () => (typeof options === 'function' ? options(query) : known), known)
  const reply = 'ask' in options ? options : ownReply()
  // Those of which any number is taken stand in the row itself.
  if (several === true && !reply.data.length) void reply.ask()
  return { reply, pick: usePickList(reply) }
}

const nameOf = ({ name, label, value }: Option) => (name ?? label) || value

/**
 * The filters of a list. Each choice loads it anew; a cleared filter is again what it was at the start, unless `cleared` says
 * otherwise. `labels`: what is shown for those that are on from the start; without one, the name among their options.
 */
export function useFilters<Query extends object>(
  start: Query,
  reload: () => unknown,
  {
    rows = [],
    others = [],
    labels = {},
    cleared = start,
  }: {
    rows?: FilterRow<Query>[]
    others?: OtherFilter[]
    labels?: Filters<Query>['queryStr']
    cleared?: Partial<Query>
  } = {},
): Filters<Query> {
  const query = reactive({ ...start }) as Query
  const queryStr = reactive({ ...labels }) as Filters<Query>['queryStr']
  const rowOf = (key: keyof Query | string) => rows.find(row => row.key === key)
  const options = new Map(rows.flatMap(row => (row.options ? [[row.key as keyof Query, useOptions(row, query)] as const] : [])))

  const chips = computed(() =>
    [...others.map(({ key, text }) => [key, text()] as const), ...Object.entries<string | undefined>(queryStr)].flatMap(
      ([key, text]) => (text ? [{ key, text: rowOf(key)?.chip?.(text) ?? text }] : []),
    ),
  )

  /** For what is on without having been picked: its options may come later. */
  function learnName(key: keyof Query) {
    const on = [query[key]].flat().map(String)
    const named = options.get(key)?.reply.data.filter(({ value }) => on.includes(String(value)))
    if (queryStr[key] && named?.length) queryStr[key] = named.map(nameOf).join()
  }
  function askOnce(key: keyof Query) {
    const reply = options.get(key)?.reply
    if (reply?.state === 'none' && !reply.data.length) void reply.ask()
  }
  for (const [key, { reply }] of options) {
    if (!(key in labels) && String(start[key]) !== String(cleared[key] ?? start[key])) {
      queryStr[key] = rowOf(key)!.label
      askOnce(key)
    }
    watch(
      () => reply.data,
      () => learnName(key),
      { immediate: true },
    )
  }

  function drop(key: keyof Query) {
    query[key] = cleared[key] ?? start[key]
    delete queryStr[key]
    leaveBelow(key)
  }
  function leaveBelow(key: keyof Query) {
    for (const { key: other } of rows.filter(({ below }) => below === key)) {
      options.get(other)?.reply.reset()
      drop(other)
    }
  }
  function set(key: keyof Query, value: unknown, label: string) {
    if (query[key] !== value) leaveBelow(key)
    query[key] = value as Query[typeof key]
    queryStr[key] = label
  }

  const filters: Filters<Query> = {
    query,
    queryStr,
    chips,
    rows,
    choose(key, value, label) {
      set(key, value, label)
      void reload()
    },
    clear(...keys) {
      filters.drop(...keys)
      void reload()
    },
    drop(...keys) {
      for (const key of keys) {
        const other = others.find(each => each.key === key)
        if (other) other.clear()
        else drop(key as keyof Query)
      }
    },
    async pick({ key, label, below, needsAbove }) {
      if (below && needsAbove && !query[below]) return refuse(`请先选择${rowOf(below)!.label}`)
      const found = await options.get(key)!.pick()
      // What stands above may come along, and wants a name by then.
      if (below && found.some(({ above }) => above)) askOnce(below)
      const chosen = await pickOne(label, found, String(query[key] ?? ''))
      if (!chosen || (chosen.value === query[key] && queryStr[key])) return
      const above = found.find(({ value }) => value === chosen.value)?.above
      if (below && above && above !== query[below]) {
        set(below, above, above)
        learnName(below)
      }
      filters.choose(key, chosen.value as Query[typeof key], nameOf(chosen))
    },
    optionsOf: ({ key }) => options.get(key)!.reply.data,
    listOf: ({ key }) => options.get(key)!.pick(),
    renewOptions: key => renew(options.get(key)!.reply),
  }
  return filters
}
