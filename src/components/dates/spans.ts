import dayjs, { type Dayjs } from 'dayjs'
import { getDateObject } from '@/utils/dates'

/** Selection of a calendar, with its first and last day. */
export interface Span {
  result: string | number
  startDate: string
  endDate: string
}

/** Kind of selection: a day, a month, a year, or a range of days. */
export type SpanKind = 'date' | 'month' | 'year' | 'range'

const dayForm = 'YYYY-MM-DD'
const monthForm = 'YYYY-MM'

/** Parses a day: "2024-05-20". Today if the text is missing or invalid. */
export function readDay(text?: string): string {
  const day = dayjs(text || new Date())
  return (day.isValid() ? day : dayjs()).format(dayForm)
}

/** Parses a month: "2024-05". The current month if the text is missing or invalid. */
export const readMonth = (text?: string) => readDay(text).slice(0, 7)

export const stepDay = (day: string, days: number) => dayjs(day).add(days, 'day').format(dayForm)
export const stepMonth = (month: string, months: number) => dayjs(month).add(months, 'month').format(monthForm)

const dateParts = (day: Dayjs) => ({ year: day.year(), month: day.month() + 1, day: day.date(), week: getDateObject(day).week })

export function daySpan(day: string) {
  const date = dayjs(day)
  return { ...dateParts(date), days: date.daysInMonth(), isToday: day === readDay(), result: day, startDate: day, endDate: day }
}

export function rangeSpan(startDate: string, endDate: string) {
  const start = dateParts(dayjs(startDate))
  const end = dateParts(dayjs(endDate))
  return {
    result: '',
    startDate,
    startYear: start.year,
    startMonth: start.month,
    startDay: start.day,
    startWeek: start.week,
    endDate,
    endYear: end.year,
    endMonth: end.month,
    endDay: end.day,
    endWeek: end.week,
  }
}

export function monthSpan(month: string) {
  const first = dayjs(month)
  return {
    year: first.year(),
    month: first.month() + 1,
    result: month,
    startDate: first.format(dayForm),
    endDate: first.endOf('month').format(dayForm),
  }
}

export const yearSpan = (year: number) => ({ year, result: year, startDate: `${year}-01-01`, endDate: `${year}-12-31` })
