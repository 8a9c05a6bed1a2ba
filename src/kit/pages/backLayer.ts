import { inject, onScopeDispose, watch } from 'vue'
import { noteChange } from '../taps'
import { topPage, type Page } from './stack'
import { pageKey } from './context'

/**
 * Registers a handler that the back key calls before it leaves the page. If it returns true, it has closed something, and the
 * page stays. Returns a function that removes the handler.
 */
export function holdBack(page: Page, close: () => boolean) {
  page.backHandlers.push(close)
  return () => {
    const index = page.backHandlers.indexOf(close)
    if (index >= 0) page.backHandlers.splice(index, 1)
  }
}

/** While `isOpen` returns true, the back key closes a popup, viewer or dialog instead of the page below. */
export function useBackLayer(isOpen: () => boolean, close: () => void) {
  const ownPage = inject(pageKey, undefined)?.page
  let removeHandler = () => {}
  watch(
    isOpen,
    (open, before) => {
      removeHandler()
      if (open || before) noteChange()
      const page = open && (ownPage ?? topPage.value)
      removeHandler = page ? holdBack(page, () => (close(), true)) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => {
    removeHandler()
    if (isOpen()) noteChange()
  })
}
