import { computed, shallowReactive, type Ref } from 'vue'

/** What a mark on a row needs to know. */
export interface RowTicks<Row> {
  isTicked(row: Row): boolean
  mayTick(row: Row): boolean
  toggle(row: Row): void
}

export interface Ticks<Row> extends RowTicks<Row> {
  /** In the order of the list, whatever the order of ticking. */
  ticked: Ref<Row[]>
  /** The same in the order in which they were ticked. */
  inTurn: Ref<Row[]>
  all: Ref<boolean>
  /** There is something to tick at once. */
  any: Ref<boolean>
  toggleAll(): void
  clear(): void
}

/** The ticked rows of a list. What a reload takes out of the list is no longer ticked. */
export function useTicks<Row extends object>(
  rows: () => Row[],
  mayTick: (row: Row) => boolean = () => true,
  {
    onlyOne = false,
    keyOf = row => row,
    atOnce = mayTick,
  }: {
    /** Whoever asks for one row gets no more. */
    onlyOne?: boolean
    /** What is ticked of a row: with its id, a reload that brings the row anew leaves it ticked. */
    keyOf?: (row: Row) => unknown
    /** What "全选" ticks, if not all that may be. */
    atOnce?: (row: Row) => boolean
  } = {},
): Ticks<Row> {
  const marks = shallowReactive(new Set<unknown>())
  const open = computed(() => rows().filter(mayTick))
  const together = computed(() => rows().filter(atOnce))
  const isTicked = (row: Row) => marks.has(keyOf(row))
  const ticked = computed(() => open.value.filter(isTicked))
  const inTurn = computed(() => [...marks].flatMap(mark => open.value.find(row => keyOf(row) === mark) ?? []))
  const all = computed(() => together.value.length > 0 && together.value.every(isTicked))
  const any = computed(() => together.value.length > 0 && !onlyOne)
  const clear = () => marks.clear()

  function toggle(row: Row) {
    if (!mayTick(row) || marks.delete(keyOf(row))) return
    if (onlyOne) clear()
    marks.add(keyOf(row))
  }

  function toggleAll() {
    const tickAll = !all.value
    clear()
    if (tickAll) together.value.forEach(row => marks.add(keyOf(row)))
  }

  return { ticked, inTurn, all, any, isTicked, mayTick, toggle, toggleAll, clear }
}
