/*
 * Checks how the quantities of a batch in hand follow the batch total of a document, and what
 * remains of them when the document is removed. The tables run the same sequence: set the batch,
 * apply one or more totals, then reset. User input is imitated by writing to `stock` directly,
 * before the totals in the first table and after them in the second.
 */
import { expect, test } from 'vitest'
import type { StockMoveMaterial } from '../service'
import { useBatchInHand } from './useBatchInHand'

const coils = { availableQuantity: 8, auxiliaryStockQuantity: 2 }
/**
 * The coefficient gives 10 × 0.25 = 2.5 for the full stock, but 3 are recorded. The whole batch
 * must therefore yield 3, and only a part is computed, such as 4 × 0.25 = 1.
 */
const pieces = { availableQuantity: 10, auxiliaryStockQuantity: 3, coefficient: 0.25 }
type Pair = [main: number | string, auxiliary: number | string]

test.each<[string, stock: object, input: Pair | undefined, totals: number[], expected: Pair]>([
  ['all of it', coils, undefined, [8], [8, 2]],
  ['as much as was typed', coils, [4, 1], [4], [4, 1]],
  ['less of what has no relation', coils, [4, 1], [4, 3], [3, 1]],
  ['other coils too', coils, undefined, [8, 13], [13, '']],
  ['other coils too, which he has counted', coils, [8, 3], [8, 13], [13, 3]],
  ['all pieces, though they are heavier than usual', pieces, undefined, [10], [10, 3]],
  ['less, and all pieces again', pieces, undefined, [10, 6, 10], [10, 3]],
  ['some pieces that were counted', pieces, [4, 2], [4], [4, 2]],
  ['fewer pieces than were counted', pieces, [8, 3], [8, 4], [4, 1]],
  ['what was emptied in the second unit', pieces, [8, ''], [8], [8, 2]],
])('quantities with the batches of a document: %s', (_, batch, input, totals, expected) => {
  const { stock, setBatch, setBatchTotal, resetBatchTotal, isTyped } = useBatchInHand()
  setBatch({ materialNo: 'M-1', ...batch } as StockMoveMaterial)
  const currentQuantities = () => [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity]
  if (input) [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity] = input
  // Taken after the input and before the first total, as this is the state that a reset has to
  // bring back, however many totals follow.
  const initialQuantities = currentQuantities()
  totals.forEach(setBatchTotal)
  expect(currentQuantities()).toEqual(expected)
  // Removing the document restores the previous quantities.
  resetBatchTotal(undefined, false)
  expect(currentQuantities()).toEqual(initialQuantities)
  // The proposal is restored too, otherwise untouched quantities would count as typed.
  expect(isTyped()).toBe(!!input)
})

/**
 * With 2 units per piece, 5 must always come with 10. In the second case, 13 and 8 include other
 * batches, so the reset goes back to 10 and 20 and then applies the 5 typed for this batch.
 */
const bound = { availableQuantity: 10, auxiliaryStockQuantity: 20, coefficient: 2 }
test.each<
  [string, stock: object, totals: number[], input: Partial<Record<string, number>>, quantity: unknown, isOnlyBatch: boolean, Pair]
>([
  ['for this batch', bound, [10, 5], {}, '5', true, [5, 10]],
  ['for this batch, beside others', bound, [13, 8], {}, '5', false, [5, 10]],
  ['for another one alone', bound, [13, 12], {}, undefined, false, [10, 20]],
  ['over what was kept', bound, [2], { moveQuantity: 5, auxiliaryMoveQuantity: 10 }, undefined, true, [5, 10]],
  ['in the second unit', coils, [8], { auxiliaryMoveQuantity: 1 }, undefined, true, [8, 1]],
  ['in the second unit of all batches', coils, [13], { auxiliaryMoveQuantity: 3 }, undefined, false, [8, 2]],
])('quantities for the next document after typing one %s', (_, batch, totals, input, quantity, isOnlyBatch, expected) => {
  const { stock, setBatch, setBatchTotal, resetBatchTotal } = useBatchInHand()
  setBatch({ materialNo: 'M-1', ...batch } as StockMoveMaterial)
  totals.forEach(setBatchTotal)
  Object.assign(stock.value!, input)
  resetBatchTotal(quantity, isOnlyBatch)
  expect([stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity]).toEqual(expected)
})

test('the auxiliary stock is a limit even if the main stock is unknown', () => {
  const { stock, setBatch, check } = useBatchInHand()
  // Without a main stock, `hasOtherBatches` is false, so `check` keeps the limit of 3 instead of
  // lifting it to infinity, and 7 is refused.
  setBatch({ materialNo: 'M-1', auxiliaryStockQuantity: 3 } as StockMoveMaterial)
  Object.assign(stock.value!, { moveQuantity: 10, auxiliaryMoveQuantity: '7' })
  expect(check('auxiliaryMoveQuantity')).toBe('移出数量（辅）不能大于库存数量（辅）！')
})
