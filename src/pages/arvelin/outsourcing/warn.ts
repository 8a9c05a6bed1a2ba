import { popup } from '@/kit/notices/popup'

/** Tells the user why an action is not possible yet. */
export const warn = (content: string) => popup.open({ type: 'warn', content })

/** Shows a success message. Resolves after `delay` milliseconds, so that the user has time to read it. */
export function showSuccess(content: string, delay = 0) {
  popup.open({ type: 'success', content })
  return new Promise(resolve => setTimeout(resolve, delay))
}
