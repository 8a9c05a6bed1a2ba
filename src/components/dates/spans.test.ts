/*
 * Checks the date calculations behind the calendars, from text to text and without a screen. The
 * clock is faked, because missing or invalid text is read as the current day, and `isToday`
 * compares with it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { daySpan, monthSpan, rangeSpan, readDay, readMonth, stepDay, stepMonth, yearSpan } from './spans'

// One minute before midnight, a day read in UTC instead of local time would already be 21 May in
// zones west of Greenwich.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 23, 59) }))
afterEach(() => void vi.useRealTimers())

// 2100 is divisible by 4 and still has no 29 February, because a century year is a leap year only
// if 400 divides it.
test.each([
  ['2024-03-01', -1, '2024-02-29'],
  ['2023-03-01', -1, '2023-02-28'],
  ['2100-03-01', -1, '2100-02-28'],
  ['2024-01-01', -1, '2023-12-31'],
  ['2024-02-28', 1, '2024-02-29'],
  ['2023-02-28', 1, '2023-03-01'],
  ['2023-12-31', 1, '2024-01-01'],
])('%s and %i day: %s', (day, days, expected) => expect(stepDay(day, days)).toBe(expected))

test.each([
  ['2024-01', -1, '2023-12'],
  ['2023-12', 1, '2024-01'],
])('%s and %i month: %s', (month, months, expected) => expect(stepMonth(month, months)).toBe(expected))

test.each([
  ['2024-05', '2024-05-31'],
  ['2024-02', '2024-02-29'],
  ['2023-02', '2023-02-28'],
  ['2100-02', '2100-02-28'],
])('%s ends on %s', (month, endDate) =>
  expect(monthSpan(month)).toMatchObject({ result: month, startDate: `${month}-01`, endDate }),
)

// The text "undefined" is not empty, so it is parsed, found invalid and replaced by today. A
// slashed date loses its time and gains leading zeros.
test.each([
  ['2023-11-05', '2023-11-05', '2023-11'],
  ['2023/1/5 08:00:00', '2023-01-05', '2023-01'],
  ['', '2024-05-20', '2024-05'],
  [undefined, '2024-05-20', '2024-05'],
  ['undefined', '2024-05-20', '2024-05'],
])('%j is read as %s', (text, day, month) => expect([readDay(text), readMonth(text)]).toEqual([day, month]))

test('a span contains the parts of its dates', () => {
  const day = { year: 2024, month: 5, day: 20, days: 31, week: '星期一', isToday: true }
  expect(daySpan('2024-05-20')).toEqual({ ...day, result: '2024-05-20', startDate: '2024-05-20', endDate: '2024-05-20' })
  // The range crosses a year, so start and end parts that were mixed up would show: 2023 and 31
  // against month 1.
  expect(rangeSpan('2023-12-31', '2024-01-02')).toMatchObject({
    result: '',
    startYear: 2023,
    startDay: 31,
    endMonth: 1,
    endWeek: '星期二',
  })
  expect(yearSpan(2020)).toEqual({ year: 2020, result: 2020, startDate: '2020-01-01', endDate: '2020-12-31' })
})
