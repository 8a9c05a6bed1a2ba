import type { ApiResponse } from '@/api/request'
import { sendAndVerify } from '@/kit/booking'
import { isAlike } from '@/kit/mergeForm'
import { findSlot } from './patrol/slots'
import type { TimeSlot } from './records'
import { findTask } from './service'
import { isHandedIn } from './taskEntry'

/**
 * Submits the result of a task. If the answer is lost, the status of the task tells whether it was submitted; there is no reply
 * then.
 */
export const handInTask = (id: string, send: () => Promise<ApiResponse>) =>
  sendAndVerify(send, async () => {
    const task = await findTask(id)
    return !!task && isHandedIn(task)
  })

/** Fields of a time slot that a submission may change. */
const submittedFields = ({ subCheckStatus, subCheckoutResult, subProcessSchemeId, fillRemark }: TimeSlot) => ({
  subCheckStatus,
  subCheckoutResult,
  subProcessSchemeId,
  fillRemark,
})

/**
 * Whether a time slot was submitted with the values of `submittedSlot`. The same values may have been saved or submitted before,
 * so the slot also has to be closed, and to differ from `previousSlot`.
 */
export function isSlotSubmitted(currentSlot: TimeSlot, submittedSlot: TimeSlot, previousSlot: TimeSlot) {
  const { subCheckStatus } = currentSlot
  const hasSubmittedValues = isAlike(submittedFields(currentSlot), { ...submittedFields(submittedSlot), subCheckStatus })
  return (
    String(subCheckStatus) !== '1' && hasSubmittedValues && !isAlike(submittedFields(currentSlot), submittedFields(previousSlot))
  )
}

/**
 * Submits a time slot. `previousSlot`: the slot before the submission, to tell whether a request without an answer took effect.
 */
export const handInSlot = (id: string, submittedSlot: TimeSlot, previousSlot: TimeSlot, send: () => Promise<ApiResponse>) =>
  sendAndVerify(send, async () => {
    const storedRecord = await findSlot(id, submittedSlot.taskSubId)
    return !!storedRecord && isSlotSubmitted(storedRecord.slot, submittedSlot, previousSlot)
  })
