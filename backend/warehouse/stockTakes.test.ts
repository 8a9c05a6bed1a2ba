/*
 * Checks that a line's stock and count result follow the live stock in state "check" and the
 * quantity stored at creation afterwards.
 */
import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('a stock take shows the present stock until it is submitted', () => {
  const { stockTakes, stock } = createFactory()
  const stockTake = stockTakes.all[0]
  const [{ itemCode }] = stockTake.detailList
  const lineView = () => stockTakes.stockTakeView(stockTake).detailList[0]
  const before = lineView().availableQuantity
  stockTake.detailList[0].checkQuantity = before
  stock.take(
    stock.at(stockTake).filter(({ materialNo }) => materialNo === itemCode),
    20,
  )
  // The count is now 20 above the live stock, so the difference of +20 gives a surplus.
  expect(lineView()).toMatchObject({ availableQuantity: before - 20, inventoryResults: '盘盈' })
  stockTake.inventoryState = 'counted'
  expect(lineView()).toMatchObject({ availableQuantity: before, inventoryResults: '盘平' })
})
