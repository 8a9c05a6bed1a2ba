/*
 * Checks with plain objects, without a page, how what is entered of a batch fills in the rest and
 * which rule then fails. `follow` writes into the batch it is given, so each step of the first
 * test builds on the one before. Rows made by `offered` go on into the rules of the second test.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import type { DeliveryBatch } from '../records'
import { batchRules, follow, offered } from './entry'

const weighed = { subIndustryItemB: true, unitMeasure: 2 }
const batch = (fields: DeliveryBatch): DeliveryBatch => ({ batchNo: 'A', grammage: 250, availableQuantity: 12.3, ...fields })

test('what the customer gets on top comes out of the same batch, to its last packet', () => {
  const taken = batch({ unitNum: '40' })
  follow(taken, 'unitNum', weighed)
  expect(taken.quantity).toBe(10)
  // The tenth packet is not full.
  taken.multipleUnitNum = '10'
  // Ten packets would be 2.5, but 10 of the 12.3 are taken already, which leaves 2.3.
  follow(taken, 'multipleUnitNum', weighed)
  expect(taken.multipleQuantity).toBe(2.3)
  expect(firstFailure(batchRules([]), taken)).toBeUndefined()
  taken.multipleQuantity = '2.31'
  // A typed quantity is not cut to what is left: 2.31 gives 2.31 / 0.25 = 9.24 packets, and the
  // rule reports 12.31 against 12.3.
  follow(taken, 'multipleQuantity', weighed)
  expect(taken.multipleUnitNum).toBe(9.24)
  expect(firstFailure(batchRules([]), taken)).toBe('出库数量与多发数量之和不能大于可用库存')
})

test('a batch that was chosen stays, also when the stock no longer has it, or less of it', () => {
  const chosen = [batch({ shelfModelId: 7, quantity: 9 }), batch({ shelfModelId: '8', quantity: '5.000000', unitNum: 20 })]
  const rows = offered([batch({ shelfModelId: 8, availableQuantity: 1, unitNum: 4 }), batch({ shelfModelId: 9 })], chosen)
  expect(rows).toMatchObject([
    { shelfModelId: 7, quantity: 9 },
    { shelfModelId: 8, quantity: '5.000000', unitNum: 20, batchNoUnitNum: 4, availableQuantity: 1 },
    { shelfModelId: 9, quantity: '' },
  ])
  const rules = batchRules(chosen)
  // 5 exceeds the 1 in stock, but passes because it is unchanged since it was chosen.
  expect(firstFailure(rules, rows[1])).toBeUndefined()
  expect(firstFailure(rules, { ...rows[1], quantity: 6 })).toBe('出库数量不能大于可用库存')
  expect(firstFailure(rules, rows[2])).toBe('请输入出库数量')
  // Booked with this delivery, it is there for it.
  const afterBooking = batchRules(chosen, [batch({ shelfModelId: 8, quantity: '4.000000', multipleQuantity: 1 })])
  // 1 in stock and 4 + 1 booked allow 6.
  expect(firstFailure(afterBooking, { ...rows[1], quantity: 6 })).toBeUndefined()
  expect(firstFailure(afterBooking, { ...rows[1], quantity: 6.01 })).toBe('出库数量不能大于可用库存')
})
