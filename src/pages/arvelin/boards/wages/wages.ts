import { periodText, type Period } from '@/business/boards/period'
import { decimal } from '@/utils/decimal'

/** First and last day of a period. For a month, both are its name, such as "2026-03". */
export function wageDates({ kind, startDate, endDate }: Period) {
  const month = startDate.slice(0, 7)
  return kind === 'month' ? { dateStart: month, dateEnd: month } : { dateStart: startDate, dateEnd: endDate }
}

export const wagePeriodText = (period: Period) => (period.kind === 'month' ? wageDates(period).dateStart : periodText(period))

/** Formats an amount: 25000 becomes "2.50万". */
export function wageAmount(value: unknown) {
  const amount = decimal(value)
  if (amount.eq(0)) return '0'
  return amount.gt(10_000) ? `${amount.div(10_000).toFixed(2)}万` : amount.toFixed(2)
}

const distinct = (texts: string[]) => texts.filter((text, index) => texts.indexOf(text) === index)

/** Names and accounts of people in a filter, who are given as "name/account". A name that several people share is listed once. */
export const namesOf = (people: readonly string[]) => distinct(people.map(person => person.split('/')[0]))
export const accountsOf = (people: readonly string[]) => distinct(people.map(person => person.split('/').pop()!))
