/*
 * Checks that shelfText prefers names, falls back to codes, and shows two dashes where both are
 * missing or empty.
 */
import { expect, test } from 'vitest'
import { shelfText } from './shelf'

test.each([
  [{ shelfAreaCode: 'W1-A', shelfAreaName: 'A区', shelfCode: 'W1-A-01', shelfName: 'A-01' }, 'A区/A-01'],
  [{ shelfAreaCode: 'W1-A', shelfCode: 'W1-A-01' }, 'W1-A/W1-A-01'],
  [{ shelfAreaName: 'A区', shelfCode: '' }, 'A区/--'],
])('the shelf %o reads "%s"', (shelf, text) => {
  expect(shelfText(shelf)).toBe(text)
})
