/*
 * Checks the rounding of `round`, including odd digits and unreadable values, and the inclusive
 * limits of `checkFieldMaxValue`.
 */
import { expect, it } from 'vitest'
import { checkFieldMaxValue, numberScopeHint, round } from './round'

// Halves go up, so -2.5 gives -2. Digits lose their sign, and missing or infinite digits count as
// 0.
it.each([
  [2.5, 0, 3],
  [-2.5, 0, -2],
  [0.125, 2, 0.13],
  [-0.125, 2, -0.12],
  [1.005, 2, 1],
  ['12.345', 2, 12.35],
  [12.345, -2, 12.35],
  ['1,234.5', 0, 1235],
  [1.6, undefined, 2],
  [1.6, Infinity, 2],
  ['', 2, 0],
  ['abc', 2, 0],
  ['1e999', 2, 0],
  [null, 2, 0],
])('round(%j, %j) is %d', (value, digits, expected) => expect(round(value, digits)).toBe(expected))

it('knows the range of quantities and amounts', () => {
  expect([99999999999999, '-99999999999999', 0, undefined].map(checkFieldMaxValue)).toEqual([true, true, true, true])
  expect([100000000000000, '-100000000000000', 'abc'].map(checkFieldMaxValue)).toEqual([false, false, false])
  expect(numberScopeHint).toBe('[-99999999999999~99999999999999]')
})
