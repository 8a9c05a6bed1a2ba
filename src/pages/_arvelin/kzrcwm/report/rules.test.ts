/*
 * Checks the figures and rules of a report without mounting a form: limits of typed values,
 * conversion into a second unit and back, and the order in which missing entries are reported.
 * Most cases are table rows that go through one shared assertion.
 */
import { expect, test } from 'vitest'
import type { Quantity, ReportUnit } from '@/business/workOrders/records'
import { countedIn, type Counted } from '@/business/workOrders/report/units'
import { firstFailure } from '@/utils/rules'
import { keptGrams, keptWaste } from './limits'
import { relatedRules, type Related } from './related'
import { firstUnit, fromSecond, toSecond } from './secondUnit'

// Limits are tested on the typed value, and rounding comes after: 12.345 is in range and kept as
// 12.35. An emptied waste field stays empty, while a typed 0 becomes 0.0000.
test.each([
  [keptGrams, '999.99', '999.99', undefined],
  [keptGrams, '12.345', '12.35', undefined],
  [keptGrams, '1000', '', /克重范围/],
  [keptGrams, '-1', '', /克重范围/],
  [keptWaste, '0', '0.0000', undefined],
  [keptWaste, '12.5', '12.5000', undefined],
  [keptWaste, '', '', undefined],
  [keptWaste, '-0.1', '', /不可小于0/],
  [keptWaste, '1000000', '', /最大输入限制/],
])('%o keeps %s as "%s"', (keep, typed, kept, fault) => {
  expect(keep(typed)).toEqual({ kept, ...(fault && { fault: expect.stringMatching(fault) }) })
})

const piece: ReportUnit = { unitName: '件', unitCode: 'PCS', unitType: '1' }
const box: ReportUnit = { unitName: '箱', unitCode: 'BOX', unitType: '2', coefficient: 0.1 }

// The coefficient counts from the piece, not from the chosen unit: 2 boxes at 0.1 are 20 pieces,
// and 20 times 2.5 gives 50.
test.each<[Counted, Quantity, Quantity]>([
  [{ value: 20, unit: piece }, 0.1, 2],
  [{ value: 2, unit: box }, 0.1, 2],
  [{ value: '2', unit: box }, 2.5, 50],
  [{ value: '0.1' }, '3', 0.3],
  [{ value: '', unit: box }, 3, ''],
])('%o with %s of the second unit in a piece are %s', (counted, coefficient, second) => {
  expect(toSecond(counted, coefficient)).toBe(second)
  // And back, whatever unit is chosen for the report.
  expect(countedIn(fromSecond(second, coefficient), counted.unit)).toBe(second === '' ? '' : Number(counted.value))
})

test('a quotient without an end, a unit without a coefficient, and the unit that is chosen at first', () => {
  expect([fromSecond(10, '3').value, toSecond({ value: 5 }, '')]).toEqual([3.333333, 0])
  const units = [
    { unitName: '箱', unitCode: 'BOX' },
    { unitName: '千克', unitCode: 'KG', defaultUnit: 1 },
  ]
  // A unit marked as default wins over its place in the list; without a mark the first one is
  // taken.
  expect([firstUnit(units), firstUnit(units.slice(0, 1)), firstUnit([])]).toEqual([units[1], units[0], undefined])
})

/**
 * Empty objects are enough, since the rules ask only whether somebody is there.
 */
const [process, worker] = [{}, {}]
test.each<[string | undefined, Related]>([
  [undefined, { isTyped: true, price: '' }],
  ['请选择关联工序!', { isTyped: true, worker }],
  ['请选择关联工序!', { isTyped: true, price: 0 }],
  ['请选择关联工人!', { isTyped: true, process, price: 1 }],
  ['请填写关联计件单价!', { isTyped: true, process, worker, price: '' }],
  ['请配置关联计件单价!', { isTyped: false, process, worker, price: null }],
  [undefined, { isTyped: false, process, worker, price: 0 }],
])('%s', (fault, related) => {
  // Several rules can fail at once, as with a price of 0 alone, which lacks both step and worker.
  // The first in the list is reported, so their order matters.
  expect(firstFailure(relatedRules, related)).toBe(fault)
})
