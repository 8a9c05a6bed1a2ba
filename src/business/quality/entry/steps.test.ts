/*
 * Checks how reloaded steps are combined with what is on the page: which input wins, and in which
 * order entries appear.
 */
import { expect, test } from 'vitest'
import { inShownOrder, contentOf, mergeInput, type EntryRow } from './steps'

/**
 * Ids are the positions, so rows of separate calls with the same position are the same sample. A
 * filled value counts as OK.
 */
const rowsOf = (...values: string[]): EntryRow[] =>
  values.map((checkoutValue, id) => ({
    item: { id: 'i' } as EntryRow['item'],
    sample: { id: String(id), checkoutValue, checkoutResult: checkoutValue ? '1' : '0' } as EntryRow['sample'],
  }))

test('reloaded rows keep what was typed here, and take over what colleagues have entered', () => {
  const storedContent = contentOf({ rows: rowsOf('', '', '5') })
  const shownRows = rowsOf('1', '', '')
  // Typed here, while a colleague has entered another value: their verdict must not be combined with the value typed here.
  const reloadedRows = rowsOf('9', '2', '5')
  reloadedRows[0].sample.checkoutResult = '2'
  mergeInput(reloadedRows, shownRows, storedContent)
  // Row 0 was typed here and wins with its own verdict, row 1 was untouched and takes the 2, and
  // row 2 was cleared here and stays empty.
  expect(reloadedRows.map(({ sample }) => [sample.checkoutValue, sample.checkoutResult])).toEqual([
    ['1', '1'],
    ['2', '1'],
    ['', '0'],
  ])
  expect(reloadedRows[0].sample).toBe(shownRows[0].sample)
})

test('reloaded entries keep their position, new ones follow, and those without ids stay in the order of the service', () => {
  const sorted = (shownEntries: string[], loadedEntries: string[]) =>
    loadedEntries.sort(inShownOrder(shownEntries, text => text.split('=')[1])).join()
  // Shown places are a 0, b 1 and c 2. The unknown d gets 3, the length of the list, and so comes
  // last.
  expect(sorted(['3=a', '=b', '=c'], ['=c', '=d', '3=a', '2=b'])).toBe('3=a,2=b,=c,=d')
  expect(sorted(['3', '4', ''], ['', '3', '4'])).toBe(',3,4')
})
