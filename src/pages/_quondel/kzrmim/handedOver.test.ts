import { expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { startWithStock } from './handedOver'

test('a move begins with the batch that a stock screen handed over, once', () => {
  const batch = { materialNo: 'M1', batchNo: 'B1', availableQuantity: 8, auxiliaryStockQuantity: 2, inventoryTypeCode: 'own' }
  const place = { factoryCode: 'F1', factoryName: '一厂', warehouseCode: 'W1', warehouseName: '原料仓', shelfCode: 'S1' }
  storage.set('_mim_query_move_data', { ...batch, ...place, stockQuantity: 10 })
  const { out, lines } = startWithStock()
  expect(out).toMatchObject({ ...place, shelfAreaCode: '' })
  expect(lines).toMatchObject([{ ...batch, moveQuantity: 10, auxiliaryMoveQuantity: 2 }])
  expect(startWithStock().lines).toEqual([])
})
