import { computed, ref, watch, type WatchSource } from 'vue'

const drawn = 40

/**
 * Draws only those rows of a long list that are in sight or near it. All rows are equally high. After another `search` the list
 * is shown from its first row on.
 */
export function useRowsInSight<Row>(rows: () => Row[], height: number, search: WatchSource) {
  const scrolled = ref(0)
  let list: HTMLElement | undefined
  const first = computed(() => Math.max(0, Math.min(Math.floor(scrolled.value / height) - 10, rows().length - drawn)))
  // An empty list has lost its place, and says nothing of it.
  watch(
    () => rows().length,
    length => length || (scrolled.value = 0),
  )
  watch(search, () => {
    scrolled.value = 0
    if (list) list.scrollTop = 0
  })
  return {
    inSight: computed(() => rows().slice(first.value, first.value + drawn)),
    /** For the element around the rows: it is as high as all of them. */
    room: computed(() => ({ height: `${rows().length * height}px`, paddingTop: `${first.value * height}px` })),
    scroll(event: Event) {
      list = event.currentTarget as HTMLElement
      scrolled.value = list.scrollTop
    },
  }
}
