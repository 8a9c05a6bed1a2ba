/*
 * Checks the rules of purchasing as tables of input and expected result: quantities that are
 * typed, counted or still open, the choice of order lines, inspection, scanned labels, date ranges
 * and the comparison with stored lines. Rules that report a fault are compared by their exact
 * message, and undefined means that the input is accepted. Several rows break two rules at once or
 * mix numbers with numeric strings, so they also fix the order of the checks and the comparison by
 * value.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { inspectionRules } from './arrivals/inspectionRules'
import { readArrivalLabel } from './arrivals/labels'
import { areStored, inMainUnits, inOrderUnits, applyCountedQuantity } from './deliveredQuantity'
import { classicPurchasing, purchasingInOrderUnits } from './edition'
import { choiceRules, countedFault, cutToUnit, isUncountedAtZero, roundToUnit, shipmentRules } from './quantities'
import { lastThirtyDays } from './queries/useLineFilters'
import type { ArrivalBatch, ArrivalLine, OrderLine, PurchaseArrival } from './records'
import { canInspect } from './status'

// Typed quantities are cut, not rounded: 5.678 becomes 5.67, and 10.009 becomes 10, which still
// fits the open 10. The cut comes before the check, so 0.9 in a unit without decimals counts as 0
// and is refused. Without decimals given nothing is cut, and without an open quantity there is no
// upper limit.
test.each([
  ['12.345', 2, 10, '送货数量不能大于订单剩余数量'],
  ['10.009', 2, 10, 10],
  ['5.678', 2, '6', 5.67],
  ['3.9', 0, 10, 3],
  ['0.9', 0, 10, '送货数量须大于0'],
  ['', 2, 10, '送货数量须大于0'],
  ['2.3456', null, 10, 2.3456],
  ['7', '0', undefined, 7],
])('%s delivered, with %s decimals and %s still open: %s', (typed, unitMeasure, syQty, expected) => {
  // The result is either the first message or, if no rule fails, the cut quantity, so one expected
  // value covers both cases.
  const quantity = cutToUnit(typed, unitMeasure)
  expect(firstFailure(shipmentRules, { quantity, line: { syQty } }) ?? quantity).toBe(expected)
})

const editionByUnit = { main: classicPurchasing, order: purchasingInOrderUnits }
// In the main unit, `syQty` wins even if it is 0; without it, ordered minus arrived counts, as in
// 100 - 40 = 60, and without an ordered quantity the arrived one stays. In the unit of the order,
// returned goods are added to `syQty`, 60 + 5 = 65, but not to the arrived 40.
test.each<[unit: keyof typeof editionByUnit, line: Partial<OrderLine>, quantity: unknown]>([
  ['main', { detailArrivalQuantity: 40, syQty: 60 }, 60],
  ['main', { detailArrivalQuantity: 100, syQty: 0 }, 0],
  ['main', { detailArrivalQuantity: 40 }, 40],
  ['main', { detailOrderQuantity: '100.00', detailArrivalQuantity: '40.00' }, 60],
  ['main', { detailOrderQuantity: 100, detailArrivalQuantity: 100 }, 0],
  ['order', { detailArrivalQuantity: 40, syQty: '60', returnQuantity: '5' }, 65],
  ['order', { detailArrivalQuantity: 40, returnQuantity: 5 }, 40],
])('with quantities in the %s unit, a line with %j is added with an arrived quantity of %d', (unit, fields, quantity) => {
  const { addedLine, deliveredLine } = editionByUnit[unit]
  const line = { id: 'l1', orderNo: 'CD1', rowIndex: 10, ...fields }
  for (const add of [addedLine, deliveredLine]) expect(add(line)).toMatchObject({ orderNo: 'CD1', arrivalQuantity: quantity })
})

type TickedLine = [itemCode: string, typed: string, more?: Partial<OrderLine>]
const missingQuantity = '的送货数量不允许小于等于0或空！'
const excessQuantity = `的送货数量${classicPurchasing.excessText}`
const otherSupplier = '只允许选择同一个供应商的采购订单！'
// Typed quantities are rounded here: 6.4 without decimals becomes 6 and passes, 6.6 becomes 7 and
// exceeds the open 6. Missing quantities are reported before excess, with each material named
// once, and excess before different suppliers. An empty purchase type goes with any other, and a
// purchase type given by the caller lifts the comparison of types.
test.each<[chosen: TickedLine[], fault: string | undefined, purchaseType?: string]>([
  [[], '请至少选择一个采购订单！'],
  [[['A', '6.4', { unitMeasure: 0 }]], undefined],
  [[['A', '6.6', { unitMeasure: 0 }]], `物料代码[A]${excessQuantity}`],
  [[['A', '6.4', { unitMeasure: null }]], `物料代码[A]${excessQuantity}`],
  [[['A', '0.4']], undefined],
  [[['A', '6.674', { unitMeasure: 2, detailArrivalQuantity: 3.333 }]], undefined],
  [[['A', '0.004', { unitMeasure: 2 }]], `物料代码[A]${missingQuantity}`],
  [
    [
      ['A', ''],
      ['C', '7'],
      ['A', '0'],
      ['B', ''],
    ],
    `物料代码[A,B]${missingQuantity}`,
  ],
  [
    [
      ['A', '7'],
      ['B', '1', { vendorCode: 'V2' }],
    ],
    `物料代码[A]${excessQuantity}`,
  ],
  [
    [
      ['A', '1'],
      ['B', '1', { vendorCode: undefined }],
    ],
    otherSupplier,
  ],
  [
    [
      ['A', '1', { segment3: 'NORMAL' }],
      ['B', '1', { segment3: 'URGENT' }],
    ],
    '不同采购类型不可进行送货操作！',
  ],
  [
    [
      ['A', '1', { segment3: 'URGENT' }],
      ['B', '1', { segment3: '' }],
    ],
    undefined,
  ],
  [
    [
      ['A', '1', { segment3: 'NORMAL' }],
      ['B', '1', { segment3: 'URGENT' }],
    ],
    undefined,
    'URGENT',
  ],
])('ticked order lines with an open quantity of 6: %j', (tickedLines, fault, purchaseType) => {
  const lines = tickedLines.map(([itemCode, typed, more]) => {
    // `more` is spread last, so that a row can also remove a default, such as the supplier, by
    // setting it to undefined.
    const line = { itemCode, vendorCode: 'V1', detailOrderQuantity: '10', detailArrivalQuantity: 4, ...more } as OrderLine
    return { line, quantity: roundToUnit(typed, line.unitMeasure), open: classicPurchasing.openQuantity(line) }
  })
  expect(firstFailure(choiceRules(classicPurchasing.excessText, purchaseType), lines)).toBe(fault)
})

// Empty quantities are looked for in all lines before zeros, and zeros before excess, so [0, '']
// blames PO2 first. With `isUncountedAtZero`, the number 0 counts as empty and PO1 is blamed
// instead, whereas the string '0' remains a zero.
test.each<[arrived: unknown[], fault: string | undefined, asZero?: string]>([
  [[9, '10'], undefined],
  [[0, ''], 'PO2的到货数量不能为空！', 'PO1的到货数量不能为空！'],
  [['0', 11], 'PO1的到货数量不能小于等于0！'],
  [[10, 0], 'PO2的到货数量不能小于等于0！', 'PO2的到货数量不能为空！'],
  [['9', '11'], 'PO2的到货数量不能超过送货数量！'],
])('counted quantities of lines with 10 delivered: %j', (countedQuantities, fault, asZero = fault) => {
  const lines = countedQuantities.map((arrivalQuantity, at) => ({ orderNo: `PO${at + 1}`, arrivalQuantity })) as ArrivalLine[]
  const messageOf = (text?: string) => text && `采购订单号：${text}`
  // The delivered quantity is a string on purpose: compared as text, '9' would exceed '10' and the
  // last row would blame PO1.
  expect(countedFault(lines, () => '10')?.text).toBe(messageOf(fault))
  expect(countedFault(lines, () => '10', isUncountedAtZero)?.text).toBe(messageOf(asZero))
})

// The decimals belong to the main unit. They cut a count in the unit of the order only if the
// coefficient is 1, also when written '1.000000'; with 10, 1000 or an empty coefficient the typed
// string stays as it is.
test.each<[counted: string, unitMeasure: ArrivalLine['unitMeasure'], quantity: unknown, orderUnit?: number | string]>([
  ['9.5', 0, 9],
  ['11.999', '2', 11.99],
  ['9.5', null, '9.5'],
  ['', 0, ''],
  ['9.5', 0, 9, '1.000000'],
  // Boxes of ten bearings, and tons of goods that are stored in kilograms.
  ['7.8', 0, '7.8', 10],
  ['24.812', 2, '24.812', 1000],
  ['7.8', 0, '7.8', ''],
])(
  'a counted quantity of %j, in a unit with %s decimals, becomes %j',
  (arrivalQuantity, unitMeasure, quantity, convertCoefficient) => {
    const line: ArrivalLine = { id: 'l1', itemCode: 'M1', arrivalQuantity, unitMeasure, convertCoefficient }
    // The line itself is changed, so the check reads the quantity back from it. Rows without a
    // coefficient run with main units.
    applyCountedQuantity(line, convertCoefficient === undefined ? inMainUnits : inOrderUnits)
    expect(line.arrivalQuantity).toBe(quantity)
  },
)

// Thirty lines are still accepted. '10' of '9' must be refused, which a comparison as text would
// miss.
test.each([
  [31, 5, '最多不能选择超过30条记录！'],
  [30, 5, undefined],
  [1, '', '存在本次送检数量小于等于0的情况！'],
  [1, '10', '存在本次送检数量大于到货数量的情况'],
])('%d lines, of each %j of 9 to inspect: %s', (count, currentQuantity, fault) => {
  const lines = Array.from({ length: count }, () => ({ arrivalQuantity: '9', currentQuantity }))
  expect(firstFailure(inspectionRules, lines)).toBe(fault)
})

const unreadable = '扫码失败，请重新扫描！'
// A leading byte order mark, which `JSON.parse` rejects, must not spoil a label, and the type may
// be a number or a string. Unknown types, a missing type and text that is not JSON give the
// message instead of an exception.
test.each([
  [
    '\uFEFF{"type":"1","no":"PO1","billType":"URGENT","billTypeName":"紧急采购"}',
    { kind: 'order', no: 'PO1', purchaseTypeValue: 'URGENT', purchaseTypeLabel: '紧急采购' },
  ],
  ['{"type":2,"no":"DH1"}', { kind: 'inspection', no: 'DH1' }],
  ['{"type":0,"no":"DH1"}', unreadable],
  ['{"no":"DH1"}', unreadable],
  ['DH1', unreadable],
  ['', unreadable],
])('the label %s', (text, label) => expect(readArrivalLabel(text)).toEqual(label))

// A delivery waits for its count only if `arrivalConfirm` is "Y"; a missing value works like "N".
test.each<[arrival: Partial<PurchaseArrival>, may: boolean]>([
  [{ status: 'confirmed', arrivalConfirm: 'Y' }, true],
  [{ status: 'delivery', arrivalConfirm: 'N' }, true],
  [{ status: 'delivery', arrivalConfirm: 'Y' }, false],
  [{ status: 'delivery' }, true],
  [{ status: 'confirmed', wholeCensorship: '1' }, false],
  [{ status: 'newing', arrivalConfirm: 'N' }, false],
])('whether %j can be inspected: %s', (arrival, may) => expect(canInspect(arrival as PurchaseArrival)).toBe(may))

// Both ends count, so 29 days are subtracted: March 1 leads back to January 31 in 2023, but to
// February 1 in the leap year 2024.
test.each([
  ['2024-03-31 23:30:00', '2024-03-02', '2024-03-31'],
  ['2023-03-01', '2023-01-31', '2023-03-01'],
  [+new Date(2024, 2, 1), '2024-02-01', '2024-03-01'],
])('the thirty days that end on %s', (today, ...days) => expect(lastThirtyDays(today)).toEqual(days))

const batch = (batchNo: string, quantity: ArrivalBatch['quantity']) => ({ batchNo, quantity, batchNoPropertyItemList: [] })
// Quantities are equal by value, so 5 matches "5.00". Batches are matched by number, whatever
// their order, and the same total from other batches counts as a change.
test.each([
  ['as it was typed', { convertShipQuantity: 5 }, true],
  ['another quantity', { convertShipQuantity: 6 }, false],
  ['another count', { arrivalQuantity: '3' }, false],
  ['the same from other batches', { batchNoInfoList: [batch('A', 5)] }, false],
  ['its batches turned round', { batchNoInfoList: [batch('B', 2), batch('A', 3)] }, true],
])('whether a line equals the stored one with "5.00": %s', (_, changedFields, isStored) => {
  const batchNoInfoList = [batch('A', '3.00'), batch('B', '2.00')]
  const storedLine = { id: 'l1', itemCode: 'M1', convertShipQuantity: '5.00', batchNoInfoList }
  expect(areStored([{ ...storedLine, ...changedFields }], [storedLine], inOrderUnits)).toBe(isStored)
})
