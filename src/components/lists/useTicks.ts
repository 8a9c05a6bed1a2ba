import { computed, shallowReactive, type Ref } from 'vue'

/** What a mark on a row needs to know. */
export interface RowTicks<Row> {
  isTicked(row: Row): boolean
  mayTick(row: Row): boolean
  toggle(row: Row): void
}

export interface Ticks<Row> extends RowTicks<Row> {
  /** In the order of the list, whatever the order of ticking; before them those that it no longer shows. */
  ticked: Ref<Row[]>
  /** The same in the order in which they were ticked. */
  inTurn: Ref<Row[]>
  all: Ref<boolean>
  /** There is something to tick at once. */
  any: Ref<boolean>
  toggleAll(): void
  clear(): void
}

export interface TickOptions<Row> {
  /** Whoever asks for one row gets no more. */
  onlyOne?: boolean
  /** What is ticked of a row: with its id, a reload that brings the row anew leaves it ticked. */
  keyOf?: (row: Row) => unknown
  /** What "全选" ticks, if not all that may be. */
  atOnce?: (row: Row) => boolean
  /** Whoever searches one row after the other wants them all. Needs `keyOf`. */
  staysTicked?: boolean
}

/** The ticked rows of a list. What a reload takes out of the list is no longer ticked, unless `staysTicked`. */
export function useTicks<Row extends object>(
  rows: () => Row[],
  mayTick: (row: Row) => boolean = () => true,
  { onlyOne = false, keyOf = row => row, atOnce = mayTick, staysTicked = false }: TickOptions<Row> = {},
): Ticks<Row> {
  /** Each row as it was when it was ticked. */
  const marks = shallowReactive(new Map<unknown, Row>())
  const open = computed(() => rows().filter(mayTick))
  const together = computed(() => rows().filter(atOnce))
  const isTicked = (row: Row) => marks.has(keyOf(row))
  const ticked = computed(() => {
    const shown = new Set(open.value.map(keyOf))
    const others = staysTicked ? [...marks.values()].filter(row => !shown.has(keyOf(row))) : []
    return [...others, ...open.value.filter(isTicked)]
  })
  const inTurn = computed(() => {
    const newest = new Map(ticked.value.map(row => [keyOf(row), row]))
    return [...marks.values()].flatMap(was => newest.get(keyOf(was)) ?? [])
  })
  const all = computed(() => together.value.length > 0 && together.value.every(isTicked))
  const any = computed(() => together.value.length > 0 && !onlyOne)
  const clear = () => marks.clear()

  function toggle(row: Row) {
    if (!mayTick(row) || marks.delete(keyOf(row))) return
    if (onlyOne) clear()
    marks.set(keyOf(row), row)
  }

  function toggleAll() {
    const tickAll = !all.value
    if (!staysTicked) clear()
    for (const row of together.value) {
      if (tickAll) marks.set(keyOf(row), row)
      else marks.delete(keyOf(row))
    }
  }

  return { ticked, inTurn, all, any, isTicked, mayTick, toggle, toggleAll, clear }
}
