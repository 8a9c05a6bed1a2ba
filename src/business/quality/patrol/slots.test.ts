import { expect, test } from 'vitest'
import { hasBegun, slotEntry, slotTone } from './slots'

test.each([
  ['2', '2', 'done'],
  ['1', '', 'open'],
  ['1', '0', 'open'],
  ['1', '2', 'bad'],
  ['', '1', 'good'],
  ['', null, 'plain'],
  // As some services send codes.
  [2, 1, 'done'],
])('a slot of state %s with result %s looks %s', (subCheckStatus, subCheckoutResult, tone) => {
  expect(slotTone({ taskSubId: 'a', subCheckStatus, subCheckoutResult } as Parameters<typeof slotTone>[0])).toBe(tone)
})

test.each([
  ['10:00', '09:59', false],
  ['10:00', '10:00', true],
  // It may be made up for.
  ['07:00', '21:30', true],
  ['8:30', '08:29', false],
  ['', '00:00', true],
])('a part of the day from %s on has begun at %s: %s', (startTime, time, begun) => {
  expect(hasBegun({ startTime }, {}, new Date(`2026-12-24T${time}`))).toBe(begun)
})

test.each([
  ['2026-12-23 20:00:00', true],
  ['2026-12-24 00:10:00', false],
  ['', false],
  ['--', false],
])('past midnight, a patrol made at "%s" can still be entered for the evening: %s', (createTime, begun) => {
  expect(hasBegun({ startTime: '22:00' }, { createTime }, new Date('2026-12-24T00:30'))).toBe(begun)
})

test.each([
  ['whose items are good by now', '1', { checkoutResult: '1', processSchemeId: '' }],
  ['whose items still say so', '2', { checkoutResult: '2', processSchemeId: '返工' }],
  ['whose items are not all inspected', '', { checkoutResult: '', processSchemeId: '' }],
  ['whose items nobody has looked at', undefined, { checkoutResult: '2', processSchemeId: '返工' }],
] as const)('a slot that was bad, %s, begins with what they say', (_, usualResult, expected) => {
  const slot = { taskSubId: 'a', subCheckoutResult: '2', subProcessSchemeId: '返工', fillRemark: '外径偏大' }
  expect(slotEntry({ task: { id: 't' }, slot }, true, usualResult)).toMatchObject({ ...expected, fillRemark: '外径偏大' })
})
