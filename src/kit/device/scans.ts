import { getCurrentInstance, inject, onScopeDispose, watch } from 'vue'
import { topPage } from '../pages/stack'
import { pageKey } from '../pages/usePage'
import { appVisible } from '../pages/visible'
import { host } from './current'

type Handler = (code: string) => void

/** Those that ask for codes, the topmost last. */
const asking: { isShown: () => boolean; handler: Handler }[] = []
const pause = 150
let busyUntil = 0

/** Hands a code to the one that asks for it. A repeat within a moment counts as taken and goes nowhere. */
export function takeScan(code: string): boolean {
  const taker = appVisible.value && [...asking].reverse().find(({ isShown }) => isShown())
  if (!taker) return false
  const now = performance.now()
  if (now >= busyUntil) {
    busyUntil = now + pause
    // Later, since a field that has the focus is cleared of the code first, and the handler may fill it.
    void Promise.resolve().then(() => taker.handler(code))
  }
  return true
}

host.onScanEngine(takeScan)

/** A popup keeps its content when it closes, out of sight. */
function isInSight(root: Node | null | undefined) {
  const element = root instanceof Element ? root : root?.parentElement
  return !element || element.getClientRects().length > 0
}

/**
 * Gives the codes of the handheld's built-in scanner to the page while it is shown, or to the content of a popup that lies on
 * it. A component that has the popup inside says itself when that is open.
 */
export function usePdaScan(handler: Handler, isOpen: () => boolean = () => true) {
  const component = getCurrentInstance()
  const page = inject(pageKey, undefined)?.page
  const isShown = () => (!page || page === topPage.value) && (!component || isInSight(component.proxy?.$el as Node | null))
  const entry = { isShown, handler }
  const leave = () => {
    const place = asking.indexOf(entry)
    if (place >= 0) asking.splice(place, 1)
  }
  watch(
    isOpen,
    open => {
      leave()
      if (open) asking.push(entry)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(leave)
}
