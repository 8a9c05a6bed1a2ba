import { computed, shallowReactive, type Ref } from 'vue'

/** Part of the ticks that the checkbox of a row needs. */
export interface RowTicks<Row> {
  isTicked(row: Row): boolean
  mayTick(row: Row): boolean
  toggle(row: Row): void
}

export interface Ticks<Row> extends RowTicks<Row> {
  /** Ticked rows in the order of the list. Rows that the list no longer shows come first. */
  ticked: Ref<Row[]>
  /** Ticked rows in the order in which they were ticked. */
  rowsInTickOrder: Ref<Row[]>
  areAllTicked: Ref<boolean>
  canTickAll: Ref<boolean>
  toggleAll(): void
  clear(): void
}

export interface TickOptions<Row> {
  /** Allows only one ticked row. */
  onlyOne?: boolean
  /** Key of a row, by default the row itself. With its id, a row stays ticked after a reload. */
  keyOf?: (row: Row) => unknown
  /** Whether "全选" ticks a row. By default all rows that may be ticked. */
  isInSelectAll?: (row: Row) => boolean
  /** Keeps rows ticked that the list no longer shows, such as after another search. Needs `keyOf`. */
  staysTicked?: boolean
}

/** Ticked rows of a list. Rows that a reload removes from the list are no longer ticked, unless `staysTicked`. */
export function useTicks<Row extends object>(
  rows: () => Row[],
  mayTick: (row: Row) => boolean = () => true,
  { onlyOne = false, keyOf = row => row, isInSelectAll = mayTick, staysTicked = false }: TickOptions<Row> = {},
): Ticks<Row> {
  /** Ticked rows by their key, as they were when they were ticked. */
  const rowsByKey = shallowReactive(new Map<unknown, Row>())
  const tickableRows = computed(() => rows().filter(mayTick))
  const rowsForSelectAll = computed(() => rows().filter(isInSelectAll))
  const isTicked = (row: Row) => rowsByKey.has(keyOf(row))
  const ticked = computed(() => {
    const shownKeys = new Set(tickableRows.value.map(keyOf))
    const hiddenRows = staysTicked ? [...rowsByKey.values()].filter(row => !shownKeys.has(keyOf(row))) : []
    return [...hiddenRows, ...tickableRows.value.filter(isTicked)]
  })
  const rowsInTickOrder = computed(() => {
    const currentRows = new Map(ticked.value.map(row => [keyOf(row), row]))
    return [...rowsByKey.values()].flatMap(tickedRow => currentRows.get(keyOf(tickedRow)) ?? [])
  })
  const areAllTicked = computed(() => rowsForSelectAll.value.length > 0 && rowsForSelectAll.value.every(isTicked))
  const canTickAll = computed(() => rowsForSelectAll.value.length > 0 && !onlyOne)
  const clear = () => rowsByKey.clear()

  function toggle(row: Row) {
    if (!mayTick(row) || rowsByKey.delete(keyOf(row))) return
    if (onlyOne) clear()
    rowsByKey.set(keyOf(row), row)
  }

  function toggleAll() {
    const tickAll = !areAllTicked.value
    if (!staysTicked) clear()
    for (const row of rowsForSelectAll.value) {
      if (tickAll) rowsByKey.set(keyOf(row), row)
      else rowsByKey.delete(keyOf(row))
    }
  }

  return { ticked, rowsInTickOrder, areAllTicked, canTickAll, isTicked, mayTick, toggle, toggleAll, clear }
}
