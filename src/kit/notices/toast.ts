import { reactive } from 'vue'

interface Toast {
  text: string
  icon: 'success' | 'fail' | ''
}

/** The one toast of the app: it outlives the page it was opened on, and the next one takes its place. */
export const shownToast = reactive<Toast>({ text: '', icon: '' })
let end: ReturnType<typeof setTimeout> | undefined

let refusals = 0
/** How often the user was told something other than a success. */
export const refusalsTold = () => refusals

export function toast(text: string, { icon = '', duration = 1500 }: { icon?: Toast['icon']; duration?: number } = {}) {
  clearTimeout(end)
  if (icon !== 'success') refusals += 1
  Object.assign(shownToast, { text, icon })
  end = setTimeout(() => (shownToast.text = ''), duration)
}
