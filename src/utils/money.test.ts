/*
 * Checks `toDecimal` on numbers, texts and empty values: halves round away from zero, unreadable
 * input gives 0.00, and -0.001 keeps its sign.
 */
import { expect, it } from 'vitest'
import { toDecimal } from './money'

it.each([
  [null, '0.00'],
  ['', '0.00'],
  ['abc', '0.00'],
  ['$1,234.5', '1234.50'],
  [12, '12.00'],
  [1.005, '1.01'],
  [-1.234, '-1.23'],
  [-1.235, '-1.24'],
  [-0.001, '-0.00'],
  [0.999, '1.00'],
  [9999, '9999.00'],
])('toDecimal(%j) is %s', (value, expected) => expect(toDecimal(value)).toBe(expected))
