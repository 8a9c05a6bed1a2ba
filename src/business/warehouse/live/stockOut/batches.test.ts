/*
 * Checks which rows choiceFrom selects at first from a fixed stock of four rows. Row keys are
 * positions in that stock, so "1" is P1 on shelf A2 without an inventory type and "2" is the
 * BLOCKED row on the same shelf.
 */
import { expect, test } from 'vitest'
import type { BatchAtPlace, StockOutEntry } from '../service'
import { choiceFrom } from './batches'

const stockOn = (batchNo: string, shelfCode: string, inventoryTypeCode: string | null = null): BatchAtPlace => ({
  batchNo,
  shelfAreaCode: 'A',
  shelfCode,
  inventoryTypeCode,
  availableQuantity: 9,
})
/** One batch on two shelves, on the second one with two inventory types. */
const stock = [stockOn('P1', 'A1'), stockOn('P1', 'A2'), stockOn('P1', 'A2', 'BLOCKED'), stockOn('P2', 'A1')]
const storedEntry = (batch: BatchAtPlace, quantity: number): StockOutEntry => ({
  ...batch,
  stockOutBatchNoStockId: 'K1',
  quantity,
})

// The stored inventory type '' must match the null of row "1", since empty values count as equal.
// P3 is not in the stock: as a stored entry it gets a row of its own, keyed K1, but as a proposal
// it is skipped.
test.each<
  [name: string, kept: StockOutEntry[], proposed: BatchAtPlace[], selectedRows: [key: string, id: string, quantity?: unknown][]]
>([
  ['nothing', [], [], []],
  ['what is kept, at its very shelf', [storedEntry(stockOn('P1', 'A2', ''), 4)], [{ ...stockOn('P2', 'A1') }], [['1', 'K1', 4]]],
  ['what is kept, in its condition', [storedEntry(stockOn('P1', 'A2', 'BLOCKED'), 4)], [], [['2', 'K1', 4]]],
  ['what is kept, even when the stock no longer lists it', [storedEntry(stockOn('P3', 'A1'), 4)], [], [['K1', 'K1', 4]]],
  [
    'what is proposed, in that order, as far as it is there',
    [],
    [stockOn('P2', 'A1'), stockOn('P3', 'A1'), stockOn('P1', 'A1')].map(batch => ({ ...batch, quantity: 2 })),
    [
      ['3', '', 2],
      ['0', '', 2],
    ],
  ],
])('the initial selection of batches contains %s', (_, entries, proposed, expected) => {
  const { rows, selectedRows } = choiceFrom(stock, entries, proposed)
  expect(selectedRows.map(row => [row.key, row.stockOutBatchNoStockId, row.quantity])).toEqual(expected)
  // The selection must hold the same objects as the rows, so copies with equal content would fail.
  expect(selectedRows.every(row => rows.includes(row) && Number(row.quantity) <= Number(row.availableQuantity))).toBe(true)
})
