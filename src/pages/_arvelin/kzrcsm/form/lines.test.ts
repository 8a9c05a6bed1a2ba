/*
 * Checks how a line is built from differently named sources, how its two quantities follow each
 * other, in which order faults are reported, and when a list entry may complete a document. The
 * quantity functions change the line they are given, so each row of the table builds a fresh one.
 */
import { expect, test } from 'vitest'
import type { MaterialLine } from '../records'
import { relatedTo } from './document'
import { firstFaultyLine, lineOf } from './lines'
import { followMain, followSecond } from './quantities'

/**
 * BOX makes three of the second unit from one main unit and is rounded to two places. PACK has no
 * coefficient, so no quantity can be worked out from it.
 */
const units = [{ unitCode: 'BOX', coefficient: '3.000000', unitMeasure: 2 }, { unitCode: 'PACK' }]
const place = { factoryCode: 'F1', warehouseCode: 'W1' }
const line = (more: Partial<MaterialLine> = {}) =>
  ({ ...lineOf({ materialNo: 'M1', auxiliaryUnitList: units, ...place }), stockOutQuantity: '1', ...more }) as MaterialLine

// In the first row 1.004 times 3 is 3.012, which two places cut to 3.01. In the third, 1 divided
// by 3 is kept to six places. The last row names PACK, so both quantities stay as they were.
test.each<[string, typeof followMain, Partial<MaterialLine>, main: unknown, second: unknown]>([
  ['a quantity is rounded in the second unit', followMain, { stockOutQuantity: '1.004' }, '1.004', 3.01],
  ['nothing stays nothing there', followMain, { stockOutQuantity: '', auxiliaryQuantity: 3 }, '', ''],
  ['a third has no more places than can be asked for', followSecond, { auxiliaryQuantity: '1' }, 0.333333, '1'],
  ['none in the second unit is none at all', followSecond, { auxiliaryQuantity: '' }, 0, ''],
  ['nothing follows without a relation', followSecond, { auxiliaryUnitCode: 'PACK', auxiliaryQuantity: '5' }, '1', '5'],
])('%s', (_, follow, entered, main, second) => {
  const counted = line(entered)
  follow(counted)
  expect([counted.stockOutQuantity, counted.auxiliaryQuantity]).toEqual([main, second])
})

test('whichever names a service has for a material and its place, all are filled', () => {
  const scanned = {
    itemCode: 'M2',
    itemName: '螺栓',
    facCode: 'F1',
    facDesc: '一厂',
    sgCode: 'W1',
    warehouseName: '原料仓',
    id: '7',
  }
  // The id of a scanned record is not that of a document line, so with true as second argument it
  // must not be taken over.
  expect(lineOf(scanned, true)).toMatchObject({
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

test('a place that was chosen after a scan counts, with the levels that it leaves open', () => {
  const scanned = { materialNo: 'M1', facCode: 'F1', facDesc: '一厂', sgCode: 'W1', sgName: '原料仓', locationCode: 'A-01' }
  // The scan fields still name W1 and shelf A-01 beside the later choice of W2. The empty
  // shelfCode has to stay empty, or the line would pair the new warehouse with the old shelf.
  const stored = { ...scanned, factoryCode: 'F1', warehouseCode: 'W2', warehouseName: '线边仓', shelfCode: '' }
  expect(lineOf(stored)).toMatchObject({ factoryName: '一厂', warehouseName: '线边仓', shelfCode: '' })
})

test('each rule is looked at in all lines before the next one', () => {
  const lines = [
    line({ warehouseCode: '' }),
    line({ factoryCode: '' }),
    line({ stockOutQuantity: '0' }),
    line({ stockOutQuantity: '12345678901' }),
    line({ stockOutQuantity: '1234567890.123456' }),
  ]
  const faults = []
  // Each faulty line is taken out once it is reported. This needs the very object from the list:
  // for a copy, indexOf gives -1 and splice would remove the last line instead.
  for (let found = firstFaultyLine(lines); found; found = firstFaultyLine(lines)) {
    faults.push(found.fault)
    lines.splice(lines.indexOf(found.line), 1)
  }
  // The order is the reverse of that in the list, which shows that the rule decides and not the
  // position. Ten digits with six decimals are still allowed, so that line is left over.
  expect(faults).toEqual(['申请数量整数最多输入10位，小数最多输入6位', '请输入申请数量', '请选择工厂', '请选择仓库'])
  expect(lines).toHaveLength(1)
})

test('an older list does not say what kind of document a new number is of', () => {
  const listed = { relatedDocumentType: '0', relationNo: 'SO1', relatedSalesNoIndex: '10' } as const
  expect(relatedTo({ relationNo: 'SO1' }, listed)).toEqual(listed)
  expect(relatedTo({ relationNo: 'WO1' }, listed)).toEqual({
    relatedDocumentType: '',
    relationNo: 'WO1',
    relatedSalesNoIndex: '',
  })
})
