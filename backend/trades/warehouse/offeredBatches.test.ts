/*
 * Checks that the batches offered for a move are kept apart by material and warehouse, not just by
 * batch number.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

interface Row {
  materialNo: string
  batchNo: string
  warehouseCode: string
  availableQuantity: number
}

test('a batch that is moved or issued is one material in one warehouse, also where others share its number', () => {
  const { ask, factory } = asUser('bremoth')
  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  // This gives M-2001 a batch number that M-1001 already uses, so grouping by number alone would
  // merge the two materials.
  factory.stock.put(place, 'M-2001', 'P26120001', 200)
  const { list } = ask<{ list: Row[] }>('stock-move/queryItemByFactory', { currentPage: 1, pageSize: 50 })
  const rows = list.filter(({ batchNo }) => batchNo === 'P26120001')
  expect(rows.map(row => [row.materialNo, row.warehouseCode, row.availableQuantity])).toEqual([
    ['M-1001', 'W101', 175.5],
    ['M-1001', 'W103', 36],
    ['M-2001', 'W101', 200],
  ])
})
