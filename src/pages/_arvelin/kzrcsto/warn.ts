import { popup } from '@/kit/notices/popup'

/** Why something cannot be done yet. */
export const warn = (content: string) => popup.open({ type: 'warn', content })

/** Says that it is done, and gives the user a moment to see it. */
export function done(content: string, moment = 0) {
  popup.open({ type: 'success', content })
  return new Promise(resolve => setTimeout(resolve, moment))
}
