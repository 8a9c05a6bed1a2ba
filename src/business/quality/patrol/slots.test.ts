import { expect, test } from 'vitest'
import { slotTone } from './slots'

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
