import { monthSpan, stepMonth } from '@/components/dates/spans'

/** How the service is told a day or a month: without leading zeros. */
export interface DateParts {
  reportTimeYear: string
  reportTimeMonth: string
  reportTimeDay?: string
}

/** Of "2024-05-07" or "2024-05". */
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
    const known = years.find(entry => entry.year === year)
    if (known) known.month.push(month)
    else years.push({ year, month: [month] })
  }
  return years
}
