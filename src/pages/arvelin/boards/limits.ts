import { readDay, stepDay, type Span, type SpanKind } from '@/components/dates/spans'

const thisYear = () => `${readDay().slice(0, 4)}-01-01`

/** First days that can be selected on the boards. Years begin with 2020, months with the current year. */
export const firstDays = () => ({ year: '2020-01-01', month: thisYear() })
/** Ranges are sent without a year, so they are limited to the current one. */
export const firstDaysOfBoard = () => ({ ...firstDays(), range: thisYear() })

/** Returns a check that refuses ranges whose last day is more than `days` days after the first, and calls `notify` for them. */
export const rangeWithin = (days: number, notify: () => void) => (span: Span, kind: SpanKind) => {
  const isTooLong = kind === 'range' && span.endDate > stepDay(span.startDate, days)
  if (isTooLong) notify()
  return isTooLong
}
