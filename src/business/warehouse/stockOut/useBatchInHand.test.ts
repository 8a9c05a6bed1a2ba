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
])('the batches of a document give %s', (_, found, typed, counted, leaving) => {
  const { stock, take, count, isTyped } = useBatchInHand()
  take({ materialNo: 'M-1', ...found } as StockMoveMaterial)
  const shown = () => [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity]
  if (typed) [stock.value!.moveQuantity, stock.value!.auxiliaryMoveQuantity] = typed
  const before = shown()
  counted.forEach(count)
  expect(shown()).toEqual(leaving)
  // With the document, what it has counted goes.
  count('')
  expect(shown()).toEqual(before)
  expect(isTyped()).toBe(!!typed)
})

test('how much there is in the second unit limits it also where nobody knows how much there is in the first', () => {
  const { stock, take, check } = useBatchInHand()
  take({ materialNo: 'M-1', auxiliaryStockQuantity: 3 } as StockMoveMaterial)
  Object.assign(stock.value!, { moveQuantity: 10, auxiliaryMoveQuantity: '7' })
  expect(check('auxiliaryMoveQuantity')).toBe('移出数量（辅）不能大于库存数量（辅）！')
})
