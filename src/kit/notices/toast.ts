import { reactive } from 'vue'

interface Toast {
  text: string
  icon: 'success' | 'fail' | ''
  /** Counts the toasts, so that a repeated text appears anew. */
  count: number
}

/** The only toast of the app. It stays when its page closes, and the next one replaces it. */
export const shownToast = reactive<Toast>({ text: '', icon: '', count: 0 })
let hideTimer: ReturnType<typeof setTimeout> | undefined

interface ToastOptions {
  icon?: Toast['icon']
  duration?: number
}

function show(text: string, { icon = '', duration = 1500 }: ToastOptions = {}) {
  clearTimeout(hideTimer)
  Object.assign(shownToast, { text, icon, count: shownToast.count + 1 })
  hideTimer = setTimeout(() => (shownToast.text = ''), duration)
}

/** Messages shown since the last action of the user. */
let recentMessages: string[] = []
/** Called when the user turns to something else: further messages are not about the last action. */
export const clearRecentMessages = () => void (recentMessages = [])

/**
 * Notes that a call has succeeded. Many pages show only its result: if that cannot be loaded, `showWithLastSuccess` says that the
 * call itself was successful.
 */
export const noteSuccess = () => void (recentMessages.length || recentMessages.push('操作成功'))

export function toast(text: string, options?: ToastOptions) {
  recentMessages = text ? [text] : []
  show(text, options)
}

/** Hides the toast, since an earlier message is not about the next attempt. */
export const hideToast = () => toast('')

let refusalCount = 0
/** How many errors the user has been shown. */
export const countShownErrors = () => refusalCount

/** Shows an error toast, for what has failed or has to be corrected. A form that still waits for something is then not sent. */
export function showError(text: string, options?: ToastOptions) {
  refusalCount += 1
  // Several calls of a page may fail at once.
  const isFurtherError = recentMessages.length > 1 && shownToast.text === recentMessages.join('\n')
  if (!recentMessages.includes(text)) recentMessages.push(text)
  show(isFurtherError ? recentMessages.join('\n') : text, options)
}

/**
 * Called when data could not be loaded, after the error was shown. If it was to show the result of the user's last action, the
 * success message is shown together with the error: otherwise the user would believe that the action has failed, and repeat it.
 */
export function showWithLastSuccess(failure: unknown) {
  if (recentMessages.length > 1 && recentMessages.includes((failure as Error).message))
    show(recentMessages.join('\n'), { duration: 2500 })
}
