import { getCurrentInstance, inject, nextTick, onScopeDispose, watch } from 'vue'
import { popup } from '../notices/popup'
import { topPage, type Page } from '../pages/stack'
import { pageKey } from '../pages/context'
import { appVisible } from '../pages/visible'
import { forgetTaps } from '../taps'
import { host } from './current'
import { scanCode } from './scanCode'

type Handler = (code: string) => unknown
interface Taker {
  isShown: () => boolean
  isBusy: () => boolean
  handler: Handler
}

/** Those that ask for codes, the topmost last. */
const asking: Taker[] = []
const pause = 150
let busyUntil = 0
/** So long a page that is there may take until it asks for codes for the first time. */
const patience = 3000
const haveAsked = new WeakSet<Page>()

const topmost = () => (appVisible.value ? [...asking].reverse().find(({ isShown }) => isShown()) : undefined)
/** Another page is on its way, for which the user scans already. */
const isLeft = () => !!topPage.value?.isLeft
function mayAskYet() {
  const page = topPage.value
  if (!appVisible.value || !page) return false
  return isLeft() || (!haveAsked.has(page) && performance.now() - (page.shownSince ?? Infinity) < patience)
}

/**
 * Codes that nobody could take yet. They go to whatever asks for codes next, but for two cases in which the user is told to scan again.
 * `before`: the form that was just being sent, or about to open a page. If it also asks next, that has failed, and the code would take the
 * place of what still stands there. `page`: where it was scanned. If that is closed by now, the user has gone back and done without it.
 */
const kept: { code: string; before?: Taker; page?: Page }[] = []
let handsOn = false

function mustWait() {
  const taker = topmost()
  return isLeft() || (taker ? taker.isBusy() : mayAskYet())
}

/** Hands them on as soon as somebody can take them, or nobody will. */
async function handOn() {
  if (handsOn) return
  handsOn = true
  do await new Promise(resolve => setTimeout(resolve, 100))
  while (mustWait())
  handsOn = false
  const codes = kept.splice(0)
  const taker = topmost()
  if (!taker) warn()
  else if (codes.some(({ before, page }) => before === taker || (page && page.id > topPage.value!.id))) {
    warn('刚才的条码未生效，请重新扫描')
  } else for (const { code } of codes) hand(code)
}

function hand(code: string) {
  const taker = topmost()
  const isHeld = isLeft() || taker?.isBusy()
  if (taker && !isHeld && !kept.length) return taker.handler(code)
  kept.push(isHeld ? { code, before: taker } : { code, page: topPage.value })
  void handOn()
}

/**
 * Says whether somebody asks for codes, or may soon, and hands it over. A repeat within a moment counts as taken and goes nowhere:
 * what counts is when it was scanned, since a busy page gets round to it late. `staysAsText`: a field has it if nobody takes it.
 */
export function takeScan(code: string, at = performance.now(), staysAsText = false): boolean {
  if (!topmost() && !(staysAsText ? isLeft() : mayAskYet())) return false
  if (at < busyUntil) return true
  busyUntil = at + pause
  forgetTaps()
  // Later, since a field that has the focus is cleared of the code first, whoever watches it follows, and the handler may fill it.
  void Promise.resolve()
    .then(() => nextTick())
    .then(() => hand(code))
  return true
}

/** Labels come in a rhythm: the same message is not piled up for each. */
function warn(content = '当前不能扫码') {
  const told = popup.popup_list.find(message => message.content === content)
  if (told) popup.close(told.uuid)
  popup.open({ type: 'warn', content, timeout: 2500 })
}

host.onScanEngine((code, at, staysAsText) => {
  const isTaken = takeScan(code, at, staysAsText)
  if (!isTaken && !staysAsText) warn()
  return isTaken
})

/** A popup keeps its content when it closes, out of sight. */
function isInSight(root: Node | null | undefined) {
  const element = root instanceof Element ? root : root?.parentElement
  return !element || element.getClientRects().length > 0
}

/**
 * Gives the codes of the handheld's built-in scanner to the page while it is shown, or to the content of a popup that lies on
 * it. A component that has the popup inside says itself when that is open. What is scanned while the page is busy sending, or
 * another one is opening, waits for the page that follows. Answers with what lets the user show a code to the camera instead.
 */
export function usePdaScan(handler: Handler, isOpen: () => boolean = () => true, isBusy: () => boolean = () => false) {
  const component = getCurrentInstance()
  const page = inject(pageKey, undefined)?.page
  const isShown = () => (!page || page === topPage.value) && (!component || isInSight(component.proxy?.$el as Node | null))
  const entry = { isShown, isBusy, handler }
  const leave = () => {
    const place = asking.indexOf(entry)
    if (place >= 0) asking.splice(place, 1)
  }
  watch(
    isOpen,
    open => {
      leave()
      if (!open) return
      asking.push(entry)
      if (page) haveAsked.add(page)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(leave)

  return async () => {
    const code = await scanCode()
    if (code) await handler(code)
  }
}
