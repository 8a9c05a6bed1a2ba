/*
 * Checks the date arithmetic of the time units against a fixed today, 31 May 2024: the bounds and
 * words of a unit, the neighbours offered around it, and the conversion between kinds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { asKind, unitOf, unitsAround, unitWords, type UnitKind } from './units'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 31, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const cases: [UnitKind, string, string, string, string][] = [
  ['day', '2024-05-07', '2024-05-07', '2024年5月7日', '2024年3月31日'],
  ['month', '2024-02-01', '2024-02-29', '2024年2月', '2022年5月'],
  ['quarter', '2023-10-01', '2023-12-31', '2023年4季度', '2021年2季度'],
  ['year', '2023-01-01', '2023-12-31', '2023年', '2014年'],
]

test.each(cases)(
  'a %s has its first and last day, its text, and neighbours up to the current one',
  (kind, startDate, endDate, text, earliest) => {
    const words = (unit = unitOf(kind)) => unitWords(unit).join('')
    // Starts from the last day, so that the first has to be computed: 2023-12-31 leads back to
    // 2023-10-01 for a quarter.
    expect(unitOf(kind, endDate)).toEqual({ kind, startDate, endDate })
    expect(words(unitOf(kind, endDate))).toBe(text)
    const now = unitsAround(unitOf(kind))
    // Later units are filtered out, so the current one comes last. For days, 61 steps back from 31
    // May give 31 March.
    expect([words(now[0]), now[now.length - 1]]).toEqual([earliest, unitOf(kind)])
    // Around an older unit, later ones are offered too.
    expect(unitsAround(unitOf(kind, endDate)).map(words)).toContain(words(unitOf(kind)))
  },
)

test('changing the kind of unit keeps the time, but never selects the future', () => {
  // 2023 ended before today, so its last day picks December. The current year ends in the future,
  // so today picks May instead.
  expect(asKind('month', unitOf('year', '2023-01-01')).startDate).toBe('2023-12-01')
  expect(asKind('month', unitOf('year')).startDate).toBe('2024-05-01')
  expect(asKind('day', unitOf('month')).startDate).toBe('2024-05-31')
  expect(asKind('quarter', unitOf('month', '2024-02-10')).startDate).toBe('2024-01-01')
})
