/*
 * Checks how the date helpers read different inputs and write them in local time. The clock is
 * frozen at the same moment that the inputs describe, so results for a missing input can be
 * compared exactly.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { formatDate, formatTime, getDateObject, parseTime } from './dates'

/**
 * Months count from 0, so 2 is March.
 */
const time = new Date(2024, 2, 5, 8, 9, 10, 7)

beforeEach(() => void vi.useFakeTimers({ now: time }))
afterEach(() => void vi.useRealTimers())

it.each([
  ['2024-03-05 08:09:10'],
  ['2024/3/5 8:09:10'],
  ['2024-03-05T08:09:10'],
  [time.toISOString()],
  [time.getTime()],
  [String(time.getTime())],
  [time],
  [{ valueOf: () => time.getTime() }],
])('reads %j in local time', input => {
  expect(formatTime(input)).toBe('2024-03-05 08:09:10')
  expect(parseTime(input)).toBe('2024-03-05 08:09:10')
})

// JavaScript reads "2024-03-05" as midnight UTC, which in New York is still the evening of March
// 4. A zone behind UTC is needed to reveal that.
it.each(['Asia/Shanghai', 'America/New_York'])('reads a day alone as that day in %s', zone => {
  vi.stubEnv('TZ', zone)
  expect(formatTime('2024-03-05')).toBe('2024-03-05 00:00:00')
  vi.unstubAllEnvs()
})

it('writes by separator and pattern', () => {
  expect(formatTime(time, '/')).toBe('2024/03/05/08/09/10')
  expect(formatTime(time, '')).toBe('2024-03-05 08:09:10')
  expect(formatDate(time, '.')).toBe('2024.03.05')
  expect(parseTime(time, '{y}-{m}')).toBe('2024-03')
  expect(Object.values(getDateObject(time))).toEqual(['2024', '03', '05', '08', '09', '10', '007', '星期二'])
})

it('takes a missing input as now, but shows a missing date of a list as empty', () => {
  expect([formatDate(), formatTime()]).toEqual(['2024-03-05', '2024-03-05 08:09:10'])
  expect([undefined, null, '', '无', NaN].map(input => parseTime(input))).toEqual(['', '', '', '', ''])
  // Only undefined means now; null and '' are unreadable dates.
  expect([formatDate(null), formatTime('')]).toEqual(['', ''])
})
