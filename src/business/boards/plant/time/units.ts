import dayjs from 'dayjs'

/** A day, month, quarter or year that a board shows, with its first and its last day. */
export interface TimeUnit {
  kind: UnitKind
  startDate: string
  endDate: string
}

/**
 * `unitsEachSide`: number of units offered before and after the selected one. 61 days always reach back to the first day of the
 * previous month.
 */
const kinds = {
  day: { name: '日', months: 0, unitsEachSide: 61 },
  month: { name: '月', months: 1, unitsEachSide: 24 },
  quarter: { name: '季', months: 3, unitsEachSide: 12 },
  year: { name: '年', months: 12, unitsEachSide: 10 },
}
export type UnitKind = keyof typeof kinds
export const kindName = (kind: UnitKind) => kinds[kind].name

const today = () => dayjs().format('YYYY-MM-DD')

/** Unit that contains a day. */
export function unitOf(kind: UnitKind, day = today()): TimeUnit {
  const { months } = kinds[kind]
  if (!months) return { kind, startDate: day, endDate: day }
  const month = dayjs(day).startOf('month')
  const first = month.subtract(month.month() % months, 'month')
  const last = first.add(months - 1, 'month').endOf('month')
  return { kind, startDate: first.format('YYYY-MM-DD'), endDate: last.format('YYYY-MM-DD') }
}

/** Converts a unit to another kind: a past year to its last month, the current year to the current month. */
export const asKind = (kind: UnitKind, { endDate }: TimeUnit) => unitOf(kind, endDate < today() ? endDate : today())

/** Units that can be selected around a unit. None of them lies in the future. */
export function unitsAround({ kind, startDate }: TimeUnit, latestDay = today()): TimeUnit[] {
  const { months, unitsEachSide } = kinds[kind]
  const step = (by: number) => (months ? dayjs(startDate).add(by * months, 'month') : dayjs(startDate).add(by, 'day'))
  return Array.from({ length: 2 * unitsEachSide + 1 }, (_, at) =>
    unitOf(kind, step(at - unitsEachSide).format('YYYY-MM-DD')),
  ).filter(unit => unit.startDate <= latestDay)
}

/** "2026年", "12月", "23日": from the year down to the unit itself. */
export function unitWords({ kind, startDate }: TimeUnit): string[] {
  const [year, month, day] = startDate.split('-').map(Number)
  const lowerParts = { day: [`${month}月`, `${day}日`], month: [`${month}月`], quarter: [`${(month + 2) / 3}季度`], year: [] }
  return [`${year}年`, ...lowerParts[kind]]
}
