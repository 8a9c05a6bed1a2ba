/*
 * Checks how main and auxiliary quantities follow from each other, and when an entered auxiliary
 * quantity survives a later change of the main one. The tables vary `boxes`, mostly in its
 * coefficient and in whether the relation is fixed. The weighing test chains `noteWeight`,
 * `fromMain` and `keepWeight` as successive counts do.
 */
import { expect, test } from 'vitest'
import { trackChanges } from '@/kit/trackChanges'
import { deepClone } from '@/utils/tool'
import { bothQuantities, fromAuxiliary, fromMain, keepWeight, noteWeight } from './quantities'
import type { EnteredQuantityPair, Quantity, Units } from './service'

const boxes: Units = { unitMeasure: 2, auxiliaryUnitCode: 'XIANG', auxiliaryUnitMeasure: 1, coefficient: 0.6, fixedUnit: '1' }

test.each<[name: string, units: Units, typed: Quantity, main: Quantity, auxiliary: Quantity]>([
  ['it follows', boxes, '4', 4, 2.4],
  ['to the places of the units', boxes, '1.239', 1.24, 0.7],
  ['without a relation both are alike', { ...boxes, coefficient: 0 }, 3, 3, 3],
  ['one unit only', { unitMeasure: 0 }, '5', 5, ''],
  ['nothing is rounded to places that nobody knows', {}, '2.75', 2.75, ''],
  ['emptied', boxes, '', '', ''],
  ['none', boxes, 0, 0, 0],
])('main quantity: %s', (_, units, typed, quantity, auxiliaryQuantity) => {
  expect(fromMain(units, typed)).toEqual({ quantity, auxiliaryQuantity })
})

test.each<[name: string, units: Units, typed: Quantity, main: Quantity]>([
  ['the main one follows', { ...boxes, coefficient: 4 }, 10, 2.5],
  ['also where the relation is fixed by a number', { ...boxes, coefficient: 4, fixedUnit: 1 }, 10, 2.5],
  ['no fixed relation', { ...boxes, fixedUnit: '0' }, 10, 7],
  ['emptied', boxes, '', ''],
  ['0 says nothing of the main one', boxes, 0, 7],
])('auxiliary quantity: %s', (_, units, typed, quantity) => {
  // 7 is the main quantity before the input, so a result of 7 means that it was left alone; 10 / 4
  // gives 2.5.
  expect(fromAuxiliary(units, { quantity: 7 }, typed)).toEqual({ quantity, auxiliaryQuantity: typed })
})

const weighing = { ...boxes, fixedUnit: '0' }
// An `auxiliaryQuantity` of 6 means the weight was not kept, since 10 × 0.6 = 6. `since` is the
// count between weighing and the final 10; '' and 0 do not trigger its default of 5.
test.each<[name: string, units: Units, typed: Quantity, after: Quantity, since?: Quantity]>([
  ['it stays', weighing, '2.6', '2.6'],
  ['a fixed relation', boxes, '2.6', 6],
  ['emptied', weighing, '', 6],
  ['nothing on the scales', weighing, '0', 6],
  ['the count was emptied since', weighing, '2.6', '2.6', ''],
  ['there seemed to be none', weighing, '2.6', '2.6', 0],
])('auxiliary quantity of weighed goods after another count: %s', (_, units, typed, auxiliaryQuantity, since = 5) => {
  const weighedEntry: EnteredQuantityPair = { quantity: 1, auxiliaryQuantity: typed }
  const touch = trackChanges(() => weighedEntry)
  noteWeight(units, weighedEntry)
  // Remembering the weight does not count as input.
  expect(touch.isTouched()).toBe(false)
  // A panel works on a copy.
  const count = (from: EnteredQuantityPair, quantity: Quantity) => ({
    ...deepClone(from),
    ...keepWeight(from, fromMain(units, quantity)),
  })
  // The second count starts from the result of the first, so `weighed` has to be carried along
  // even while an empty or zero count hides the weight.
  const firstCount = count(weighedEntry, since)
  if (!since) expect(firstCount).toMatchObject({ quantity: since, auxiliaryQuantity: since })
  expect(count(firstCount, 10)).toMatchObject({ quantity: 10, auxiliaryQuantity })
})

test('the auxiliary quantity is only shown if there is an auxiliary unit', () => {
  expect(bothQuantities(boxes, 5, null)).toBe('5/--')
  // A main quantity of 0 is shown as a number, not as "--".
  expect(bothQuantities({}, 0, 3)).toBe('0')
})
