/*
 * Checks how the two quantities of an outgoing line follow each other, which place a chosen
 * material gets, and how faults are gathered into one message. The lines are built with
 * `chosenLine`, as on the page, and the stock is a small table in place of the service.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { linesFault, chosenLine } from './document'
import { changeQuantity, changeSubQuantity, lineFault, type OtherStockOutLine } from './stockOutRules'

const at = (factory: string, warehouse: string) => ({
  ...emptyPlace(),
  factoryCode: factory,
  factoryName: factory,
  warehouseCode: warehouse,
})
/**
 * Unless a case says otherwise, 12 auxiliary units make a main one, the main quantity has 2
 * decimal places and the auxiliary one none.
 */
const line = (more: Partial<OtherStockOutLine> = {}): OtherStockOutLine => ({
  ...chosenLine({ itemCode: 'M1', unitMeasure: 2, auxiliaryUnitMeasure: 0, coefficient: 12 }, at('F1', 'W1')),
  stockOutQuantity: '',
  auxiliaryStockOutQuantity: '',
  ...more,
})

// 1.005 × 12 is 12.06, kept as 12, while the main quantity becomes 1.01. The other way, 7 / 12 is
// 0.5833 and becomes 0.58. Converted quantities are numbers, so a string among the expected values
// shows that the typed one was left as it was.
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
  // A main quantity must not become 0 or nothing because nobody filled in the relation.
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, coefficient: 0 }, 3, ''],
  [changeSubQuantity, { auxiliaryStockOutQuantity: '7', stockOutQuantity: 3, coefficient: null }, 3, ''],
])('%o follows from %o', (change, more, main, auxiliary) => {
  const typed = line(more)
  change(typed)
  expect([typed.stockOutQuantity, typed.auxiliaryStockOutQuantity]).toEqual([main, auxiliary])
})

test('a material without a factory takes the whole place of the document', () => {
  // A factory code without a factory name is not enough for the source to keep its place.
  const source = { itemCode: 'M1', id: '7', stockOutNo: 'CK1', factoryCode: 'F1', warehouseCode: 'W9', shelfCode: 'S9' }
  const proposed = at('F2', 'W2')
  // W9 and S9 must go as well: a shelf of one factory must not be mixed with the warehouse of
  // another. The `id` of the source is not taken over as that of the line.
  expect(chosenLine(source, proposed)).toMatchObject({ ...at('F2', 'W2'), id: undefined, sourceBillNo: 'CK1', deleted: false })
  // With the name given, the source keeps its own place and the proposed one is ignored.
  expect(chosenLine({ ...source, factoryName: '一厂' }, proposed)).toMatchObject({ factoryCode: 'F1', warehouseCode: 'W9' })
})

test('all that is wrong with the lines is said in their order', async () => {
  const stock: Record<string, number> = { A: 10, B: 0, C: 0.3 }
  // The first answer comes last.
  const querydate = async ({ materialNo }: OtherStockOutLine) => {
    await new Promise(resolve => setTimeout(resolve, materialNo === 'B' ? 20 : 0))
    return stock[materialNo]
  }
  const of = (...lines: Partial<OtherStockOutLine>[]) =>
    linesFault(
      lines.map(more => line({ materialNo: 'A', stockOutQuantity: '5', ...more })),
      { firstNumber: 1, faultsOf: entry => lineFault(entry, querydate) },
    )
  expect(await of()).toBe('请选择物料数据')
  // 0.3 of 0.3 may leave: only more than what is available is a fault.
  expect(await of({}, { materialNo: 'C', stockOutQuantity: '0.3' })).toBe('')
  // The second line breaks two rules but only the first is named. The first line is right and adds
  // nothing, yet it still counts in the numbering.
  expect(await of({}, { stockOutQuantity: '', warehouseCode: '' }, { warehouseCode: '' })).toBe(
    '行[2]出库数量不可小于0,行[3]仓库不可为空',
  )
  // 10.01 is just above the 10 there are. The third line fails before its stock is asked for.
  expect(await of({ materialNo: 'B' }, { stockOutQuantity: '10.01' }, { factoryCode: '' })).toBe(
    '行[1]可用库存数量为0,行[2]出库数量不可超过可用库存数量10,行[3]工厂不可为空',
  )
})
