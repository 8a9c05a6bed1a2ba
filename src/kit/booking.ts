import { askUser } from './notices/dialog'
import { forgetTold, noteDone } from './notices/toast'
import { Refused } from './refused'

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
    if (mayArrive && error instanceof Refused && error.code === undefined) lost()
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
    return undefined
  }
}

/**
 * For calls that book something, and would book it twice. After one whose answer was lost, the user decides whether the next is
 * sent; nothing: it was not.
 */
export function useBooking() {
  let isDoubtful = false

  return async function book<Result>(send: () => Promise<Result>): Promise<Result | undefined> {
    if (isDoubtful && !(await askUser('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？'))) return undefined
    const result = await noticeLost(send, () => (isDoubtful = true))
    isDoubtful = false
    return result
  }
}
