/*
 * Runs one period of each kind through `periodText` and `periodQuery`, so that the wording and the
 * query fields of a kind are checked side by side.
 */
import { expect, test } from 'vitest'
import { periodQuery, periodText, type Period } from './period'

const cases: [Period['kind'], string, string, string, object][] = [
  [
    'date',
    '2026-03-05',
    '2026-03-05',
    '2026-3-5',
    { dateType: '1', fetchYear: '2026', fetchMonth: 3, fetchDay: '05', startTime: '', endTime: '' },
  ],
  [
    'month',
    '2026-10-01',
    '2026-10-31',
    '2026-10',
    { dateType: '2', fetchYear: '2026', fetchMonth: '10', fetchDay: '', startTime: '', endTime: '' },
  ],
  ['year', '2024-01-01', '2024-12-31', '2024', { dateType: '3', fetchYear: '2024' }],
  ['range', '2026-02-20', '2026-03-10', '2026-02-20 至 2026-03-10', { dateType: '4', startTime: '02-20', endTime: '03-10' }],
]

test.each(cases)('a %s has its own text and its own query fields', (kind, startDate, endDate, text, query) => {
  const period = { kind, startDate, endDate }
  expect(periodText(period)).toBe(text)
  // Strict, so that a field set to undefined fails too: a year must leave out `fetchMonth`
  // altogether, while a month sends it as '10' and a day as 3.
  expect(periodQuery(period)).toStrictEqual(query)
})
