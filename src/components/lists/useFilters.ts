import { computed, reactive, watch, type ComputedRef } from 'vue'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { loadOrReload, useReply } from '@/kit/reply'
import { usePickList } from '../form/usePickList'
import type { FilterOption, FilterRow, PickedRow } from './filterRow'

/** Active filter, shown above a list with a mark that clears it. */
export interface FilterChip {
  key: string
  text: string
}

/** Filter that is not part of the query, such as a place. */
interface OtherFilter {
  key: string
  text(): string
  clear(): void
}

export interface Filters<Query> {
  /** Values for the request. */
  query: Query
  /** Texts of the active filters. */
  queryStr: Partial<Record<keyof Query, string>>
  chips: ComputedRef<FilterChip[]>
  rows: FilterRow<Query>[]
  choose<Key extends keyof Query>(key: Key, value: Query[Key], label: string): void
  clear(...keys: (keyof Query | string)[]): void
  /** Clears filters without reloading the list, because another filter changes at the same time. */
  drop(...keys: (keyof Query | string)[]): void
  /** Lets the user choose in a row with options. */
  pick(row: PickedRow<Query>): Promise<void>
  /** Options of a row that have been loaded so far. */
  optionsOf(row: PickedRow<Query>): Option[]
  /** Options of a row for a panel that is about to open. Empty if there are none; the user has then been told. */
  listOf(row: PickedRow<Query>): Promise<Option[]>
  /** Reloads the options of a filter, such as states with their number of records. */
  renewOptions(key: keyof Query): Promise<unknown>
}

/** Options of a row. They are loaded when the user opens the row. */
function useOptions<Query>({ options, several }: PickedRow<Query>, query: Query) {
  const fixedOptions = Array.isArray(options) ? options : []
  const ownReply = () =>
    useReply<FilterOption[]>(async () => (typeof options === 'function' ? options(query) : fixedOptions), fixedOptions)
  const reply = 'ask' in options ? options : ownReply()
  // The row itself shows the options if any number can be selected, so they are loaded at once.
  if (several === true && !reply.data.length) void reply.ask()
  return { reply, pick: usePickList(reply) }
}

const nameOf = ({ name, label, value }: Option) => (name ?? label) || value

/**
 * Filters of a list, which is reloaded with each change. A cleared filter gets its value from `start` again, unless
 * `clearedValues` has another one. `labels`: texts of the filters that are active from the start, by default the names of their
 * options.
 */
export function useFilters<Query extends object>(
  start: Query,
  reload: () => unknown,
  {
    rows = [],
    otherFilters = [],
    labels = {},
    clearedValues = start,
  }: {
    rows?: FilterRow<Query>[]
    otherFilters?: OtherFilter[]
    labels?: Filters<Query>['queryStr']
    clearedValues?: Partial<Query>
  } = {},
): Filters<Query> {
  const query = reactive({ ...start }) as Query
  const queryStr = reactive({ ...labels }) as Filters<Query>['queryStr']
  const rowOf = (key: keyof Query | string) => rows.find(row => row.key === key)
  const options = new Map(rows.flatMap(row => (row.options ? [[row.key as keyof Query, useOptions(row, query)] as const] : [])))

  const chips = computed(() =>
    [...otherFilters.map(({ key, text }) => [key, text()] as const), ...Object.entries<string | undefined>(queryStr)].flatMap(
      ([key, text]) => (text ? [{ key, text: rowOf(key)?.chip?.(text) ?? text }] : []),
    ),
  )

  /** Updates the text of a filter that the user did not pick, once its options have been loaded. */
  function learnName(key: keyof Query) {
    const activeValues = [query[key]].flat().map(String)
    const activeOptions = options.get(key)?.reply.data.filter(({ value }) => activeValues.includes(String(value)))
    if (queryStr[key] && activeOptions?.length) queryStr[key] = activeOptions.map(nameOf).join()
  }
  function askOnce(key: keyof Query) {
    const reply = options.get(key)?.reply
    if (reply?.state === 'none' && !reply.data.length) void reply.ask()
  }
  for (const [key, { reply }] of options) {
    if (!(key in labels) && String(start[key]) !== String(clearedValues[key] ?? start[key])) {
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
    query[key] = clearedValues[key] ?? start[key]
    delete queryStr[key]
    clearBelow(key)
  }
  function clearBelow(key: keyof Query) {
    for (const { key: other } of rows.filter(({ below }) => below === key)) {
      options.get(other)?.reply.reset()
      drop(other)
    }
  }
  function set(key: keyof Query, value: unknown, label: string) {
    if (query[key] !== value) clearBelow(key)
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
        const other = otherFilters.find(filter => filter.key === key)
        if (other) other.clear()
        else drop(key as keyof Query)
      }
    },
    async pick({ key, label, below, needsAbove }) {
      if (below && needsAbove && !query[below]) return showError(`请先选择${rowOf(below)!.label}`)
      const availableOptions = await options.get(key)!.pick()
      // The parent filter may be selected along with the option, and then needs its name.
      if (below && availableOptions.some(({ above }) => above)) askOnce(below)
      const selectedOption = await pickOne(label, availableOptions, String(query[key] ?? ''))
      if (!selectedOption || (selectedOption.value === query[key] && queryStr[key])) return
      const parentValue = availableOptions.find(({ value }) => value === selectedOption.value)?.above
      if (below && parentValue && parentValue !== query[below]) {
        set(below, parentValue, parentValue)
        learnName(below)
      }
      filters.choose(key, selectedOption.value as Query[typeof key], nameOf(selectedOption))
    },
    optionsOf: ({ key }) => options.get(key)!.reply.data,
    listOf: ({ key }) => options.get(key)!.pick(),
    renewOptions: key => loadOrReload(options.get(key)!.reply),
  }
  return filters
}
