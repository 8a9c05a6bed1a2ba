import { computed, shallowReactive, type Ref } from 'vue'

export interface Ticks<Row> {
  /** In the order of the list, whatever the order of ticking. */
  ticked: Ref<Row[]>
  all: Ref<boolean>
  /** There is something to tick at once. */
  any: Ref<boolean>
  isTicked(row: Row): boolean
  mayTick(row: Row): boolean
  toggle(row: Row): void
  toggleAll(): void
  clear(): void
}

/** The ticked rows of a list. What a reload takes out of the list is no longer ticked. */
export function useTicks<Row extends object>(
  rows: () => Row[],
  mayTick: (row: Row) => boolean = () => true,
  /** Whoever asks for one row gets no more. */
  onlyOne = false,
): Ticks<Row> {
  const marks = shallowReactive(new Set<Row>())
  const open = computed(() => rows().filter(mayTick))
  const ticked = computed(() => open.value.filter(row => marks.has(row)))
  const all = computed(() => ticked.value.length > 0 && ticked.value.length === open.value.length)
  const any = computed(() => open.value.length > 0 && !onlyOne)
  const isTicked = (row: Row) => marks.has(row)
  const clear = () => marks.clear()

  function toggle(row: Row) {
    if (!mayTick(row) || marks.delete(row)) return
    if (onlyOne) clear()
    marks.add(row)
  }

  function toggleAll() {
    const tickAll = !all.value
    clear()
    if (tickAll) open.value.forEach(row => marks.add(row))
  }

  return { ticked, all, any, isTicked, mayTick, toggle, toggleAll, clear }
}
