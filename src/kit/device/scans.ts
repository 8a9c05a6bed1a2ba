import { getCurrentInstance, inject, nextTick, onScopeDispose, watch } from 'vue'
import { popup } from '../notices/popup'
import { topPage } from '../pages/stack'
import { pageKey } from '../pages/context'
import { appVisible } from '../pages/visible'
import { forgetTaps } from '../taps'
import { host } from './current'
import { scanCode } from './scanCode'

type Handler = (code: string) => unknown

/** Those that ask for codes, the topmost last. */
const asking: { isShown: () => boolean; isBusy: () => boolean; handler: Handler }[] = []
const pause = 150
let busyUntil = 0
/** Codes that came while their page was sending something. */
const kept: string[] = []

const topmost = () => (appVisible.value ? [...asking].reverse().find(({ isShown }) => isShown()) : undefined)

/** What is scanned while a page is sending waits for the one that follows. */
function hand(code: string) {
  const taker = topmost()
  if (taker?.isBusy()) kept.push(code)
  else taker?.handler(code)
}

/**
 * Says whether somebody asks for codes, and hands it over. A repeat within a moment counts as taken and goes nowhere: what counts
 * is when it was scanned, since a busy page gets round to it late.
 */
export function takeScan(code: string, at = performance.now()): boolean {
  if (!topmost()) return false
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
function refuse(content = '当前不能扫码') {
  const told = popup.popup_list.find(message => message.content === content)
  if (told) popup.close(told.uuid)
  popup.open({ type: 'warn', content, timeout: 2500 })
}

host.onScanEngine((code, at, staysAsText) => {
  const isTaken = takeScan(code, at)
  if (!isTaken && !staysAsText) refuse()
  return isTaken
})

function handOn() {
  if (kept.length && !topmost()) refuse()
  for (const code of kept.splice(0)) hand(code)
}

/** What was not sent stays on its page: the next code would only take its place. */
function giveBack() {
  if (kept.splice(0).length) refuse('上次提交未完成，请重新扫描刚才的条码')
}

/** A popup keeps its content when it closes, out of sight. */
function isInSight(root: Node | null | undefined) {
  const element = root instanceof Element ? root : root?.parentElement
  return !element || element.getClientRects().length > 0
}

/**
 * Gives the codes of the handheld's built-in scanner to the page while it is shown, or to the content of a popup that lies on
 * it. A component that has the popup inside says itself when that is open. What is scanned while the page is busy sending waits
 * for the page that follows. Answers with what lets the user show a code to the camera instead.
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
      if (open) asking.push(entry)
    },
    { immediate: true, flush: 'sync' },
  )
  watch(isBusy, busy => busy || (isShown() && giveBack()))
  onScopeDispose(() => {
    leave()
    // The page that follows has to be drawn first.
    if (kept.length) setTimeout(handOn, 100)
  })

  return async () => {
    const code = await scanCode()
    if (code) await handler(code)
  }
}
