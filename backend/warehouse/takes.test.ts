import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('a stock take says what lies there now, until it is submitted', () => {
  const { takes, stock } = createFactory()
  const take = takes.takes[0]
  const [{ itemCode }] = take.detailList
  const shown = () => takes.shown(take).detailList[0].availableQuantity
  const before = shown()
  stock.take(
    stock.at(take).filter(({ materialNo }) => materialNo === itemCode),
    20,
  )
  expect(shown()).toBe(before - 20)
  take.inventoryState = 'counted'
  expect(shown()).toBe(before)
})
