import { currentUser } from '@/api/userInfo'
import { formatTime } from '@/utils/dates'
import { results } from './kinds'

/** Form data for the result of a task or of one of its time slots. */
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

type StoredResult = Partial<Record<keyof ResultEntry, string | null>>

/** Form data of a stored result, without defaults. */
export const entryWithoutDefaults = (storedResult: StoredResult): ResultEntry => ({
  checkoutTime: storedResult.checkoutTime || '',
  checkoutUser: storedResult.checkoutUser || '',
  checkoutUserName: storedResult.checkoutUserName || (storedResult.checkoutUser ? '--' : ''),
  // "0" means that there is no result yet.
  checkoutResult: results.find(({ value }) => value === String(storedResult.checkoutResult))?.value ?? '',
  processSchemeId: storedResult.processSchemeId || '',
  processSchemeName: storedResult.processSchemeName || '',
  fillRemark: storedResult.fillRemark || '',
})

/** Result that the form proposes. Empty if the inspector has to choose it. */
export type ProposedResult = '' | '1' | '2'

/** Form data of a stored result. Defaults for missing fields: inspected now, by the current user, with `proposedResult`. */
export function resultEntry(storedResult: StoredResult, proposedResult: ProposedResult = '1'): ResultEntry {
  const entry = entryWithoutDefaults(storedResult)
  const { userId = '', userName = '' } = currentUser()
  return {
    ...entry,
    ...(!entry.checkoutUser && { checkoutUser: userId, checkoutUserName: userName }),
    checkoutTime: entry.checkoutTime || formatTime(),
    checkoutResult: entry.checkoutResult || proposedResult,
  }
}

/** Whether a flag is set, in any of the notations that services use. */
export const isOn = (value: unknown) => value === true || value === 1 || value === '1'
