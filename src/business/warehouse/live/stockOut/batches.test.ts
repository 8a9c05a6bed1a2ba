import { expect, test } from 'vitest'
import type { BatchAtPlace, StockOutEntry } from '../service'
import { choiceFrom } from './batches'

const at = (batchNo: string, shelfCode: string, inventoryTypeCode: string | null = null): BatchAtPlace => ({
  batchNo,
  shelfAreaCode: 'A',
  shelfCode,
  inventoryTypeCode,
  availableQuantity: 9,
})
/** One batch on two shelves, and there in two conditions. */
const stock = [at('P1', 'A1'), at('P1', 'A2'), at('P1', 'A2', 'BLOCKED'), at('P2', 'A1')]
const kept = (batch: BatchAtPlace, quantity: number): StockOutEntry => ({ ...batch, stockOutBatchNoStockId: 'K1', quantity })

test.each<
  [name: string, kept: StockOutEntry[], proposed: BatchAtPlace[], chosen: [key: string, id: string, quantity?: unknown][]]
>([
  ['nothing', [], [], []],
  ['what is kept, at its very shelf', [kept(at('P1', 'A2', ''), 4)], [{ ...at('P2', 'A1') }], [['1', 'K1', 4]]],
  ['what is kept, in its condition', [kept(at('P1', 'A2', 'BLOCKED'), 4)], [], [['2', 'K1', 4]]],
  ['what is kept, even when the stock no longer lists it', [kept(at('P3', 'A1'), 4)], [], [['K1', 'K1', 4]]],
  [
    'what is proposed, in that order, as far as it is there',
    [],
    [at('P2', 'A1'), at('P3', 'A1'), at('P1', 'A1')].map(batch => ({ ...batch, quantity: 2 })),
    [
      ['3', '', 2],
      ['0', '', 2],
    ],
  ],
])('a choice of batches begins with %s', (_, entries, proposed, expected) => {
  const { rows, chosen } = choiceFrom(stock, entries, proposed)
  expect(chosen.map(row => [row.key, row.stockOutBatchNoStockId, row.quantity])).toEqual(expected)
  expect(chosen.every(row => rows.includes(row) && Number(row.quantity) <= Number(row.availableQuantity))).toBe(true)
})
