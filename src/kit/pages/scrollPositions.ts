import { inject, nextTick, watch } from 'vue'
import { pageKey } from './context'

/**
 * Keeps a scroll position for each part of a page that shows one part at a time. A part that is shown for the first time begins
 * at its top.
 */
export function useScrollPositions(part: () => unknown) {
  const { root } = inject(pageKey)!
  const positions = new Map<unknown, number>()
  watch(part, async (now, before) => {
    const content = root.value!.querySelector('.page-content')!
    positions.set(before, content.scrollTop)
    await nextTick()
    content.scrollTo(0, positions.get(now) ?? 0)
  })
}
