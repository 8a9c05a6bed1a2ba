/*
 * Checks amounts as text with `toDecimal`, and the lookup of a display name by id with
 * `getOptNameById`.
 */
import { expect, it } from 'vitest'
import { getOptNameById, toDecimal } from './reri'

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

it('names an id only when exactly one entry has it', () => {
  const types = [
    { enCode: 1, fullName: '采购' },
    { enCode: 2, fullName: '委外' },
    { enCode: 2, fullName: '退货' },
  ]
  const nameOf = (id: unknown) => getOptNameById('enCode', 'fullName', id, types)
  // The text "1" finds the numeric code 1. Code 2 occurs twice and 3 not at all, and both give
  // undefined.
  expect([nameOf('1'), nameOf(2), nameOf(3)]).toEqual(['采购', undefined, undefined])
  expect(getOptNameById('enCode', 'fullName', 1, [] as typeof types)).toBe('未找到匹配项')
})
