/*
 * Checks the decimal helpers: which values count as numbers, how they are rounded, and how they
 * are written for display. Comparisons are exact, since avoiding binary rounding errors is the
 * purpose of these helpers.
 */
import { describe, expect, it } from 'vitest'
import {
  addNum,
  decimal,
  formatNum,
  numMulti,
  parseFormatNum,
  reserveDecimal,
  storedNumber,
  shortenNumbers,
  sumOf,
} from './decimal'

describe('decimal', () => {
  // What is refused becomes 0 instead of an error. 400 nines overflow to Infinity, and 50 nines
  // with e99 fit the notation but exceed the limit of 1e100.
  it.each<[unknown, number]>([
    ['12.50', 12.5],
    [' 7 ', 7],
    ['12.', 12],
    ['-1e-7', -1e-7],
    [decimal('0.1'), 0.1],
    ['1e21', 1e21],
    ...[
      '',
      '1e100000000',
      '9'.repeat(400),
      `${'9'.repeat(50)}e99`,
      'abc',
      '1,234',
      '12 件',
      null,
      undefined,
      NaN,
      Infinity,
      true,
      {},
      [],
    ].map((value): [unknown, number] => [value, 0]),
  ])('reads %j as %d', (value, expected) => expect(decimal(value).toNumber()).toBe(expected))
})

describe('reserveDecimal', () => {
  // Halves are rounded in decimal notation, so 1.005 gives 1.01 although its binary value lies
  // slightly below the half. -0.001 must give 0 and not -0, which `toBe` tells apart.
  it.each([
    [1.005, 2, 1.01],
    [-1.005, 2, -1.01],
    ['2.5', 0, 3],
    [2.5, undefined, 3],
    [1.2, 6, 1.2],
    [-0.001, 2, 0],
    [decimal(10).div(3), 4, 3.3333],
    [decimal(1).div(0), 2, 0],
    // Rounded before, this sum would already be at the half.
    [decimal('12345678901234').plus('0.00499999'), 2, 12345678901234],
    ['abc', 2, 0],
  ])('%s to %s places is %d', (value, places, expected) => expect(reserveDecimal(value, places)).toBe(expected))
})

// Only four or more decimal places are shortened: "12.000000" becomes "12", while "642.00" keeps
// its two. The number is the same either way.
it.each([
  ['12.000000', 12, '12'],
  ['1234567.500000', 1234567.5, '1234567.5'],
  ['0.0000', 0, '0'],
  [1.00005, 1.00005, '1.00005'],
  ['642.00', 642, '642.00'],
  ['13%', 13, '13%'],
  ['33.333333333%', 33.333333333, '33.333333333%'],
  [null, undefined, ''],
])('a service writes %j', (value, number, text) => {
  expect(storedNumber(value)).toBe(number)
  expect(shortenNumbers(value)).toBe(text)
})

it('adds and multiplies without the errors of binary fractions', () => {
  expect(addNum(0.1, '0.2')).toBe(0.3)
  expect(addNum('', 5)).toBe(5)
  expect(numMulti(1.1, 1.1)).toBe(1.21)
  expect(numMulti(3, null)).toBe(0)
  expect(sumOf([{ quantity: 0.1 }, { quantity: '0.2' }, { quantity: '' }], row => row.quantity)).toBe(0.3)
})

// Rounding to the given places comes before grouping, so 1234567.125 ends in .13 and -0.001 loses
// its minus sign.
it.each([
  [parseFormatNum(1234567.125, 2), '1,234,567.13'],
  [parseFormatNum('-999', 4), '-999.0000'],
  [parseFormatNum(-0.001, 2), '0.00'],
  [parseFormatNum(null, 2), '0.00'],
  [formatNum(1234.56789), '1,234.56789'],
  [formatNum(-123456), '-123,456'],
  [formatNum(1e21), '1,000,000,000,000,000,000,000'],
  [formatNum(undefined), '0'],
])('groups thousands: %s', (text, expected) => expect(text).toBe(expected))
