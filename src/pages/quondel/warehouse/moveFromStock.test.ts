/*
 * Checks how a batch is handed from a stock screen to a new move: it is stored first, the first
 * start takes it over, and the second start finds nothing.
 */
import { expect, test } from 'vitest'
import { storeForMove, startWithStock } from './moveFromStock'

test('a new move starts with the batch that was selected on a stock screen, but only once', () => {
  const batch = { materialNo: 'M1', batchNo: 'B1', availableQuantity: 8, auxiliaryStockQuantity: 2, inventoryTypeCode: 'own' }
  const place = { factoryCode: 'F1', factoryName: '一厂', warehouseCode: 'W1', warehouseName: '原料仓', shelfCode: 'S1' }
  // The total of 10 differs from the available 8, so the test shows which one is proposed.
  storeForMove({ id: 'S1', ...batch, ...place, stockQuantity: 10 })
  const { out, lines } = startWithStock()
  expect(out).toMatchObject({ ...place, shelfAreaCode: '' })
  expect(lines).toMatchObject([{ ...batch, moveQuantity: 8, auxiliaryMoveQuantity: 2 }])
  // The id of a stock record is not that of a stored line.
  expect(lines[0].id).toBeUndefined()
  expect(startWithStock().lines).toEqual([])
})
