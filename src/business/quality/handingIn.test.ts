/*
 * Checks, from three states of one time slot, when a submission without an answer counts as done.
 */
import { expect, test } from 'vitest'
import { isSlotSubmitted } from './handingIn'

const slot = (subCheckStatus: string | number, subCheckoutResult: string | null, fillRemark: string | null = '') => ({
  taskSubId: 'a',
  subCheckStatus,
  subCheckoutResult,
  fillRemark,
  subCheckoutTime: '2026-03-01 08:00:00',
})
/**
 * Also stands in for the stored slot, so a row that uses it three times shows that equal values
 * alone prove nothing.
 */
const good = slot('2', '1')

// Each row lists the slot before, the slot now stored and the slot sent. In the last row, "4" is
// stored though "2" was sent; this still matches, as the sent status is not compared, and "4"
// differs from the earlier "2".
test.each([
  ['open before, and now closed as it was sent', slot('1', null), good, good, true],
  ['the same in numbers, with null for no remark', slot(1, null), slot(2, '1', null), good, true],
  ['closed otherwise by a colleague', slot('1', null), slot('2', '2', '划伤'), good, false],
  ['judged anew in vain', good, good, slot('2', '2', '划伤'), false],
  ['judged anew', good, slot('2', '2', '划伤'), slot('2', '2', '划伤'), true],
  ['handed in once more, which nothing tells from the first time', good, good, good, false],
  ['only saved', slot('1', '1'), slot('1', '1'), slot('1', '1'), false],
  ['saved and then closed', slot('1', '1'), good, slot('1', '1'), true],
  // Some services use the status codes of tasks for time slots.
  ['only saved, and still to inspect', slot('2', '1'), slot('2', '1'), slot('2', '1'), false],
  ['saved while it was to inspect, and then closed', slot('2', '1'), slot('4', '1'), slot('2', '1'), true],
])(
  'a time slot whose submission got no answer, %s, counts as submitted: %#',
  (_, previousSlot, currentSlot, submittedSlot, isSubmitted) => {
    type Arguments = Parameters<typeof isSlotSubmitted>
    // The function takes the stored slot first and the earlier one last, unlike the rows.
    expect(isSlotSubmitted(...([currentSlot, submittedSlot, previousSlot] as Arguments))).toBe(isSubmitted)
  },
)
