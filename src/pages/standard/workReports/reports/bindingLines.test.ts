/*
 * Checks the rules for binding lines, their maximum number and their locking, without a page.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import type { OrderProcess } from '../records'
import { bindingRules, linesOf, maxLines, newLine } from './bindingLines'

test('each station can be bound once for a step', () => {
  const at = (processId: number | string, stationId: number | string = '') => ({ ...newLine(), processId, stationId })
  // The first failing rule supplies the text, and a case without a text expects undefined. Ids
  // match as numbers or text, so (1, 5) and ('1', '5') are duplicates.
  const cases: [lines: ReturnType<typeof at>[], fault?: string][] = [
    [[], '请选择工序绑定'],
    [[at(1, 5), at(2)], '请选择工位绑定'],
    [[at(1, 5), at('1', '5')], '不可同工序同工位'],
    [[at(1, 5), at(2, 5), at(1, 6)]],
  ]
  for (const [lines, fault] of cases) expect(firstFailure(bindingRules, lines)).toBe(fault)
})

test('there is a line for each station, and one for a step that has none yet', () => {
  const step = (id: number, stations?: number): OrderProcess => ({
    id,
    code: `P${id}`,
    name: '',
    workOrderProcessStations:
      stations === undefined ? null : Array.from({ length: stations }, (_, at) => ({ id: at, stationName: '', stationCode: '' })),
  })
  // Adds up 2 + 1 + 3 + 0: an empty station list still counts as one line, a missing list as none.
  expect(maxLines([step(1, 2), step(2, 0), step(3, 3), step(4)])).toBe(6)
})

test('a binding is locked once there is a report on it', () => {
  const row = { processId: 1, processName: '焊接' }
  // A row without `operateTimes` stays unlocked, since Number(undefined) is NaN, which is not
  // greater than 0.
  expect(linesOf([row, { ...row, operateTimes: 1 }]).map(({ isLocked }) => isLocked)).toEqual([false, true])
  expect(linesOf([])).toMatchObject([{ processId: '', stationId: '' }])
})
