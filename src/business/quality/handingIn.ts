import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { isAlike } from '@/kit/typed'
import { findSlot } from './patrol/slots'
import type { TimeSlot } from './records'
import { findTask } from './service'
import { isHandedIn } from './taskEntry'

/** Hands in the result of a task. Where the answer is lost, the task says whether it is in; then there is no answer to give. */
export const handInTask = (id: string, send: () => Promise<ApiResponse>) =>
  sendAndLook(send, async () => {
    const task = await findTask(id)
    return !!task && isHandedIn(task)
  })

/** What is said of a time slot, and how far it is. */
const saidOf = ({ subCheckStatus, subCheckoutResult, subProcessSchemeId, fillRemark }: TimeSlot) => ({
  subCheckStatus,
  subCheckoutResult,
  subProcessSchemeId,
  fillRemark,
})

/**
 * Whether a time slot is in as it was `sent`. It may have been handed in before, or saved with all that is said of it: it has to be
 * closed, and not as it was `before`.
 */
export function isSlotIn(now: TimeSlot, sent: TimeSlot, before: TimeSlot) {
  const { subCheckStatus } = now
  const isAsSent = isAlike(saidOf(now), { ...saidOf(sent), subCheckStatus })
  return String(subCheckStatus) !== '1' && isAsSent && !isAlike(saidOf(now), saidOf(before))
}

/** The same for a time slot, which was as `before`. */
export const handInSlot = (id: string, sent: TimeSlot, before: TimeSlot, send: () => Promise<ApiResponse>) =>
  sendAndLook(send, async () => {
    const now = await findSlot(id, sent.taskSubId)
    return !!now && isSlotIn(now.slot, sent, before)
  })
