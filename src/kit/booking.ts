import { hasInjectionContext, inject } from 'vue'
import { askUser } from './notices/dialog'
import { clearRecentMessages, noteSuccess, toast } from './notices/toast'
import { writeAddress } from './pages/address'
import { pageKey } from './pages/context'
import type { Page } from './pages/stack'
import { hasNoAnswer } from './reportedError'
import { storage } from './storage'

/** Calls `onLost` when a call fails without an answer: it may have taken effect all the same. */
export async function detectLostAnswer<Result>(send: () => Promise<Result>, onLost: () => void): Promise<Result> {
  // Offline, the call cannot have left the device.
  const isOnline = navigator.onLine
  // Earlier messages are not about this call.
  clearRecentMessages()
  try {
    const result = await send()
    noteSuccess()
    return result
  } catch (error) {
    if (isOnline && hasNoAnswer(error)) onLost()
    throw error
  }
}

/**
 * Sends a change whose effect can be looked up. After any failure `verify` loads the current state, since somebody else may have
 * been faster, and returns whether the change is there. If it is and only the answer was lost, the call has succeeded, with an
 * undefined result.
 */
export async function sendAndVerify<Result>(
  send: () => Promise<Result>,
  verify: () => Promise<boolean>,
): Promise<Result | undefined> {
  let isLost = false
  try {
    return await detectLostAnswer(send, () => (isLost = true))
  } catch (error) {
    if (!(await verify()) || !isLost) throw error
    // The last message that the user has seen is an error.
    toast('操作成功', { icon: 'success' })
    return undefined
  }
}

/**
 * Storage key of the bookings that were sent without an answer, and so may have taken effect: the time of each by the address of
 * its page, or by the name of what was booked.
 */
const storeKey = 'doubtfulBookings'
/** After a week, the next booking on the same page counts as a new one. */
const maxAge = 7 * 24 * 3600_000
/** Pages on which the last answer was lost. */
const doubtfulPages = new WeakSet<Page>()

const doubtfulBookings = () => storage.get<Record<string, number>>(storeKey) ?? {}
const isRecent = (time = -Infinity) => Date.now() - time < maxAge
/** Marks or clears all subjects with one write, since a document may have hundreds of lines. */
function markDoubtful(subjects: string[], isDoubtful: boolean) {
  // A subject that is an id may be a number.
  const names = subjects.map(String)
  const otherEntries = Object.entries(doubtfulBookings()).filter(([name, time]) => isRecent(time) && !names.includes(name))
  const entries = isDoubtful ? names.map(name => [name, Date.now()]) : []
  storage.set(storeKey, Object.fromEntries([...otherEntries, ...entries]))
}

/**
 * Reduces records to their ids. The booking itself changes their other fields, and the same page has to be recognised afterwards.
 */
const idsOf = (value: unknown): unknown =>
  Array.isArray(value) ? value.map(idsOf) : typeof value === 'object' && value !== null ? (value as { id?: unknown }).id : value
const subjectOf = ({ path, query }: Page) =>
  writeAddress(path, Object.fromEntries(Object.entries(query).map(([name, value]) => [name, idsOf(value)])))

/** Whether the last booking on this page got no answer. */
export const hasUnansweredBooking = (page: Page) => doubtfulPages.has(page)

/**
 * Returns a function that sends a call which would book twice if repeated. If the answer to the last booking of the same subject
 * was lost, the user is asked first, also after leaving the page or the app. If they decline, nothing is sent and the result is
 * undefined. `subject`: what is booked, where the address of the page does not say it; several names for what is sent together.
 */
export function useBooking() {
  const page = hasInjectionContext() ? inject(pageKey, undefined)?.page : undefined
  const pageSubject = page ? subjectOf(page) : ''

  function clearDoubt(subject: string | string[] = pageSubject) {
    markDoubtful([subject].flat(), false)
    if (page) doubtfulPages.delete(page)
  }

  async function book<Result>(
    send: () => Promise<Result>,
    subject: string | string[] = pageSubject,
  ): Promise<Result | undefined> {
    const subjects = [subject].flat()
    const bookings = doubtfulBookings()
    const wasDoubtful = subjects.some(name => isRecent(bookings[name]))
    if (wasDoubtful && !(await askUser('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？'))) return undefined
    let isLost = false
    // Marked before sending, since the phone may end the app before the answer arrives.
    markDoubtful(subjects, true)
    try {
      const result = await detectLostAnswer(send, () => (isLost = true))
      clearDoubt(subject)
      return result
    } catch (error) {
      if (isLost && page) doubtfulPages.add(page)
      if (!isLost && !wasDoubtful) clearDoubt(subject)
      throw error
    }
  }
  /** `settle` clears the doubt once the page has looked up the outcome by itself. */
  return Object.assign(book, { settle: clearDoubt })
}
