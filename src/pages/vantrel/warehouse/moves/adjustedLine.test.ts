/*
 * Checks how the four quantities of an adjusted line influence each other. The table enters one
 * quantity and compares all four afterwards, together with the fault text. The last test goes
 * through a change of the old place, where the proposal is first reset and then filled from the
 * stock found there.
 */
import { expect, test } from 'vitest'
import type { MoveQuantity } from '@/business/warehouse/moves/move'
import { proposeStock, resetProposal, applyQuantity, type AdjustedLine } from './adjustedLine'

/**
 * One main unit is 1000 auxiliary units, so 5 becomes 5000 and 4000 becomes 4.
 */
const units = { auxiliaryUnitCode: 'XIANG', unitMeasure: 0, auxiliaryUnitMeasure: 0, coefficient: 1000 }
/**
 * The 9 and 8 do not fit the coefficient, so an 8 in a result shows that the auxiliary quantity
 * was not recalculated.
 */
const line = (fields: Partial<AdjustedLine> = {}): AdjustedLine => ({
  row_id: 'r',
  materialNo: 'M1',
  ...units,
  availableQuantity: 9,
  outMoveQuantity: 9,
  outAuxiliaryMoveQuantity: 8,
  moveQuantity: 9,
  auxiliaryMoveQuantity: 8,
  ...fields,
})
/**
 * The order is old main, old auxiliary, new main, new auxiliary; the expected arrays depend on it.
 */
const quantitiesOf = (adjusted: AdjustedLine) => [
  adjusted.outMoveQuantity,
  adjusted.outAuxiliaryMoveQuantity,
  adjusted.moveQuantity,
  adjusted.auxiliaryMoveQuantity,
]

test.each<[name: string, field: MoveQuantity, given: Partial<AdjustedLine>, now: unknown[], fault?: string]>([
  ['the new one follows', 'outMoveQuantity', { outMoveQuantity: '5' }, [5, 5000, 5, 5000]],
  ['but not where it was typed', 'outMoveQuantity', { outMoveQuantity: '5', isAdjusted: true }, [5, 5000, 9, 8]],
  ['nothing lay there', 'outMoveQuantity', { outMoveQuantity: '0' }, [0, 0, 0, 0]],
  ['emptied', 'outMoveQuantity', { outMoveQuantity: '' }, ['', '', '', '']],
  ['units without a relation', 'outMoveQuantity', { outMoveQuantity: '5', coefficient: null }, [5, 8, 5, 8]],
  ['less than nothing', 'outMoveQuantity', { outMoveQuantity: -5 }, ['', '', 9, 8], '调前数量需大于等于0！'],
  ['a new one', 'moveQuantity', { moveQuantity: '3' }, [9, 8, 3, 3000]],
  ['a negative new one', 'moveQuantity', { moveQuantity: -3 }, [9, 8, '', ''], '调整数量需大于等于0！'],
  ['in packages', 'auxiliaryMoveQuantity', { auxiliaryMoveQuantity: '4000', fixedUnit: '1' }, [9, 8, 4, '4000']],
  ['in packages of no fixed size', 'auxiliaryMoveQuantity', { auxiliaryMoveQuantity: '4000' }, [9, 8, 9, '4000']],
  ['no packages', 'auxiliaryMoveQuantity', { auxiliaryMoveQuantity: '0', fixedUnit: '1' }, [9, 8, 9, '0']],
  ['packages not known', 'auxiliaryMoveQuantity', { auxiliaryMoveQuantity: '', fixedUnit: '1' }, [9, 8, 9, '']],
])('quantities after one was entered: %s', (_, field, input, expected, fault) => {
  // The line is changed in place, so the quantities are read from the same object after the call.
  // Rows without a fault text expect undefined.
  const editedLine = line(input)
  expect(applyQuantity(editedLine, field)).toBe(fault)
  expect(quantitiesOf(editedLine)).toEqual(expected)
})

test('a change of the old place proposes the stock there, unless a quantity was entered', () => {
  const stockAtPlace = { stockQuantity: 4, auxiliaryStockQuantity: 4000 }
  // The old quantity equals the available 9, so it counts as proposed and is cleared.
  const unedited = line()
  resetProposal(unedited)
  // The stock of the new place may fail to load.
  expect(quantitiesOf(unedited)).toEqual(['', '', '', ''])
  proposeStock(unedited, stockAtPlace)
  expect(quantitiesOf(unedited)).toEqual([4, 4000, 4, 4000])
  // The old quantities are still replaced here, while the entered '7' and its 8 stay.
  const adjusted = line({ moveQuantity: '7', isAdjusted: true })
  resetProposal(adjusted)
  proposeStock(adjusted, stockAtPlace)
  expect(quantitiesOf(adjusted)).toEqual([4, 4000, '7', 8])
  // The old quantity '6' differs from the available 9, so it counts as entered and survives both
  // calls. Missing stock still sets the available quantity to 0.
  const withOldQuantity = line({ outMoveQuantity: '6' })
  resetProposal(withOldQuantity)
  proposeStock(withOldQuantity, {})
  expect(quantitiesOf(withOldQuantity)).toEqual(['6', 8, 9, 8])
  expect(withOldQuantity.availableQuantity).toBe(0)
})
