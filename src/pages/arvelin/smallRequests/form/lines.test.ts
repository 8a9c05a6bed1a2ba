/*
 * Checks the pure functions behind the request form: converting quantities between units, building
 * lines from differently named fields, finding the first faulty line and merging a list entry into
 * a stored document. They work on plain objects, so no page or service is needed. Most cases start
 * from a small line factory and override just the fields that matter.
 */
import { expect, test } from 'vitest'
import type { MaterialLine } from '../records'
import { relatedTo } from './document'
import { firstFaultyLine, lineOf } from './lines'
import { updateSecondQuantity, updateMainQuantity } from './quantities'

/**
 * BOX has a coefficient of 3 and two decimal places. PACK has no coefficient, so the conversions
 * leave its lines alone.
 */
const units = [{ unitCode: 'BOX', coefficient: '3.000000', unitMeasure: 2 }, { unitCode: 'PACK' }]
const place = { factoryCode: 'F1', warehouseCode: 'W1' }
const line = (more: Partial<MaterialLine> = {}) =>
  ({ ...lineOf({ materialNo: 'M1', auxiliaryUnitList: units, ...place }), stockOutQuantity: '1', ...more }) as MaterialLine

// Calculated values are numbers, while untouched ones keep their text. For example, 1.004 × 3 =
// 3.012 is rounded to 3.01, and 1 ÷ 3 is cut to 0.333333. An empty second quantity counts as 0,
// but an empty main quantity stays empty.
test.each<[string, typeof updateSecondQuantity, Partial<MaterialLine>, main: unknown, second: unknown]>([
  ['a quantity is rounded in the second unit', updateSecondQuantity, { stockOutQuantity: '1.004' }, '1.004', 3.01],
  ['nothing stays nothing there', updateSecondQuantity, { stockOutQuantity: '', auxiliaryQuantity: 3 }, '', ''],
  ['a third has no more places than can be asked for', updateMainQuantity, { auxiliaryQuantity: '1' }, 0.333333, '1'],
  ['none in the second unit is none at all', updateMainQuantity, { auxiliaryQuantity: '' }, 0, ''],
  ['nothing follows without a relation', updateMainQuantity, { auxiliaryUnitCode: 'PACK', auxiliaryQuantity: '5' }, '1', '5'],
])('%s', (_, follow, fields, main, second) => {
  const countedLine = line(fields)
  follow(countedLine)
  expect([countedLine.stockOutQuantity, countedLine.auxiliaryQuantity]).toEqual([main, second])
})

test('material and place are filled in, whichever field names a service uses', () => {
  const scannedItem = {
    itemCode: 'M2',
    itemName: '螺栓',
    facCode: 'F1',
    facDesc: '一厂',
    sgCode: 'W1',
    warehouseName: '原料仓',
    id: '7',
  }
  expect(lineOf(scannedItem, true)).toMatchObject({
    id: undefined,
    materialNo: 'M2',
    modelName: '螺栓',
    factoryCode: 'F1',
    factoryName: '一厂',
    warehouseCode: 'W1',
    warehouseName: '原料仓',
    shelfCode: '',
    stockOutQuantity: '',
  })
})

// The factory code equals the scanned one, so its missing name may come from the scan. Warehouse
// W2 differs from the scanned W1 and keeps its own name, and the empty shelf is not filled with
// 'A-01'.
test('a place chosen after a scan replaces the scanned one, including its empty levels', () => {
  const scannedItem = { materialNo: 'M1', facCode: 'F1', facDesc: '一厂', sgCode: 'W1', sgName: '原料仓', locationCode: 'A-01' }
  const storedLine = { ...scannedItem, factoryCode: 'F1', warehouseCode: 'W2', warehouseName: '线边仓', shelfCode: '' }
  expect(lineOf(storedLine)).toMatchObject({ factoryName: '一厂', warehouseName: '线边仓', shelfCode: '' })
})

test('all lines are checked against one rule before the next rule', () => {
  const lines = [
    line({ warehouseCode: '' }),
    line({ factoryCode: '' }),
    line({ stockOutQuantity: '0' }),
    line({ stockOutQuantity: '12345678901' }),
    line({ stockOutQuantity: '1234567890.123456' }),
  ]
  const faults = []
  // Removing each reported line reveals the next fault, so the faults appear in the order of the
  // rules although the lines are listed differently. The last line has exactly 10 integer digits
  // and 6 decimals, passes, and ends the loop.
  for (let faulty = firstFaultyLine(lines); faulty; faulty = firstFaultyLine(lines)) {
    faults.push(faulty.fault)
    lines.splice(lines.indexOf(faulty.line), 1)
  }
  expect(faults).toEqual(['申请数量整数最多输入10位，小数最多输入6位', '请输入申请数量', '请选择工厂', '请选择仓库'])
  expect(lines).toHaveLength(1)
})

test('an outdated list entry does not provide the type of a new document number', () => {
  const listedItem = { relatedDocumentType: '0', relationNo: 'SO1', relatedSalesNoIndex: '10' } as const
  expect(relatedTo({ relationNo: 'SO1' }, listedItem)).toEqual(listedItem)
  expect(relatedTo({ relationNo: 'WO1' }, listedItem)).toEqual({
    relatedDocumentType: '',
    relationNo: 'WO1',
    relatedSalesNoIndex: '',
  })
})
