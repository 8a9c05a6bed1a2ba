import { reactive } from 'vue'
import { lastAct } from '../taps'

interface Toast {
  text: string
  icon: 'success' | 'fail' | ''
}

/** The one toast of the app: it outlives the page it was opened on, and the next one takes its place. */
export const shownToast = reactive<Toast>({ text: '', icon: '' })
let end: ReturnType<typeof setTimeout> | undefined

interface Look {
  icon?: Toast['icon']
  duration?: number
}

function show(text: string, { icon = '', duration = 1500 }: Look = {}) {
  clearTimeout(end)
  Object.assign(shownToast, { text, icon })
  end = setTimeout(() => (shownToast.text = ''), duration)
}

/** What the user did last and was told of: that it worked. `refusals`: how often he was told since that something did not. */
let success: { text: string; look?: Look; act: object; time: number; refusals: number } | undefined
/** Whatever is told next is about something else. */
export const forgetSuccess = () => void (success = undefined)

export function toast(text: string, look?: Look) {
  show(text, look)
  success = text ? { text, look, act: lastAct(), time: performance.now(), refusals: 0 } : undefined
}

/** What the last attempt was told has no place above what came of the next. */
export function endToast() {
  clearTimeout(end)
  shownToast.text = ''
  forgetSuccess()
}

let refusals = 0
/** How often the user was told that something did not work. */
export const refusalsTold = () => refusals

/** A toast for what did not work or has to be mended: a form that still waits for something is then not sent. */
export function refuse(text: string, look?: Look) {
  refusals += 1
  if (success) success.refusals += 1
  show(text, look)
}

/**
 * Something to look at did not come, and the user was told of that failure. Where it was asked for because of what he has just done,
 * he hears once more that this worked: it must not seem to have failed, or he does it again.
 */
export function successStays(failure: unknown, askedAt: number) {
  if (!success || shownToast.text !== (failure as Error).message) return
  success.refusals -= 1
  const isDue = askedAt - success.time < 10_000 && lastAct() === success.act
  if (isDue && !success.refusals) show(success.text, success.look)
}
