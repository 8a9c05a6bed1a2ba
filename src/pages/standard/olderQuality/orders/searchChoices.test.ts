/*
 * Checks where the periods begin, with a fixed last day. Six days before 5 March is 27 February.
 */
import { expect, test } from 'vitest'
import { spanOf } from './searchChoices'

test.each([
  [1, '2026-03-05'],
  [2, '2026-02-27'],
  [3, '2026-02-04'],
] as const)('period %i up to 2026-03-05 begins on %s', (period, first) => {
  expect(spanOf(period, '2026-03-05')).toEqual({ startValue: first, endValue: '2026-03-05' })
})
