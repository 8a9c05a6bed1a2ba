/*
 * Checks how the figures of a bad-piece report change with its repairs, using small worked
 * numbers.
 */
import { expect, test } from 'vitest'
import type { Repair } from '../records'
import { figuresOf, mergeRepairState } from './repairState'

test('the remaining number follows from the report, or from later repairs once the service leaves the report out', () => {
  const report = { operateConfirmId: 5, workOrderProcessId: 'p', orderCode: 'A1', unqualifiedNumber: '10.000000' }
  const firstRepairs: Repair[] = [{ operateType: '2', operateCount: '4.000000' }]
  const allRepairs: Repair[] = [...firstRepairs, { operateType: 1, operateCount: 3 }]

  // The kind '2' counts although it is text: 10 bad pieces less 4 repaired elsewhere leave 6.
  const firstState = mergeRepairState(report, [], firstRepairs)
  expect(figuresOf(firstState)).toEqual({ bad: 10, repaired: 4, repairedOnLine: 0, repairedElsewhere: 4, remaining: 6 })
  // The 3 pieces repaired on the line reduce the bad ones from 10 to 7, and the 4 others leave 3.
  const expectedFigures = { bad: 7, repaired: 7, repairedOnLine: 3, repairedElsewhere: 4, remaining: 3 }
  expect(figuresOf(mergeRepairState(report, [], allRepairs, firstState))).toEqual(expectedFigures)
  // A listed report supplies the 7 directly, and is found although its id is '5' instead of 5.
  expect(figuresOf(mergeRepairState(report, [{ ...report, operateConfirmId: '5', unqualifiedNumber: 7 }], allRepairs))).toEqual(
    expectedFigures,
  )
})
