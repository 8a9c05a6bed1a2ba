import { inject, nextTick, watch } from 'vue'
import { pageKey } from './context'

/** Of the parts that a page shows in turn, a new one begins at its top, and any other shows again where it was left. */
export function useReadingPlaces(part: () => unknown) {
  const { root } = inject(pageKey)!
  const places = new Map<unknown, number>()
  watch(part, async (now, before) => {
    const content = root.value!.querySelector('.page-content')!
    places.set(before, content.scrollTop)
    await nextTick()
    content.scrollTo(0, places.get(now) ?? 0)
  })
}
