/*
 * Checks the figures and rules of the report form without a page: limits of typed values,
 * conversion to the second unit and back, and the fields for a related worker. The tables hold
 * input and expected result side by side, so a new edge case is one more row.
 */
import { expect, test } from 'vitest'
import type { Quantity, ReportUnit } from '@/business/workOrders/records'
import { countedIn, type CountedQuantity } from '@/business/workOrders/report/units'
import { firstFailure } from '@/utils/rules'
import { checkGrams, checkWaste } from './limits'
import { relatedRules, type Related } from './related'
import { firstUnit, fromSecond, toSecond } from './secondUnit'

// Empty waste stays empty, while a typed 0 becomes '0.0000', so the two remain distinguishable.
test.each([
  [checkGrams, '999.99', '999.99', undefined],
  [checkGrams, '12.345', '12.35', undefined],
  [checkGrams, '1000', '', /克重范围/],
  [checkGrams, '-1', '', /克重范围/],
  [checkWaste, '0', '0.0000', undefined],
  [checkWaste, '12.5', '12.5000', undefined],
  [checkWaste, '', '', undefined],
  [checkWaste, '-0.1', '', /不可小于0/],
  [checkWaste, '1000000', '', /最大输入限制/],
])('%o keeps %s as "%s"', (check, value, expected, fault) => {
  expect(check(value)).toEqual({ text: expected, ...(fault && { fault: expect.stringMatching(fault) }) })
})

const piece: ReportUnit = { unitName: '件', unitCode: 'PCS', unitType: '1' }
/**
 * A coefficient of 0.1 boxes in a piece means ten pieces in a box: 2 boxes are 20 pieces, and at
 * 2.5 they give 50 of the second unit.
 */
const box: ReportUnit = { unitName: '箱', unitCode: 'BOX', unitType: '2', coefficient: 0.1 }

test.each<[CountedQuantity, Quantity, Quantity]>([
  [{ value: 20, unit: piece }, 0.1, 2],
  [{ value: 2, unit: box }, 0.1, 2],
  [{ value: '2', unit: box }, 2.5, 50],
  [{ value: '0.1' }, '3', 0.3],
  [{ value: '', unit: box }, 3, ''],
])('%o with %s of the second unit in a piece are %s', (reportedQuantity, coefficient, second) => {
  // `toBe` compares exactly, so 0.1 times 3 has to be 0.3 and not 0.30000000000000004.
  expect(toSecond(reportedQuantity, coefficient)).toBe(second)
  // Converting back gives the original quantity, whatever unit the report has.
  expect(countedIn(fromSecond(second, coefficient), reportedQuantity.unit)).toBe(
    second === '' ? '' : Number(reportedQuantity.value),
  )
})

test('a periodic quotient is rounded, a missing coefficient gives 0, and the default unit is preferred', () => {
  expect([fromSecond(10, '3').value, toSecond({ value: 5 }, '')]).toEqual([3.333333, 0])
  const units = [
    { unitName: '箱', unitCode: 'BOX' },
    { unitName: '千克', unitCode: 'KG', defaultUnit: 1 },
  ]
  // The mark 1 wins over the position; without a mark the first unit is taken, and an empty list
  // gives undefined.
  expect([firstUnit(units), firstUnit(units.slice(0, 1)), firstUnit([])]).toEqual([units[1], units[0], undefined])
})

/**
 * The rules only test whether these are present, so empty objects are enough.
 */
const [process, worker] = [{}, {}]
// A price of 0 counts as filled in, an empty one does not. If several fields are missing, the
// first rule in the list decides the message.
test.each<[string | undefined, Related]>([
  [undefined, { isTyped: true, price: '' }],
  ['请选择关联工序!', { isTyped: true, worker }],
  ['请选择关联工序!', { isTyped: true, price: 0 }],
  ['请选择关联工人!', { isTyped: true, process, price: 1 }],
  ['请填写关联计件单价!', { isTyped: true, process, worker, price: '' }],
  ['请配置关联计件单价!', { isTyped: false, process, worker, price: null }],
  [undefined, { isTyped: false, process, worker, price: 0 }],
])('%s', (fault, related) => {
  expect(firstFailure(relatedRules, related)).toBe(fault)
})
