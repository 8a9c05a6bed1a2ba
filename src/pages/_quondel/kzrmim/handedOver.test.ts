/*
 * Checks the way of a batch from a stock screen through storage into a new move, where it becomes
 * a proposed line and the place it leaves.
 */
import { expect, test } from 'vitest'
import { handOver, startWithStock } from './handedOver'

test('a move begins with the batch that a stock screen handed over, once', () => {
  const batch = { materialNo: 'M1', batchNo: 'B1', availableQuantity: 8, auxiliaryStockQuantity: 2, inventoryTypeCode: 'own' }
  const place = { factoryCode: 'F1', factoryName: '一厂', warehouseCode: 'W1', warehouseName: '原料仓', shelfCode: 'S1' }
  handOver({ id: 'S1', ...batch, ...place, stockQuantity: 10 })
  const { out, lines } = startWithStock()
  expect(out).toMatchObject({ ...place, shelfAreaCode: '' })
  expect(lines).toMatchObject([{ ...batch, moveQuantity: 8, auxiliaryMoveQuantity: 2 }])
  // The id of a stock record is not that of a stored line.
  expect(lines[0].id).toBeUndefined()
  // The first start has removed the batch from storage, so the second one finds nothing.
  expect(startWithStock().lines).toEqual([])
})
