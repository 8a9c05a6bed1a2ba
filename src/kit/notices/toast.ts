import { reactive } from 'vue'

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

export function toast(text: string, { icon = '', duration = 1500 }: Look = {}) {
  clearTimeout(end)
  Object.assign(shownToast, { text, icon })
  end = setTimeout(() => (shownToast.text = ''), duration)
}

/** What the last attempt was told has no place above what came of the next. */
export function endToast() {
  clearTimeout(end)
  shownToast.text = ''
}

let refusals = 0
/** How often the user was told that something did not work. */
export const refusalsTold = () => refusals

/** A toast for what did not work or has to be mended: a form that still waits for something is then not sent. */
export function refuse(text: string, look?: Look) {
  refusals += 1
  toast(text, look)
}
