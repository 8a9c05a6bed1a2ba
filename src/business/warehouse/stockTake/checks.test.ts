/*
 * Tests the rules for a stock take: which error stops saving or submitting, how counts compare
 * with the book quantity, what is sent, and whether a stored task matches the one sent. The
 * helpers build a line with a book quantity of 10 and its batches, so each case names only what
 * differs.
 */
import { expect, test } from 'vitest'
import type { StockTakeBatch, StockTakeLine } from '../service'
import { checkStockTake, hasSentCounts, stockTakeBody, stockTakeChecks, sumFirstChecks, countResult } from './checks'

const line = (more: Partial<StockTakeLine>): StockTakeLine => ({ id: '1', itemCode: 'M1', availableQuantity: 10, ...more })
const batch = (quantity: number, ...serialList: string[]): StockTakeBatch => ({ batchNo: 'B1', quantity, serialList })
const required = '物料编码为M1的批次号、序列号必填'
const tooMany = '序列号合计数量不能大于批次号数量'
const tooMuch = '批次号合计数量不可大于盘点数量'

// Each row has a name, the changes to the line, the error on saving and the error on submitting.
// Missing batches only matter on submitting, whereas wrong totals, such as 3 + 4 = 7 against a
// count of 6, are refused in both cases.
test.each<[string, Partial<StockTakeLine>, string | undefined, string | undefined]>([
  ['as in the books', { checkQuantity: '10', batchNoFlag: true }, undefined, undefined],
  ['never counted', { batchNoFlag: true }, undefined, undefined],
  ['found where nothing was booked', { checkQuantity: 5, availableQuantity: 0, batchNoFlag: true }, undefined, undefined],
  ['a difference without batches', { checkQuantity: '8', batchNoFlag: true }, undefined, required],
  ['a difference of a material without batches', { checkQuantity: '8' }, undefined, undefined],
  ['a batch without serial numbers', { checkQuantity: '8', batchNoList: [batch(8)] }, undefined, required],
  ['batches above the count', { checkQuantity: '6', batchNoList: [batch(3, 'a'), batch(4, 'b')] }, tooMuch, tooMuch],
  ['batches up to the count', { checkQuantity: '7', batchNoList: [batch(3, 'a'), batch(4, 'b')] }, undefined, undefined],
  ['more numbers than pieces', { checkQuantity: '10', batchNoList: [batch(1, 'a', 'b')] }, tooMany, tooMany],
])('%s', (_, more, saved, submitted) => {
  // The first line matches its book quantity, so the error has to come from the second one.
  const lines = [line({ checkQuantity: 10 }), line(more)]
  expect(checkStockTake(lines, false, stockTakeChecks)?.fault).toBe(saved)
  expect(checkStockTake(lines, true, stockTakeChecks)?.fault).toBe(submitted)
})

test('which of two errors is shown depends on the edition', () => {
  // Breaks both rules at once: 3 serial numbers for a quantity of 2, and a batch total of 2 for a
  // count of 1.
  const both = [line({ checkQuantity: 1, batchNoList: [batch(2, 'a', 'b', 'c')] })]
  expect(checkStockTake(both, false, stockTakeChecks)?.fault).toBe(tooMany)
  expect(checkStockTake(both, false, sumFirstChecks)?.fault).toBe(tooMuch)
})

test('the result, the difference and the batches are sent', () => {
  // An empty count is compared as 0, hence a shortage.
  expect([countResult('8', 10), countResult('12', 10), countResult(10, 10), countResult('', 10)]).toEqual([
    '盘亏',
    '盘盈',
    '盘平',
    '盘亏',
  ])
  // In floating point, 0.3 - 0.1 is not exactly 0.2, so the expected difference needs decimal
  // arithmetic. The second line has no count, which gives 10 - 0 = 10.
  const lines = [
    line({ checkQuantity: '0.1', availableQuantity: 0.3, batchNoList: [{ batchNo: 'B1', quantity: '0.1' }] }),
    line({ batchNoList: null }),
  ]
  expect(stockTakeBody({ id: '7', taskNo: 'PD7' }, lines, 'counted')).toEqual({
    id: '7',
    taskNo: 'PD7',
    inventoryState: 'counted',
    detailList: [
      {
        ...lines[0],
        varianceQuantity: 0.2,
        batchNoList: [{ batchNo: 'B1', quantity: 0.1, serialList: [], originalState: 10, status: 10 }],
      },
      { ...lines[1], varianceQuantity: 10, batchNoList: [] },
    ],
  })
})

test('a stock take that a colleague has submitted does not count as the one that was sent', () => {
  const sentTask = stockTakeBody({ id: '7' }, [line({ checkQuantity: '8', batchNoList: [batch(8, 'a')] })], 'counted')
  const taskOfColleague = (checkQuantity: string, inventoryState = 'counted') => ({
    ...sentTask,
    inventoryState,
    detailList: [line({ checkQuantity, batchNoList: [batch(8, 'a')] })],
  })
  // Quantities may come back in another notation: '8' and '8.000000' are the same count. A
  // different count, a different state or no task at all is no match.
  expect(hasSentCounts(sentTask, taskOfColleague('8.000000'))).toBe(true)
  expect([taskOfColleague('9'), taskOfColleague('8', 'check'), null].map(task => hasSentCounts(sentTask, task))).toEqual([
    false,
    false,
    false,
  ])
})
