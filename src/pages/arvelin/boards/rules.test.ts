/*
 * Checks the rules behind the boards of arvelin by plain function calls, without opening a screen.
 * Periods for the wages are first built by periodOf, as wageDates and wagePeriodText take its
 * result.
 */
import { expect, test, vi } from 'vitest'
import { periodOf } from '@/business/boards/period'
import type { SpanKind } from '@/components/dates/spans'
import { rangeWithin } from './limits'
import { cardsOf } from './synthetical/modules'
import { accountsOf, namesOf, wageAmount, wageDates, wagePeriodText } from './wages/wages'

/**
 * A row holds the kind, the first and last day, the two dates expected in the query and the text.
 * A month is queried as 2026-03 on both sides, while a year keeps its full days.
 */
const periods: [SpanKind, string, string, string, string, string][] = [
  ['date', '2026-03-05', '2026-03-05', '2026-03-05', '2026-03-05', '2026-3-5'],
  ['month', '2026-03-01', '2026-03-31', '2026-03', '2026-03', '2026-03'],
  ['year', '2023-01-01', '2023-12-31', '2023-01-01', '2023-12-31', '2023'],
  ['range', '2025-12-20', '2026-01-10', '2025-12-20', '2026-01-10', '2025-12-20 至 2026-01-10'],
]
test.each(periods)('wages of a %s are asked for by its days', (kind, startDate, endDate, dateStart, dateEnd, text) => {
  const period = periodOf({ result: '', startDate, endDate }, kind)
  expect(wageDates(period)).toEqual({ dateStart, dateEnd })
  expect(wagePeriodText(period)).toBe(text)
})

// The amount turns to 万 only above 10000: 10000.01 reads 1.00万, but 10000 itself keeps its digits.
// Zero, empty and null read 0 without decimals.
test.each([
  [25_000, '2.50万'],
  ['10000.01', '1.00万'],
  [10_000, '10000.00'],
  ['9999.5', '9999.50'],
  [0, '0'],
  ['', '0'],
  [null, '0'],
])('the amount %s reads %s', (value, text) => expect(wageAmount(value)).toBe(text))

test('people with the same name are shown once, and all of them are queried', () => {
  const people = ['韩雪/hanxue', '邓伟/dengwei', '韩雪/hanxue2']
  expect(namesOf(people)).toEqual(['韩雪', '邓伟'])
  // The two people called 韩雪 have different accounts, so two names stand for three accounts.
  expect(accountsOf(people)).toEqual(['hanxue', 'dengwei', 'hanxue2'])
})

test('only a range can be too long, and is refused from the first day beyond the limit', () => {
  const notify = vi.fn()
  const refuses = rangeWithin(31, notify)
  const spanOf = (startDate: string, endDate: string) => ({ result: '', startDate, endDate })
  // 1 April is exactly 31 days after 1 March and still passes; 2 April does not.
  expect(refuses(spanOf('2026-03-01', '2026-04-01'), 'range')).toBe(false)
  expect(refuses(spanOf('2026-01-01', '2026-12-31'), 'year')).toBe(false)
  expect(notify).not.toHaveBeenCalled()
  expect(refuses(spanOf('2026-03-01', '2026-04-02'), 'range')).toBe(true)
  expect(notify).toHaveBeenCalledTimes(1)
})

test('the configuration selects the cards, and all are shown if it names none that are known', () => {
  // The result keeps the board's own order of cards, not that of the configuration, and drops the
  // unknown name.
  expect(cardsOf(['outsourceWork', 'inventory', 'new'])).toEqual(['stock', 'outsourced'])
  for (const unknownModules of [['new'], [], null, undefined]) expect(cardsOf(unknownModules)).toHaveLength(6)
})
