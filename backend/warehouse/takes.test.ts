import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('a stock take says what lies there now, until it is submitted', () => {
  const { takes, stock } = createFactory()
  const take = takes.takes[0]
  const [{ itemCode }] = take.detailList
  const shown = () => takes.shown(take).detailList[0]
  const before = shown().availableQuantity
  take.detailList[0].checkQuantity = before
  stock.take(
    stock.at(take).filter(({ materialNo }) => materialNo === itemCode),
    20,
  )
  expect(shown()).toMatchObject({ availableQuantity: before - 20, inventoryResults: '盘盈' })
  take.inventoryState = 'counted'
  expect(shown()).toMatchObject({ availableQuantity: before, inventoryResults: '盘平' })
})
