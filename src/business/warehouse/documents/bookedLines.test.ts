/*
 * Checks which lines count as booked when the quantity is missing, empty, zero or given by batches
 * only.
 */
import { expect, test } from 'vitest'
import { stockOutSubjects } from './bookedLines'

test('a line is booked if the line itself or one of its batches has a quantity', () => {
  const line = (materialNo: string, currentQuantity?: string | null, ...quantities: (number | string)[]) => ({
    materialNo,
    currentQuantity,
    stockOutWorkBatchCommandList: quantities.map(quantity => ({ quantity })),
  })
  // M2 counts through its batches, '' and 3, which add up to 3. M4 has only '' and 0.
  const lines = [line('M1', '2.000000'), line('M2', null, '', 3), line('M3', '0'), line('M4', '', 0)]
  expect(stockOutSubjects({ stockOutNo: 'CK1', stockOutWorkDetailCommandList: lines })).toEqual(['CK1 M1 出库', 'CK1 M2 出库'])
})
