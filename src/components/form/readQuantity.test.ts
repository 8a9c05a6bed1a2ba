import { expect, test } from 'vitest'
import { readQuantity, readSigned } from './readQuantity'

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
  // A thousand or one, ten thousand or one, a thousand and a half or a slip of the finger: nobody knows.
  ['1,000', undefined],
  ['1,0000', undefined],
  ['1.000,5', undefined],
  ['1,00,000', undefined],
  ['1.2.3', undefined],
  ['1 000', undefined],
  ['-5', undefined],
  ['1e3', undefined],
  ['12kg', undefined],
])('%j is %j', (typed, quantity) => expect(readQuantity(typed)).toBe(quantity))

test.each([
  ['-0.5', '-0.5'],
  ['－１。５', '-1.5'],
  ['−,5', '-0.5'],
  // On the way to "-0.5".
  ['-', ''],
  ['-0', '0'],
  ['12.50', '12.50'],
  ['5-', undefined],
  ['--5', undefined],
])('%j is %j where values may lie below zero', (typed, value) => expect(readSigned(typed)).toBe(value))
