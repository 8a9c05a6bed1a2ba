/*
 * Checks the rules for lines of issued goods: conversion between the two units, the place a new
 * line gets, and the message that collects the faults of a document. The stock is simulated by a
 * small table, so the checks run without a service.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { linesFault, newStockLine } from './document'
import { changeQuantity, changeSubQuantity, lineFault, type OtherStockOutLine } from './stockOutRules'

const at = (factory: string, warehouse: string) => ({
  ...emptyPlace(),
  factoryCode: factory,
  factoryName: factory,
  warehouseCode: warehouse,
})
/**
 * By default one main unit equals 12 auxiliary units, with 2 decimal places for the main unit and
 * none for the auxiliary one.
 */
const line = (more: Partial<OtherStockOutLine> = {}): OtherStockOutLine => ({
  ...newStockLine({ itemCode: 'M1', unitMeasure: 2, auxiliaryUnitMeasure: 0, coefficient: 12 }, at('F1', 'W1')),
  stockOutQuantity: '',
  auxiliaryStockOutQuantity: '',
  ...more,
})

// 1.005 becomes 1.01, and 1.01 × 12 = 12.12 becomes 12. In the other direction, 7 / 12 becomes
// 0.58. Expected values in quotes are typed text that the function left alone, while calculated
// ones are numbers.
test.each<[typeof changeQuantity, Partial<OtherStockOutLine>, main: unknown, auxiliary: unknown]>([
  [changeQuantity, { stockOutQuantity: '1.005' }, 1.01, 12],
  [changeQuantity, { stockOutQuantity: '62.875', unitMeasure: null, coefficient: 2 }, 62.875, 126],
  [changeQuantity, { stockOutQuantity: '0', auxiliaryStockOutQuantity: 12 }, '', ''],
  [changeQuantity, { stockOutQuantity: '1.005', auxiliaryUnitMeasure: null }, '1.005', ''],
  [changeQuantity, { stockOutQuantity: '3', auxiliaryStockOutQuantity: 7, coefficient: 0 }, '3', 7],
  [changeQuantity, { stockOutQuantity: '3', auxiliaryStockOutQuantity: 7, coefficient: null }, '3', 7],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7' }, 0.58, 7],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '', stockOutQuantity: 3 }, '', ''],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, fixedUnit: '0' }, 3, '7'],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, unitMeasure: undefined }, 3, '7'],
  // A missing coefficient must not clear the main quantity.
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, coefficient: 0 }, 3, ''],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, coefficient: null }, 3, ''],
])('%o updates both quantities of %o', (change, more, main, auxiliary) => {
  const changedLine = line(more)
  change(changedLine)
  expect([changedLine.stockOutQuantity, changedLine.auxiliaryStockOutQuantity]).toEqual([main, auxiliary])
})

test('a material without a factory name gets the whole place of the document', () => {
  // Has a factory code but no factory name, so its warehouse and shelf must not be mixed with the
  // default place.
  const source = { itemCode: 'M1', id: '7', stockOutNo: 'CK1', factoryCode: 'F1', warehouseCode: 'W9', shelfCode: 'S9' }
  const defaultPlace = at('F2', 'W2')
  expect(newStockLine(source, defaultPlace)).toMatchObject({
    ...at('F2', 'W2'),
    id: undefined,
    sourceBillNo: 'CK1',
    deleted: false,
  })
  // With a name as well, the material keeps its own place.
  expect(newStockLine({ ...source, factoryName: '一厂' }, defaultPlace)).toMatchObject({ factoryCode: 'F1', warehouseCode: 'W9' })
})

test('the faults of all lines are reported in the order of the lines', async () => {
  // The stock of C equals the quantity requested below, which shows that using up the whole stock
  // is allowed.
  const stock: Record<string, number> = { A: 10, B: 0, C: 0.3 }
  // The answer for material B arrives last.
  const loadAvailable = async ({ materialNo }: OtherStockOutLine) => {
    await new Promise(resolve => setTimeout(resolve, materialNo === 'B' ? 20 : 0))
    return stock[materialNo]
  }
  // Without overrides, a line requests 5 of material A, of which 10 are available, and so has no
  // fault.
  const faultOf = (...lines: Partial<OtherStockOutLine>[]) =>
    linesFault(
      lines.map(more => line({ materialNo: 'A', stockOutQuantity: '5', ...more })),
      { firstNumber: 1, faultsOf: entry => lineFault(entry, loadAvailable) },
    )
  expect(await faultOf()).toBe('请选择物料数据')
  expect(await faultOf({}, { materialNo: 'C', stockOutQuantity: '0.3' })).toBe('')
  expect(await faultOf({}, { stockOutQuantity: '', warehouseCode: '' }, { warehouseCode: '' })).toBe(
    '行[2]出库数量不可小于0,行[3]仓库不可为空',
  )
  expect(await faultOf({ materialNo: 'B' }, { stockOutQuantity: '10.01' }, { factoryCode: '' })).toBe(
    '行[1]可用库存数量为0,行[2]出库数量不可超过可用库存数量10,行[3]工厂不可为空',
  )
})
