import { periodText, type Period } from '@/business/boards/period'
import { decimal } from '@/utils/decimal'

/** The first and the last day of a period; a month is named as such. */
export function wageDates({ kind, startDate, endDate }: Period) {
  const month = startDate.slice(0, 7)
  return kind === 'month' ? { dateStart: month, dateEnd: month } : { dateStart: startDate, dateEnd: endDate }
}

export const wagePeriodText = (period: Period) => (period.kind === 'month' ? wageDates(period).dateStart : periodText(period))

/** 25000: "2.50万". */
export function wageAmount(value: unknown) {
  const amount = decimal(value)
  if (amount.eq(0)) return '0'
  return amount.gt(10_000) ? `${amount.div(10_000).toFixed(2)}万` : amount.toFixed(2)
}

const distinct = (texts: string[]) => texts.filter((text, place) => texts.indexOf(text) === place)

/** The people of a filter, each given as "name/account": namesakes are named once, and all asked for. */
export const namesOf = (people: readonly string[]) => distinct(people.map(person => person.split('/')[0]))
export const accountsOf = (people: readonly string[]) => distinct(people.map(person => person.split('/').pop()!))
