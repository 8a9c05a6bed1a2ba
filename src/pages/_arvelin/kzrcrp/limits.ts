import { readDay, stepDay, type Span, type SpanKind } from '@/components/dates/spans'

const thisYear = () => `${readDay().slice(0, 4)}-01-01`

/** The boards go back to 2020, with months of the current year alone. */
export const firstDays = () => ({ year: '2020-01-01', month: thisYear() })
/** A range is sent without its years, and so lies in the current one. */
export const firstDaysOfBoard = () => ({ ...firstDays(), range: thisYear() })

/** Refuses a range whose last day lies more than so many days after the first. */
export const rangeWithin = (days: number, tell: () => void) => (span: Span, kind: SpanKind) => {
  const isTooLong = kind === 'range' && span.endDate > stepDay(span.startDate, days)
  if (isTooLong) tell()
  return isTooLong
}
