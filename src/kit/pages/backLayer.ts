import { inject, onScopeDispose, watch } from 'vue'
import { noteChange } from '../taps'
import { topPage, type Page } from './stack'
import { pageKey } from './context'

/** Puts something between the back key and the page. It answers true when it had something to close, and the page stays. */
export function holdBack(page: Page, close: () => boolean) {
  page.layers.push(close)
  return () => {
    const place = page.layers.indexOf(close)
    if (place >= 0) page.layers.splice(place, 1)
  }
}

/** While it is open, the back key closes this (a popup, a viewer, a dialog) and not the page it lies on, be that covered or not. */
export function useBackLayer(isOpen: () => boolean, close: () => void) {
  const own = inject(pageKey, undefined)?.page
  let release = () => {}
  watch(
    isOpen,
    (open, before) => {
      release()
      if (open || before) noteChange()
      const page = open && (own ?? topPage.value)
      release = page ? holdBack(page, () => (close(), true)) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => {
    release()
    if (isOpen()) noteChange()
  })
}
