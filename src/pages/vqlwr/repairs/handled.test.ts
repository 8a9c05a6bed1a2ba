/*
 * Follows one report of 10 bad pieces through a further repair, with the service still listing it
 * or not.
 */
import { expect, test } from 'vitest'
import type { Repair } from '../records'
import { figuresOf, handledNow } from './handled'

test('what is left follows from the report as the service has it, or from what was repaired since it was left out', () => {
  const report = { operateConfirmId: 5, workOrderProcessId: 'p', orderCode: 'A1', unqualifiedNumber: '10.000000' }
  const repaired: Repair[] = [{ operateType: '2', operateCount: '4.000000' }]
  const more: Repair[] = [...repaired, { operateType: 1, operateCount: 3 }]

  const first = handledNow(report, [], repaired)
  expect(figuresOf(first)).toEqual({ bad: 10, all: 4, onLine: 0, elsewhere: 4, left: 6 })
  const after = { bad: 7, all: 7, onLine: 3, elsewhere: 4, left: 3 }
  // Not listed: 3 repaired on the line since `first` make 10 - 3 = 7 bad, and 4 mended elsewhere
  // leave 3.
  expect(figuresOf(handledNow(report, [], more, first))).toEqual(after)
  // Listed: its 7 is taken as it stands, without `before`; '5' must match 5.
  expect(figuresOf(handledNow(report, [{ ...report, operateConfirmId: '5', unqualifiedNumber: 7 }], more))).toEqual(after)
})
