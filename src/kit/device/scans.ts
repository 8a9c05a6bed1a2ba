import { getCurrentInstance, inject, nextTick, onScopeDispose, watch } from 'vue'
import { popup } from '../notices/popup'
import { topPage, type Page } from '../pages/stack'
import { pageKey } from '../pages/context'
import { appVisible } from '../pages/visible'
import { resetTaps } from '../taps'
import { host } from './current'
import { scanCode } from './scanCode'

type Handler = (code: string) => unknown
interface ScanHandler {
  isShown: () => boolean
  isBusy: () => boolean
  handler: Handler
}

/** Everything that currently accepts codes, the topmost last. */
const activeHandlers: ScanHandler[] = []
const repeatTime = 150
let repeatsUntil = 0
/** Milliseconds that a page has until it accepts codes for the first time. */
const firstHandlerTime = 3000
const pagesWithHandler = new WeakSet<Page>()

const topHandler = () => (appVisible.value ? [...activeHandlers].reverse().find(({ isShown }) => isShown()) : undefined)
/** Whether another page is opening, for which the user may scan already. */
const isPageOpening = () => !!topPage.value?.isBeingReplaced
function mayAcceptSoon() {
  const page = topPage.value
  if (!appVisible.value || !page) return false
  return isPageOpening() || (!pagesWithHandler.has(page) && performance.now() - (page.shownSince ?? Infinity) < firstHandlerTime)
}

/**
 * Codes that nothing could accept yet. They go to whatever accepts codes next, except in two cases, in which the user is told to
 * scan again.
 * `before`: the form that was just sending or opening a page. If it also accepts the next code, that has failed, and the code
 * would replace what is still there.
 * `page`: the page where the code was scanned. If it is closed by now, the user has gone back and done without the code.
 */
const waitingCodes: { code: string; before?: ScanHandler; page?: Page }[] = []
let isDelivering = false

function mustCodesWait() {
  const top = topHandler()
  return isPageOpening() || (top ? top.isBusy() : mayAcceptSoon())
}

/** Delivers the waiting codes as soon as something can accept them, or it is certain that nothing will. */
async function deliverWaitingCodes() {
  if (isDelivering) return
  isDelivering = true
  do await new Promise(resolve => setTimeout(resolve, 100))
  while (mustCodesWait())
  isDelivering = false
  const codes = waitingCodes.splice(0)
  const top = topHandler()
  if (!top) warn()
  else if (codes.some(({ before, page }) => before === top || (page && page.id > topPage.value!.id))) {
    warn('刚才的条码未生效，请重新扫描')
  } else for (const { code } of codes) deliver(code)
}

function deliver(code: string) {
  const top = topHandler()
  const isBlocked = isPageOpening() || top?.isBusy()
  if (top && !isBlocked && !waitingCodes.length) return top.handler(code)
  waitingCodes.push(isBlocked ? { code, before: top } : { code, page: topPage.value })
  void deliverWaitingCodes()
}

/**
 * Delivers a scanned code, and returns whether anything accepts codes or may do so soon. Repeats within a moment are dropped and
 * count as accepted: what matters is when they were scanned, since a busy page handles them late. `staysAsText`: if nothing
 * accepts the code, it stays in the input field as text.
 */
export function dispatchScan(code: string, at = performance.now(), staysAsText = false): boolean {
  if (!topHandler() && !(staysAsText ? isPageOpening() : mayAcceptSoon())) return false
  if (at < repeatsUntil) return true
  repeatsUntil = at + repeatTime
  resetTaps()
  // Delivered later: first the code is removed from the focused field, then the watchers of that field run, and then the handler
  // may fill it.
  void Promise.resolve()
    .then(() => nextTick())
    .then(() => deliver(code))
  return true
}

/** Warns the user. A message that is still visible is replaced, since codes are scanned in quick succession. */
function warn(content = '当前不能扫码') {
  const openMessage = popup.popup_list.find(message => message.content === content)
  if (openMessage) popup.close(openMessage.uuid)
  popup.open({ type: 'warn', content, timeout: 2500 })
}

host.onScanEngine((code, at, staysAsText) => {
  const isTaken = dispatchScan(code, at, staysAsText)
  if (!isTaken && !staysAsText) warn()
  return isTaken
})

/** Whether an element is visible. A popup keeps its hidden content when it closes. */
function isInSight(root: Node | null | undefined) {
  const element = root instanceof Element ? root : root?.parentElement
  return !element || element.getClientRects().length > 0
}

/**
 * Passes the codes of the built-in scanner to a page while it is shown, or to the content of the popup above it. A component that
 * contains the popup tells with `isOpen` whether that is open. Codes wait while the page is busy sending or another one is
 * opening. Returns a function that scans with the camera instead.
 */
export function usePdaScan(handler: Handler, isOpen: () => boolean = () => true, isBusy: () => boolean = () => false) {
  const component = getCurrentInstance()
  const page = inject(pageKey, undefined)?.page
  const isShown = () => (!page || page === topPage.value) && (!component || isInSight(component.proxy?.$el as Node | null))
  const scanHandler = { isShown, isBusy, handler }
  const removeHandler = () => {
    const index = activeHandlers.indexOf(scanHandler)
    if (index >= 0) activeHandlers.splice(index, 1)
  }
  watch(
    isOpen,
    open => {
      removeHandler()
      if (!open) return
      activeHandlers.push(scanHandler)
      if (page) pagesWithHandler.add(page)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(removeHandler)

  return async () => {
    const code = await scanCode()
    if (code) await handler(code)
  }
}
