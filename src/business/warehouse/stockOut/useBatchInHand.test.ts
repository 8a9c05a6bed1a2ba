import { expect, test } from 'vitest'
import type { StockMoveMaterial } from '../service'
import { useBatchInHand } from './useBatchInHand'

const coils = { availableQuantity: 8, auxiliaryStockQuantity: 2 }
const pieces = { availableQuantity: 10, auxiliaryStockQuantity: 3, coefficient: 0.25 }
type Pair = [main: number | string, auxiliary: number | string]

test.each<[string, stock: object, typed: Pair | undefined, counted: number[], leaving: Pair]>([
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
])('the batches of a document give %s', (_, found, typed, counted, leaving) => {
  const { stock, take, count, uncount, isTyped } = useBatchInHand()
  take({ materialNo: 'M-1', ...found } as StockMoveMaterial)
  const shown = () => [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity]
  if (typed) [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity] = typed
  const before = shown()
  counted.forEach(count)
  expect(shown()).toEqual(leaving)
  // With the document, what it has counted goes.
  uncount(undefined, false)
  expect(shown()).toEqual(before)
  expect(isTyped()).toBe(!!typed)
})

const bound = { availableQuantity: 10, auxiliaryStockQuantity: 20, coefficient: 2 }
test.each<
  [string, stock: object, counted: number[], typed: Partial<Record<string, number>>, own: unknown, isAlone: boolean, Pair]
>([
  ['for this batch', bound, [10, 5], {}, '5', true, [5, 10]],
  ['for this batch, beside others', bound, [13, 8], {}, '5', false, [5, 10]],
  ['for another one alone', bound, [13, 12], {}, undefined, false, [10, 20]],
  ['over what was kept', bound, [2], { moveQuantity: 5, auxiliaryMoveQuantity: 10 }, undefined, true, [5, 10]],
  ['in the second unit', coils, [8], { auxiliaryMoveQuantity: 1 }, undefined, true, [8, 1]],
  ['in the second unit of all batches', coils, [13], { auxiliaryMoveQuantity: 3 }, undefined, false, [8, 2]],
])('with the next document leaves what was typed %s', (_, found, counted, typed, own, isAlone, leaving) => {
  const { stock, take, count, uncount } = useBatchInHand()
  take({ materialNo: 'M-1', ...found } as StockMoveMaterial)
  counted.forEach(count)
  Object.assign(stock.value!, typed)
  uncount(own, isAlone)
  expect([stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity]).toEqual(leaving)
})

test('how much there is in the second unit limits it also where nobody knows how much there is in the first', () => {
  const { stock, take, check } = useBatchInHand()
  take({ materialNo: 'M-1', auxiliaryStockQuantity: 3 } as StockMoveMaterial)
  Object.assign(stock.value!, { moveQuantity: 10, auxiliaryMoveQuantity: '7' })
  expect(check('auxiliaryMoveQuantity')).toBe('移出数量（辅）不能大于库存数量（辅）！')
})
