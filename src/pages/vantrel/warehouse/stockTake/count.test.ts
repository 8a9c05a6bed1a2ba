/*
 * Checks the logic of a count without a screen or a service: the quantities a form starts with,
 * the rule that fails first, the warehouse that is booked, the request body and the search for
 * rows. Most cases are tables that vary the shared fixtures by spreading them into new objects, so
 * no case changes the data of another. The warehouse cases compare a stock take with `here`, the
 * place where the user works.
 */
import { expect, test } from 'vitest'
import type { WorkPlace } from '@/business/warehouse/live/service'
import { firstFailure } from '@/utils/rules'
import { countEntry, countOf, countRules, type Count } from './count'
import { isCounted, linesContaining, rowsWithBatch, warehouseOf, type StockTake, type TakeLine, type TakeRow } from './take'

const line: TakeLine = { id: '1', materialNo: 'M1', modelName: '钢板', type: 'TAKE_TOCK' }
/**
 * The auxiliary unit makes the second quantity compulsory, both in `isCounted` and in
 * `countRules`.
 */
const inBoxes: TakeLine = { ...line, auxiliaryUnitCode: 'XIANG' }

// In the last case the count of 6 is not used: the auxiliary count is open, so `countOf` falls
// back to both book quantities, 8 and 4, instead of mixing a count with a book value.
test.each<[name: string, line: TakeLine, row: TakeRow, counted: boolean, begins: Count['quantity'][]]>([
  ['nobody counted it', line, { quantity: 8 }, false, [8, undefined]],
  ['missing goods', line, { quantity: 8, checkQuantity: 0 }, true, [0, undefined]],
  ['in two units', inBoxes, { quantity: 8, checkQuantity: 6, auxiliaryCheckQuantity: 0 }, true, [6, 0]],
  ['one of two is open', inBoxes, { quantity: 8, auxiliaryQuantity: 4, checkQuantity: 6 }, false, [8, 4]],
])('a count starts with the previous one, else with the book quantity: %s', (_, ofLine, row, counted, begins) => {
  expect(isCounted(ofLine, row)).toBe(counted)
  const { quantity, auxiliaryQuantity } = countOf(ofLine, row)
  expect([quantity, auxiliaryQuantity]).toEqual(begins)
})

// The first two cases break two rules at once, so they also fix the order of `countRules`: batch
// before quantity, and quantity before auxiliary quantity.
test.each<[message: string | undefined, line: TakeLine, count: Partial<Count>]>([
  ['请填写批次号', line, { hasBatch: true, batchNo: ' ', quantity: '' }],
  ['请填写盘点数量', inBoxes, { quantity: '', auxiliaryQuantity: '' }],
  ['请填写盘点辅数量', inBoxes, { quantity: 0, auxiliaryQuantity: '' }],
  [undefined, inBoxes, { quantity: 0, auxiliaryQuantity: 0 }],
  [undefined, line, { quantity: '0', auxiliaryQuantity: '' }],
  // Without its shelf, the count would be booked for the same batch on another shelf.
  ['请扫描或选择库区/库位', line, { quantity: 1, shelfAreaName: 'A区' }],
  ['请扫描或选择库区/库位', line, { quantity: 1, shelfAreaCode: 'A', shelfAreaName: 'A区', shelfName: 'A-1' }],
  ['请扫描或选择库区/库位', line, { quantity: 1, row: { shelfAreaName: 'A区' } }],
  [undefined, line, { quantity: 1, row: { shelfAreaName: 'A区' }, shelfAreaCode: 'B', shelfAreaName: 'B区' }],
])('%s', (message, ofLine, count) => {
  // The count is built from an empty row, so its own shelf is blank unless a case sets it. If only
  // `row` has a shelf, no code is lacking, yet the rule fails because the shelf of the stock would
  // get lost. Another shelf with its code passes.
  expect(firstFailure(countRules, { line: ofLine, count: { ...countOf(ofLine, {}), ...count } })).toBe(message)
})

const here: WorkPlace = { factoryCode: 'F1', factoryName: '一厂', warehouseCode: 'W1', warehouseName: '原料仓' }
/**
 * Only the factory name differs from `here`, so a match by warehouse name alone would book the
 * count in the wrong factory.
 */
const take: StockTake = { id: '9', factoryName: '二厂', warehouseName: '原料仓' }

