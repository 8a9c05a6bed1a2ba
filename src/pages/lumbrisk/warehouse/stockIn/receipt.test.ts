/*
 * Checks the calculations behind the panel for receiving goods, without a browser: the proposed
 * receipt, the order of the rules, the search for duplicates and the entry that is sent. The tests
 * share one line and one stored entry, which they spread into new objects instead of changing
 * them, so they can run in any sequence. Expected quantities follow from the numbers in these two.
 */
import { expect, test } from 'vitest'
import type { StockInEntry, StockInLine } from '@/business/warehouse/live/service'
import { firstFailure } from '@/utils/rules'
import { batchRules, isRepeated, quantityRules, receiptEntry, receiptOf } from './receipt'

/**
 * Leaves 10 − 3.3333 = 6.6667 in the main unit, with two decimal places, and 5 − 1 = 4 in the
 * auxiliary unit.
 */
const line: StockInLine = {
  stockInDetailId: 'D1',
  stockInId: 'R1',
  stockInNo: 'CG1',
  type: 'PURCHASE_IN',
  materialNo: 'M1',
  unitMeasure: 2,
  auxiliaryUnitCode: 'XIANG',
  auxiliaryUnitMeasure: 1,
  pendingQuantity: 10,
  currentQuantity: 3.3333,
  auxiliarypendingQuantity: 5,
  auxiliaryCurrentQuantity: 1,
}
/**
 * Has neither area nor shelf code, so the tests also show that these become empty strings.
 */
