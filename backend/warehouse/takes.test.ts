/*
 * Withdraws stock between two views of one take, so that live and stored quantities differ and
 * show which one is used.
 */
import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('a stock take shows the present stock until it is submitted', () => {
  const { takes, stock } = createFactory()
  const take = takes.takes[0]
  const [{ itemCode }] = take.detailList
  const lineView = () => takes.takeView(take).detailList[0]
  const before = lineView().availableQuantity
  take.detailList[0].checkQuantity = before
  stock.take(
    stock.at(take).filter(({ materialNo }) => materialNo === itemCode),
    20,
  )
  expect(lineView()).toMatchObject({ availableQuantity: before - 20, inventoryResults: '盘盈' })
  // The stored quantity still includes the 20, so the difference is 0 again.
  take.inventoryState = 'counted'
  expect(lineView()).toMatchObject({ availableQuantity: before, inventoryResults: '盘平' })
})
