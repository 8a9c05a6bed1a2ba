import { inject, onScopeDispose, watch } from 'vue'
import { noteTapTargetChange } from '../taps'
import { topPage, type Page } from './stack'
import { pageKey } from './context'

/**
 * Registers a handler that the back key calls before it leaves the page. If it returns true, the page stays, since the handler has
 * closed something or a call is still open. Returns a function that removes the handler.
 */
export function addBackHandler(page: Page, close: () => boolean) {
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
      if (open || before) noteTapTargetChange()
      const page = open && (ownPage ?? topPage.value)
      removeHandler = page ? addBackHandler(page, () => (close(), true)) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => {
    removeHandler()
    if (isOpen()) noteTapTargetChange()
  })
}
