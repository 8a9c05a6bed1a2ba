import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { findSlot } from './patrol/slots'
import { findTask } from './service'
import { isHandedIn } from './taskEntry'

/** Hands in the result of a task. Where the answer is lost, the task says whether it is in; then there is no answer to give. */
export const handInTask = (id: string, send: () => Promise<ApiResponse>) =>
  sendAndLook(send, async () => {
    const task = await findTask(id)
    return !!task && isHandedIn(task)
  })

/** The same for a time slot, which may be inspected once more: when it is in, it has the time that was sent. */
export const handInSlot = (id: string, taskSubId: string, checkoutTime: string, send: () => Promise<ApiResponse>) =>
  sendAndLook(send, async () => (await findSlot(id, taskSubId))?.slot.subCheckoutTime === checkoutTime)
