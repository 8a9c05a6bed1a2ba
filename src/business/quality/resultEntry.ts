import { currentUser } from '@/api/userInfo'
import { formatTime } from '@/utils/dates'
import { results } from './kinds'

/** What an inspector says of a task or of one of its time slots. */
export interface ResultEntry {
  checkoutTime: string
  checkoutUser: string
  checkoutUserName: string
  /** "1" OK, "2" NG. */
  checkoutResult: string
  processSchemeId: string
  processSchemeName: string
  fillRemark: string
}

type Known = Partial<Record<keyof ResultEntry, string | null>>

/** What is known of a result. */
export const recordedEntry = (known: Known): ResultEntry => ({
  checkoutTime: known.checkoutTime || '',
  checkoutUser: known.checkoutUser || '',
  checkoutUserName: known.checkoutUserName || (known.checkoutUser ? '--' : ''),
  // "0" says that nobody has judged it yet.
  checkoutResult: results.find(({ value }) => value === String(known.checkoutResult))?.value ?? '',
  processSchemeId: known.processSchemeId || '',
  processSchemeName: known.processSchemeName || '',
  fillRemark: known.fillRemark || '',
})

/** What a result will be most often; nothing: the inspector has to say it. */
export type UsualResult = '' | '1' | '2'

/** What is known of a result, and for the rest what it will be most often: inspected now, by whoever is signed in. */
export function resultEntry(known: Known, usualResult: UsualResult = '1'): ResultEntry {
  const entry = recordedEntry(known)
  const { userId = '', userName = '' } = currentUser()
  return {
    ...entry,
    ...(!entry.checkoutUser && { checkoutUser: userId, checkoutUserName: userName }),
    checkoutTime: entry.checkoutTime || formatTime(),
    checkoutResult: entry.checkoutResult || usualResult,
  }
}

/** As services and stored records say that something is on. */
export const isOn = (value: unknown) => value === true || value === 1 || value === '1'
