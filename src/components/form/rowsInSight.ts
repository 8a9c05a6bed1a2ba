import { computed, ref, watch } from 'vue'

const drawn = 40

/** Draws only those rows of a long list that are in sight or near it. All rows are equally high. */
export function useRowsInSight<Row>(rows: () => Row[], height: number) {
  const scrolled = ref(0)
  const first = computed(() => Math.max(0, Math.min(Math.floor(scrolled.value / height) - 10, rows().length - drawn)))
  // An empty list has lost its place, and says nothing of it.
  watch(
    () => rows().length,
    length => length || (scrolled.value = 0),
  )
  return {
    inSight: computed(() => rows().slice(first.value, first.value + drawn)),
    /** For the element around the rows: it is as high as all of them. */
    room: computed(() => ({ height: `${rows().length * height}px`, paddingTop: `${first.value * height}px` })),
    scroll: (event: Event) => (scrolled.value = (event.currentTarget as HTMLElement).scrollTop),
  }
}