// Factory and warehouse are looked up separately, the row before the take: W3 of the row can go
// with F2 of the take. Without both codes, the result is the user's place or nothing. A code then
// outweighs a name, so W1 fits despite its old name, while W2 does not fit although the name is
// the same.
test.each<[name: string, take: StockTake, row: TakeRow | undefined, warehouse: string | undefined]>([
  ['that of the stock', { ...take, factoryCode: 'F2', warehouseCode: 'W2' }, { factoryCode: 'F3', warehouseCode: 'W3' }, 'W3'],
  ['the factory stands in the take', { ...take, factoryCode: 'F2', warehouseCode: 'W2' }, { warehouseCode: 'W3' }, 'W3'],
  ['that of the take', { ...take, factoryCode: 'F2', warehouseCode: 'W2' }, {}, 'W2'],
  ['of the same name in another factory', take, {}, undefined],
  ['the one where the user works', { ...take, factoryName: '一厂' }, {}, 'W1'],
  ['the same without its factory', { id: '9', warehouseName: '原料仓' }, {}, 'W1'],
  ['the same by its code', { id: '9', warehouseCode: 'W1', warehouseName: '老原料仓' }, {}, 'W1'],
  ['another one without its factory', { id: '9', warehouseCode: 'W2', warehouseName: '原料仓' }, undefined, undefined],
  ['where nobody says which, the one where the user works', { id: '9' }, {}, 'W1'],
])('the warehouse of a count: %s', (_, ofTake, row, warehouse) => {
  expect(warehouseOf(ofTake, row, here)?.warehouseCode).toBe(warehouse)
})

test('a count is sent with the ids of its stock, and never as incoming goods', () => {
  const shelf = { shelfAreaCode: 'A', shelfAreaName: 'A区', shelfCode: 'A-1', shelfName: 'A-1' }
  const row: TakeRow = { batchNo: 'P1', quantity: 8, stockShelfId: 's1', stockInShelfVO: shelf }
  // The missing type becomes `TAKE_TOCK`, and `stockInDetailId` stands in for the absent
  // `stockDetailId`.
  const requestBody = countEntry(
    { ...line, type: undefined, stockId: '9', stockInDetailId: '7' },
    { ...countOf(line, row), quantity: 5 },
    here,
  )
  expect(requestBody).toMatchObject({
    appInsertType: '1',
    batchNo: 'P1',
    stockId: '9',
    stockDetailId: '7',
    stockShelfId: 's1',
    type: 'TAKE_TOCK',
    factoryCode: 'F1',
    warehouseCode: 'W1',
    shelfAreaCode: 'A',
    shelfCode: 'A-1',
    quantity: 5,
  })
  const withoutBatch = countEntry(line, countOf(line, { quantity: 8, shelfAreaName: 'A区' }), here)
  expect(withoutBatch).toMatchObject({ appInsertType: '2', stockShelfId: '', shelfAreaCode: '', quantity: 8 })
  // Needs its own check, since `toMatchObject` ignores additional properties.
  expect(withoutBatch).not.toHaveProperty('batchNo')
})

test('stock is found by its batch, and also by its material if the label contains one', () => {
  const lines: TakeLine[] = [
    { ...line, batchNoStockVOList: [{ batchNo: 'P1', id: 'a' }, { batchNo: 'P2' }, { batchNo: 'P1', id: 'b' }] },
    { ...line, id: '2', materialNo: 'M2', modelName: '型材', batchNoStockVOList: [{ batchNo: 'P1', id: 'c' }] },
  ]
  const ids = (batchNo: string, itemCode?: string) => rowsWithBatch(lines, batchNo, itemCode).map(({ row }) => row.id)
  // A batch number must match as a whole, so `P` finds no row, whereas `linesContaining` accepts
  // parts of a text.
  expect([ids('P1'), ids('P1', 'M2'), ids('P')]).toEqual([['a', 'b', 'c'], ['c'], []])
  expect([linesContaining(lines, 'P2').length, linesContaining(lines, '型').length, linesContaining(lines, '').length]).toEqual([
    1, 1, 2,
  ])
  // The cast gets numbers past the types. Without the conversion to strings, `includes` would
  // throw on 12, and 34 would not equal '34'.
  const numbered = [{ ...line, modelCode: 12, batchNoStockVOList: [{ batchNo: 34 }] }] as unknown as TakeLine[]
  expect([
    linesContaining(numbered, '').length,
    linesContaining(numbered, '34').length,
    rowsWithBatch(numbered, '34', '12').length,
  ]).toEqual([1, 1, 1])
})
