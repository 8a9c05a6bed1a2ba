import { askUser } from './notices/dialog'
import { Refused } from './refused'

/**
 * For calls that book something, and would book it twice. After one whose answer was lost, the user decides whether the next is
 * sent; nothing: it was not.
 */
export function useBooking() {
  let isDoubtful = false

  return async function book<Result>(send: () => Promise<Result>): Promise<Result | undefined> {
    if (isDoubtful && !(await askUser('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？'))) return undefined
    // Without a network nothing has left the device.
    const mayArrive = navigator.onLine
    try {
      const result = await send()
      isDoubtful = false
      return result
    } catch (error) {
      isDoubtful ||= mayArrive && error instanceof Refused && error.code === undefined
      throw error
    }
  }
}
