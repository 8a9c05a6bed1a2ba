import { readMonth, monthSpan, type Span, type SpanKind } from '@/components/dates/spans'

/** The day, month, year or range that a board shows. */
export interface Period {
  kind: SpanKind
  startDate: string
  endDate: string
}

export const periodOf = ({ startDate, endDate }: Span, kind: SpanKind): Period => ({ kind, startDate, endDate })
export const thisMonth = () => periodOf(monthSpan(readMonth()), 'month')

/** Year, month and day as numbers. */
const partsOf = (day: string) => day.split('-').map(Number)

/** Period as the user reads it: "2026-3", or the first and the last day of a range. */
export function periodText({ kind, startDate, endDate }: Period) {
  if (kind === 'range') return `${startDate} 至 ${endDate}`
  return partsOf(startDate).slice(0, { year: 1, month: 2, date: 3 }[kind]).join('-')
}

export interface PeriodQuery {
  dateType: '1' | '2' | '3' | '4'
  fetchYear?: string
  /** A number if the period is a day, a text if it is a month. */
  fetchMonth?: number | string
  /** With two digits. */
  fetchDay?: string
  /** Month and day of the current year: "02-20". */
  startTime?: string
  endTime?: string
}

/** Query of the report services for a period. Each kind of period has its own fields. */
export function periodQuery({ kind, startDate, endDate }: Period): PeriodQuery {
  const [year, fetchMonth] = partsOf(startDate)
  const fetchYear = String(year)
  const noRange = { startTime: '', endTime: '' }
  if (kind === 'date') return { dateType: '1', fetchYear, fetchMonth, fetchDay: startDate.slice(8), ...noRange }
  if (kind === 'month') return { dateType: '2', fetchYear, fetchMonth: String(fetchMonth), fetchDay: '', ...noRange }
  if (kind === 'year') return { dateType: '3', fetchYear }
  return { dateType: '4', startTime: startDate.slice(5), endTime: endDate.slice(5) }
}
