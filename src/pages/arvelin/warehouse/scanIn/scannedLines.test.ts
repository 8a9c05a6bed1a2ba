/*
 * Checks the calculations and rules for scanned lines without a screen. Lines are built with
 * `lineFrom`, as on the page, and then given the fields that matter to a case. The cases cover the
 * pack count, the order in which faults are reported, and the merging and sending of lines.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { firstFailure } from '@/utils/rules'
import { countPacks, lineFrom, scanInBody, scanInRules, withMaterials, type ScannedLine } from './scannedLines'

const line = (more: Partial<ScannedLine> = {}): ScannedLine => ({ ...lineFrom({ itemCode: 'M1' }), ...more })
/**
 * Figures left over from an earlier count, which must be replaced when the input no longer gives
 * any packs.
 */
const packedFields = { unitNum: '7', remainder: '7' }

// Omitted results are expected to be undefined. 0.3 in boxes of 0.1 needs decimal arithmetic:
// floating point gives slightly less than 3, which would be cut to 2 boxes.
test.each<[string, isWeighed: boolean, Partial<ScannedLine>, unitNum?: string, remainder?: string]>([
  ['kilograms in packs of 250 grams', true, { applyQuantity: '5', grammage: '250' }, '20.000000'],
  ['a part of a pack', true, { applyQuantity: '1', grammage: '3' }, '333.333333'],
  ['packs without a weight any more', true, { applyQuantity: '5', grammage: '', unitNum: '20.000000' }, '0.000000'],
  ['pieces in boxes', false, { applyQuantity: '10', grammage: '3' }, '3', '1'],
  ['boxes that are just full', false, { applyQuantity: '0.3', grammage: '0.1' }, '3', '0'],
  ['no boxes any more', false, { ...packedFields, applyQuantity: '10', grammage: '' }, '0', '10'],
  ['too many digits', false, { ...packedFields, applyQuantity: '12345678901', grammage: '3' }, '0', '0'],
  ['too many decimals', true, { unitNum: '7', applyQuantity: '1.1234567', grammage: '3' }, '0.000000'],
  ['the most that may be entered', false, { applyQuantity: '9999999999.999999', grammage: '1' }, '9999999999', '0.999999'],
  ['never in packs', false, { applyQuantity: '10' }],
])('%s', (_, isWeighed, fields, unitNum, remainder) => {
  const countedLine = line(fields)
  // Changes the line in place, so the results are read from the same object.
  countPacks(countedLine, isWeighed)
  expect([countedLine.unitNum, countedLine.remainder]).toEqual([unitNum, remainder])
})

const place = { ...emptyPlace(), factoryCode: 'F1', warehouseCode: 'W1' }
const validLine = line({ applyQuantity: '2' })

// The third case has both a malformed quantity and a zero. The zero is reported, although its line
// comes second.
test.each<[string | undefined, ScannedLine[], typeof place]>([
  ['请选择仓库、库区、库位', [], emptyPlace()],
  ['请添加物料', [], place],
  ['存在申请数量为0的物料，请修改！', [line({ applyQuantity: '1.1234567' }), line({ applyQuantity: '0' })], place],
  ['申请数量整数最多输入10位，小数最多输入6位', [validLine, line({ applyQuantity: '1.1234567' })], place],
  [undefined, [validLine], place],
])('before saving: %s', (fault, lines, at) => expect(firstFailure(scanInRules, { lines, place: at })).toBe(fault))

test('chosen materials are added to the listed ones, and all are stored at one place', () => {
  const listedLine = line({ applyQuantity: '2' })
  // M1 is listed already, so it keeps its quantity of 2 and is not added again.
  const lines = withMaterials([listedLine], [{ itemCode: 'M2', itemName: '螺栓' }, { itemCode: 'M1' }])
  expect(lines).toMatchObject([
    { materialNo: 'M1', applyQuantity: '2' },
    { materialNo: 'M2', modelName: '螺栓', applyQuantity: '' },
  ])
  expect(scanInBody({ place, lines: [listedLine] }).stockInDetailCommandList).toMatchObject([
    { materialNo: 'M1', applyQuantity: '2', warehouseCode: 'W1', deleted: false },
  ])
})
