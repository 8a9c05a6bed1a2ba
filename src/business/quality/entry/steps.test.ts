import { expect, test } from 'vitest'
import { asShown, contentOf, keepTyped, type EntryRow } from './steps'

const rowsOf = (...values: string[]): EntryRow[] =>
  values.map((checkoutValue, id) => ({
    item: { id: 'i' } as EntryRow['item'],
    sample: { id: String(id), checkoutValue, checkoutResult: checkoutValue ? '1' : '0' } as EntryRow['sample'],
  }))

test('rows that come anew keep what was typed here, and bring what colleagues have entered', () => {
  const known = contentOf({ rows: rowsOf('', '', '5') })
  const shown = rowsOf('1', '', '')
  // It was typed, and a colleague has judged it otherwise: his verdict does not go with that value.
  const found = rowsOf('9', '2', '5')
  found[0].sample.checkoutResult = '2'
  keepTyped(found, shown, known)
  expect(found.map(({ sample }) => [sample.checkoutValue, sample.checkoutResult])).toEqual([
    ['1', '1'],
    ['2', '1'],
    ['', '0'],
  ])
  expect(found[0].sample).toBe(shown[0].sample)
})

test('what comes anew stands where it stood, the new below it, and without ids as it comes', () => {
  const sorted = (shown: string[], found: string[]) => found.sort(asShown(shown, text => text.split('=')[1])).join()
  expect(sorted(['3=a', '=b', '=c'], ['=c', '=d', '3=a', '2=b'])).toBe('3=a,2=b,=c,=d')
  expect(sorted(['3', '4', ''], ['', '3', '4'])).toBe(',3,4')
})
