/*
 * Checks how the figures of a delivery batch are calculated, listed and limited, without opening a
 * page. Typed text goes through updateFigures, which fills in the counterpart, and rows merged by
 * batchRows are judged by batchRules, whose first failing message is compared.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import type { DeliveryBatch } from '../records'
import { batchRules, updateFigures, batchRows } from './entry'

const weighed = { isWeighed: true, unitMeasure: 2 }
const batch = (fields: DeliveryBatch): DeliveryBatch => ({ batchNo: 'A', grammage: 250, availableQuantity: 12.3, ...fields })

test('the extra quantity is taken from the same batch, down to its last packet', () => {
  const row = batch({ unitNum: '40' })
  // 40 packets of 250 g make 10 kg, which leaves 12.3 - 10 = 2.3 for the extra quantity.
  updateFigures(row, 'unitNum', weighed)
  expect(row.quantity).toBe(10)
  // The tenth packet is not full.
  row.multipleUnitNum = '10'
  updateFigures(row, 'multipleUnitNum', weighed)
  expect(row.multipleQuantity).toBe(2.3)
  expect(firstFailure(batchRules([]), row)).toBeUndefined()
  row.multipleQuantity = '2.31'
  updateFigures(row, 'multipleQuantity', weighed)
  // A typed quantity is not cut to the stock: 2.31 / 0.25 = 9.24 packets, and 10 + 2.31 exceeds
  // 12.3.
  expect(row.multipleUnitNum).toBe(9.24)
  expect(firstFailure(batchRules([]), row)).toBe('出库数量与多发数量之和不能大于可用库存')
})

test('a chosen batch stays listed, even if the stock no longer has it, or has less of it', () => {
  const chosenBatches = [batch({ shelfModelId: 7, quantity: 9 }), batch({ shelfModelId: '8', quantity: '5.000000', unitNum: 20 })]
  // Ids match as number or text, and batch 7, which the stock lacks, comes first.
  const rows = batchRows(
    [batch({ shelfModelId: 8, availableQuantity: 1, unitNum: 4 }), batch({ shelfModelId: 9 })],
    chosenBatches,
  )
  expect(rows).toMatchObject([
    { shelfModelId: 7, quantity: 9 },
    { shelfModelId: 8, quantity: '5.000000', unitNum: 20, batchNoUnitNum: 4, availableQuantity: 1 },
    { shelfModelId: 9, quantity: '' },
  ])
  const rules = batchRules(chosenBatches)
  // 5 is more than the 1 in stock, but passes because it is unchanged.
  expect(firstFailure(rules, rows[1])).toBeUndefined()
  expect(firstFailure(rules, { ...rows[1], quantity: 6 })).toBe('出库数量不能大于可用库存')
  expect(firstFailure(rules, rows[2])).toBe('请输入出库数量')
  // Stock that is booked for this delivery is available to it.
  const afterBooking = batchRules(chosenBatches, [batch({ shelfModelId: 8, quantity: '4.000000', multipleQuantity: 1 })])
  // 1 in stock plus 4 + 1 booked allows exactly 6.
  expect(firstFailure(afterBooking, { ...rows[1], quantity: 6 })).toBeUndefined()
  expect(firstFailure(afterBooking, { ...rows[1], quantity: 6.01 })).toBe('出库数量不能大于可用库存')
})
