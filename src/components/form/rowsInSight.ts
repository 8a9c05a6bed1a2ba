import { computed, ref, watch, type WatchSource } from 'vue'

const drawnRows = 40

/**
 * Renders only those rows of a long list that are in sight or near it. All rows have the same height. When `search` changes, the
 * list is shown from its first row.
 */
export function useRowsInSight<Row>(rows: () => Row[], height: number, search: WatchSource) {
  const scrollTop = ref(0)
  let list: HTMLElement | undefined
  const firstRow = computed(() => Math.max(0, Math.min(Math.floor(scrollTop.value / height) - 10, rows().length - drawnRows)))
  // An empty list loses its scroll position without a scroll event.
  watch(
    () => rows().length,
    length => length || (scrollTop.value = 0),
  )
  watch(search, () => {
    scrollTop.value = 0
    if (list) list.scrollTop = 0
  })
  return {
    rowsInSight: computed(() => rows().slice(firstRow.value, firstRow.value + drawnRows)),
    /** Style of the element around the rows, which is as high as all rows together. */
    listStyle: computed(() => ({ height: `${rows().length * height}px`, paddingTop: `${firstRow.value * height}px` })),
    scroll(event: Event) {
      list = event.currentTarget as HTMLElement
      scrollTop.value = list.scrollTop
    },
  }
}
