import { hasInjectionContext, inject } from 'vue'
import { askUser } from './notices/dialog'
import { forgetTold, noteDone, toast } from './notices/toast'
import { writeAddress } from './pages/address'
import { pageKey } from './pages/context'
import type { Page } from './pages/stack'
import { wasLost } from './refused'
import { storage } from './storage'

/** Calls `lost` when a call fails that may have taken effect all the same, since only its answer was lost. */
export async function noticeLost<Result>(send: () => Promise<Result>, lost: () => void): Promise<Result> {
  // Without a network nothing has left the device.
  const mayArrive = navigator.onLine
  // What worked before says nothing of this.
  forgetTold()
  try {
    const result = await send()
    noteDone()
    return result
  } catch (error) {
    if (mayArrive && wasLost(error)) lost()
    throw error
  }
}

/**
 * For changes of something that can be looked up. After a failure `look` shows it as it is now, since somebody else may have been
 * faster, and says whether the change is there: then only its answer was lost, and there is none to give.
 */
export async function sendAndLook<Result>(
  send: () => Promise<Result>,
  look: () => Promise<boolean>,
): Promise<Result | undefined> {
  let isLost = false
  try {
    return await noticeLost(send, () => (isLost = true))
  } catch (error) {
    if (!(await look()) || !isLost) throw error
    // The last thing he was told is that it failed.
    toast('操作成功', { icon: 'success' })
    return undefined
  }
}

/** What was sent without an answer, and when: by the page where it was, or by a name. It may have taken effect. */
const storeKey = 'doubtfulBookings'
/** After a week, whoever goes on there has another reason. */
const memory = 7 * 24 * 3600_000
/** Pages on which the last answer was lost. */
const doubtfulPages = new WeakSet<Page>()

const doubts = () => storage.get<Record<string, number>>(storeKey) ?? {}
const isRecent = (time = -Infinity) => Date.now() - time < memory
/** All at once: a document may have hundreds of lines. */
function noteDoubts(subjects: string[], areIn: boolean) {
  // Where the subject is an id, it may have come as a number.
  const names = subjects.map(String)
  const others = Object.entries(doubts()).filter(([name, time]) => isRecent(time) && !names.includes(name))
  const noted = areIn ? names.map(name => [name, Date.now()]) : []
  storage.set(storeKey, Object.fromEntries([...others, ...noted]))
}

/** What a booking changes does not name its page: of records only the ids count. */
const idsOf = (value: unknown): unknown =>
  Array.isArray(value) ? value.map(idsOf) : typeof value === 'object' && value !== null ? (value as { id?: unknown }).id : value
const subjectOf = ({ path, query }: Page) =>
  writeAddress(path, Object.fromEntries(Object.entries(query).map(([name, value]) => [name, idsOf(value)])))

/** Whether the user was left without an answer on this page. */
export const isLeftInDoubt = (page: Page) => doubtfulPages.has(page)

/**
 * For calls that book something, and would book it twice. After one whose answer was lost, the user decides whether the next is sent,
 * also when he has left the page or the app meanwhile; nothing: it was not. `subject`: what is booked, where the address of the page
 * does not say it; several, where they go out together.
 */
export function useBooking() {
  const page = hasInjectionContext() ? inject(pageKey, undefined)?.page : undefined
  const own = page ? subjectOf(page) : ''

  function settle(subject: string | string[] = own) {
    noteDoubts([subject].flat(), false)
    if (page) doubtfulPages.delete(page)
  }

  async function book<Result>(send: () => Promise<Result>, subject: string | string[] = own): Promise<Result | undefined> {
    const subjects = [subject].flat()
    const known = doubts()
    const wasDoubtful = subjects.some(each => isRecent(known[each]))
    if (wasDoubtful && !(await askUser('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？'))) return undefined
    let isLost = false
    // The phone may end the app before the answer comes.
    noteDoubts(subjects, true)
    try {
      const result = await noticeLost(send, () => (isLost = true))
      settle(subject)
      return result
    } catch (error) {
      if (isLost && page) doubtfulPages.add(page)
      if (!isLost && !wasDoubtful) settle(subject)
      throw error
    }
  }
  /** `settle`: what became of it was looked up. */
  return Object.assign(book, { settle })
}