const shelf = { id: 'S1', factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W1', warehouseName: '原料仓' }
const stored: StockInEntry = {
  id: 'E1',
  batchNo: 'P1',
  quantity: 2,
  auxiliaryQuantity: 1,
  stockShelfId: 'S1',
  stockInShelfVO: shelf,
}
const factories = [{ value: 'F1', label: '第一工厂' }]
/**
 * Without an entry this is a new receipt that proposes the remaining quantities. With one, it is a
 * change that starts from the stored values.
 */
const draft = (more: Partial<StockInLine> = {}, entry?: StockInEntry) =>
  receiptOf({ line: { ...line, ...more }, byBatch: true, entry }, factories)

// 6.6667 is cut to 6.66, and to 6 if the decimal places are null. 12 received of 10 leaves 0, not
// −2. When the stored entry of 2 is changed, its quantity is added: 10 − 6 + 2 = 6, and 2 if
// nothing else remains.
test.each([
  ['rounded down', draft(), 6.66],
  ['whole pieces where nobody knows the places', draft({ unitMeasure: null }), 6],
  ['everything was entered', draft({ currentQuantity: 12 }), 0],
  ['what is changed gives its quantity free', draft({ currentQuantity: 6 }, stored), 6],
  ['also when nothing else is left', draft({ currentQuantity: 10 }, stored), 2],
])('remaining quantity of a receipt: %s', (_, { remainQty }, expected) => expect(remainQty).toBe(expected))

test('the only factory is proposed, unless the line names one', () => {
  expect(draft()).toMatchObject({ factoryCode: 'F1', factoryName: '第一工厂', quantity: 6.66, auxiliaryQuantity: 4 })
  expect(draft({ factoryCode: 'F2', warehouseCode: 'W2' })).toMatchObject({ factoryCode: 'F2', warehouseCode: 'W2' })
  // With two factories there is no unambiguous choice, so the field stays empty for the user.
  const two = [...factories, { value: 'F2', label: '第二工厂' }]
  expect(receiptOf({ line, byBatch: false }, two).factoryCode).toBe('')
})

// Area W1-A belongs to warehouse W1, but the line goes to W2. Keeping the area would produce a
// place that does not exist in the target warehouse.
test('a scanned batch goes to the warehouse of its line, without the shelf that it had in another one', () => {
  const lineInW2 = { ...line, factoryCode: 'F1', warehouseCode: 'W2' }
  const scannedBatch = { stockInShelfVO: { ...shelf, shelfAreaCode: 'W1-A' } }
  expect(receiptOf({ line: lineInW2, byBatch: true, scannedBatch }, [])).toMatchObject({ warehouseCode: 'W2', shelfAreaCode: '' })
})

/**
 * Passes all rules with the quantities 6.66 and 4 from the draft, so a fault in the table comes
 * from the changes in its row.
 */
const validReceipt = { ...draft(), batchNo: 'A_01', warehouseCode: 'W1' }
// Rows with two faults fix the precedence. A hyphen is reported before the repeated number, the
// repeated number before the missing quantity, and the excess auxiliary quantity before the
// missing factory. The text 6.67 is compared as a number with 6.66.
test.each([
  ['sound', {}, undefined],
  ['no number', { batchNo: '', quantity: 0 }, '请填写批次号'],
  ['a hyphen', { batchNo: 'A-01', hasRepeatedNumber: true }, '批次号输入有误'],
  ['it stands there already', { hasRepeatedNumber: true, quantity: 0 }, '批次号不允许重复'],
  ['nothing', { quantity: 0, auxiliaryQuantity: 0 }, '数量需大于0'],
  ['too much', { quantity: '6.67', auxiliaryQuantity: 0 }, '数量不能超过剩余数量6.66'],
  ['no auxiliary quantity', { auxiliaryQuantity: 0 }, '辅数量需大于0'],
  ['too few for an auxiliary unit', { auxiliaryQuantity: 0, coefficient: 0.001 }, undefined],
  ['no auxiliary unit is left', { auxiliaryQuantity: 0, auxiliaryRemainQty: 0 }, undefined],
  ['one unit only', { auxiliaryQuantity: 0, auxiliaryUnitCode: '' }, undefined],
  ['too much of it', { auxiliaryQuantity: 5, factoryCode: '' }, '辅数量不能超过剩余数量4'],
  ['no factory', { factoryCode: '', warehouseCode: '' }, '工厂必选'],
  ['no warehouse', { warehouseCode: '' }, '仓库必选'],
])('a batch is checked in this order: %s', (_, changes, fault) => {
  // The line contributes the units and the receipt its place and quantities. The changes must come
  // last to take effect.
  const state = { ...line, hasRepeatedNumber: false, ...validReceipt, ...changes }
  expect(firstFailure(batchRules, state)).toBe(fault)
  // Faults that begin with these characters concern the batch number, which quantityRules does not
  // check. The remaining faults must be the same without a batch.
  if (fault && !fault.startsWith('批次') && !fault.startsWith('请')) expect(firstFailure(quantityRules, state)).toBe(fault)
})

test('a receipt that keeps its batch number when it is changed is no duplicate', () => {
  const lineWithBatch = { ...line, batchNoStockVOList: [stored] }
  // validReceipt has an empty stockShelfId, so the stored P1 counts as another receipt. In the
  // next check the id S1 is the same on both sides, and the entry is not compared with itself.
  expect(isRepeated(lineWithBatch, { ...validReceipt, batchNo: 'P1' })).toBe(true)
  expect(isRepeated(lineWithBatch, draft({}, stored))).toBe(false)
  // The same id may come as a number or as a text.
  const lineWithNumericId = { ...line, batchNoStockVOList: [{ ...stored, stockShelfId: 7 as never }] }
  expect(isRepeated(lineWithNumericId, draft({}, { ...stored, stockShelfId: '7' }))).toBe(false)
})

test('a receipt is sent with its place, and a quantity without a batch number', () => {
  const expectedEntry = {
    appInsertType: '1',
    batchNo: 'P1',
    stockInNo: 'CG1',
    stockId: 'R1',
    stockDetailId: 'D1',
    materialNo: 'M1',
    type: 'PURCHASE_IN',
    stockShelfId: 'S1',
    factoryCode: 'F1',
    factoryName: '第一工厂',
    warehouseCode: 'W1',
    warehouseName: '原料仓',
    shelfAreaCode: '',
    shelfAreaName: '',
    shelfCode: '',
    shelfName: '',
    quantity: 2,
    auxiliaryQuantity: 1,
  }
  const receipt = draft({}, stored)
  expect(receiptEntry({ line, byBatch: true }, receipt)).toEqual(expectedEntry)
  const { batchNo: _, ...quantityEntry } = expectedEntry
  // The type given by the line applies only to receipts by batch. Without a batch the entry gets
  // '2', whereas a batch on a line without a type got '1' above.
  const lineWithType = { ...line, appInsertType: '1' }
  expect(receiptEntry({ line: lineWithType, byBatch: false }, receipt)).toEqual({ ...quantityEntry, appInsertType: '2' })
})
