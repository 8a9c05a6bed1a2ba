/*
 * Tables of typed texts with the number each should give, where undefined means refused and an
 * empty text means no number yet.
 */
import { expect, test } from 'vitest'
import { readQuantity, readSigned } from './readQuantity'

// A comma counts as a decimal point in '0,125', since no group of thousands starts with 0.
// '12,345,678' has two groups, which leaves no doubt.
test.each([
  ['12.50', '12.50'],
  ['007', '7'],
  ['.5', '0.5'],
  ['3.', '3'],
  ['.', ''],
  ['', ''],
  ['１２。５', '12.5'],
  ['１２，５', '12.5'],
  [' 12.5\n', '12.5'],
  ['1,5', '1.5'],
  ['0,125', '0.125'],
  ['1,000.5', '1000.5'],
  ['12,345,678', '12345678'],
  // Ambiguous: the comma may separate thousands or decimals, or be a typo.
  ['1,000', undefined],
  ['1,0000', undefined],
  ['1.000,5', undefined],
  ['1,00,000', undefined],
  ['1.2.3', undefined],
  ['1 000', undefined],
  ['-5', undefined],
  ['1e3', undefined],
  ['12kg', undefined],
])('%j is %j', (typedText, quantity) => expect(readQuantity(typedText)).toBe(quantity))

// '-0' loses its sign because a minus is kept only before a number other than zero.
test.each([
  ['-0.5', '-0.5'],
  ['－１。５', '-1.5'],
  ['−,5', '-0.5'],
  // States while typing "-0.5".
  ['-', ''],
  ['-0', '0'],
  ['12.50', '12.50'],
  ['5-', undefined],
  ['--5', undefined],
])('%j is %j where values may lie below zero', (typedText, value) => expect(readSigned(typedText)).toBe(value))
