import { monthSpan, stepMonth } from '@/components/dates/spans'

/** Day or month as the service expects it, without leading zeros. */
export interface DateParts {
  reportTimeYear: string
  reportTimeMonth: string
  reportTimeDay?: string
}

/** Splits a day such as "2024-05-07", or a month such as "2024-05". */
export function datePartsOf(date: string): DateParts {
  const [reportTimeYear, reportTimeMonth, reportTimeDay] = date.split('-').map(part => part.replace(/^0/, ''))
  return { reportTimeYear, reportTimeMonth, reportTimeDay }
}

export interface YearMonths {
  year: number
  month: number[]
}

/** The six months that end with the given one, by year. */
export function trendMonths(last: string): YearMonths[] {
  const years: YearMonths[] = []
  for (let before = 5; before >= 0; before--) {
    const { year, month } = monthSpan(stepMonth(last, -before))
    const yearEntry = years.find(entry => entry.year === year)
    if (yearEntry) yearEntry.month.push(month)
    else years.push({ year, month: [month] })
  }
  return years
}
