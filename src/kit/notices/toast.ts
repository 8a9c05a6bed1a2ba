import { reactive } from 'vue'

interface Toast {
  text: string
  icon: 'success' | 'fail' | ''
  /** The same may be told again while it still stands there. */
  count: number
}

/** The one toast of the app: it outlives the page it was opened on, and the next one takes its place. */
export const shownToast = reactive<Toast>({ text: '', icon: '', count: 0 })
let end: ReturnType<typeof setTimeout> | undefined

interface Look {
  icon?: Toast['icon']
  duration?: number
}

function show(text: string, { icon = '', duration = 1500 }: Look = {}) {
  clearTimeout(end)
  Object.assign(shownToast, { text, icon, count: shownToast.count + 1 })
  end = setTimeout(() => (shownToast.text = ''), duration)
}

/** What the user was told since he last did something. */
let told: string[] = []
/** He has turned to something else, and what comes now is about that. */
export const forgetTold = () => void (told = [])

/** A call has succeeded. Many pages only show what came of it; where that does not come, `tellTogether` says that it is done. */
export const noteDone = () => void (told.length || told.push('操作成功'))

export function toast(text: string, look?: Look) {
  told = text ? [text] : []
  show(text, look)
}

/** What the last attempt was told has no place above what came of the next. */
export const endToast = () => toast('')

let refusals = 0
/** How often the user was told that something did not work. */
export const refusalsTold = () => refusals

/** A toast for what did not work or has to be mended: a form that still waits for something is then not sent. */
export function refuse(text: string, look?: Look) {
  refusals += 1
  // Several calls of one page may fail.
  const isOneMore = told.length > 1 && shownToast.text === told.join('\n')
  if (!told.includes(text)) told.push(text)
  show(isOneMore ? told.join('\n') : text, look)
}

/**
 * Something to look at did not come, and the user was told so. Where it was asked for because of what he has just done, he reads both:
 * what worked must not seem to have failed, or he does it again.
 */
export function tellTogether(failure: unknown) {
  if (told.length > 1 && told.includes((failure as Error).message)) show(told.join('\n'), { duration: 2500 })
}
