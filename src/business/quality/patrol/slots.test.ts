/*
 * Checks the rules for time slots with tables of cases: their look, whether they have begun, and
 * how their form starts.
 */
import { expect, test } from 'vitest'
import { hasBegun, slotEntry, slotTone } from './slots'

// A result of "0" has no name, so it counts as no result.
test.each([
  ['2', '2', 'done'],
  ['1', '', 'open'],
  ['1', '0', 'open'],
  ['1', '2', 'bad'],
  ['', '1', 'good'],
  ['', null, 'plain'],
  // Some services send the codes as numbers.
  [2, 1, 'done'],
])('a slot of state %s with result %s looks %s', (subCheckStatus, subCheckoutResult, tone) => {
  expect(slotTone({ taskSubId: 'a', subCheckStatus, subCheckoutResult } as Parameters<typeof slotTone>[0])).toBe(tone)
})

// Times are compared in minutes: 8:30 is 510 and 08:29 is 509, so that slot has not begun. An
// empty start counts as 0.
test.each([
  ['10:00', '09:59', false],
  ['10:00', '10:00', true],
  // A slot can still be inspected after its end.
  ['07:00', '21:30', true],
  ['8:30', '08:29', false],
  ['', '00:00', true],
])('a time slot from %s has begun at %s: %s', (startTime, time, hasStarted) => {
  expect(hasBegun({ startTime }, {}, new Date(`2026-12-24T${time}`))).toBe(hasStarted)
})

// At 00:30 the clock alone gives 30 against 1320 minutes. Only an earlier, readable day lets the
// slot count as begun.
test.each([
  ['2026-12-23 20:00:00', true],
  ['2026-12-24 00:10:00', false],
  ['', false],
  ['--', false],
])('after midnight, the evening slot of a patrol created at "%s" can still be entered: %s', (createTime, hasStarted) => {
  expect(hasBegun({ startTime: '22:00' }, { createTime }, new Date('2026-12-24T00:30'))).toBe(hasStarted)
})

// An empty proposal clears the stored result, whereas undefined proposes nothing and keeps it.
test.each([
  ['whose items are good by now', '1', { checkoutResult: '1', processSchemeId: '' }],
  ['whose items still say so', '2', { checkoutResult: '2', processSchemeId: '返工' }],
  ['whose items are not all inspected', '', { checkoutResult: '', processSchemeId: '' }],
  ['whose items nobody has looked at', undefined, { checkoutResult: '2', processSchemeId: '返工' }],
] as const)('the form of an NG slot, %s, starts with the result of its items', (_, proposedResult, expected) => {
  const slot = { taskSubId: 'a', subCheckoutResult: '2', subProcessSchemeId: '返工', fillRemark: '外径偏大' }
  expect(slotEntry({ task: { id: 't' }, slot }, true, proposedResult)).toMatchObject({ ...expected, fillRemark: '外径偏大' })
})
