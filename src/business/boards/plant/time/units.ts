import dayjs from 'dayjs'

/** A day, month, quarter or year that a board shows, with its first and its last day. */
export interface TimeUnit {
  kind: UnitKind
  startDate: string
  endDate: string
}

/** `reach`: so many units stand on either side of the chosen one. From any day, that is to the first of the month before. */
const kinds = {
  day: { name: '日', months: 0, reach: 61 },
  month: { name: '月', months: 1, reach: 24 },
  quarter: { name: '季', months: 3, reach: 12 },
  year: { name: '年', months: 12, reach: 10 },
}
export type UnitKind = keyof typeof kinds
export const kindName = (kind: UnitKind) => kinds[kind].name

const today = () => dayjs().format('YYYY-MM-DD')

/** The unit that a day lies in. */
export function unitOf(kind: UnitKind, day = today()): TimeUnit {
  const { months } = kinds[kind]
  if (!months) return { kind, startDate: day, endDate: day }
  const month = dayjs(day).startOf('month')
  const first = month.subtract(month.month() % months, 'month')
  const last = first.add(months - 1, 'month').endOf('month')
  return { kind, startDate: first.format('YYYY-MM-DD'), endDate: last.format('YYYY-MM-DD') }
}

/** The same time in another kind of unit: of a year that is over its last month, of this year the current one. */
export const asKind = (kind: UnitKind, { endDate }: TimeUnit) => unitOf(kind, endDate < today() ? endDate : today())

/** What can be chosen beside a unit: none that is still to come. */
export function unitsAround({ kind, startDate }: TimeUnit, last = today()): TimeUnit[] {
  const { months, reach } = kinds[kind]
  const step = (by: number) => (months ? dayjs(startDate).add(by * months, 'month') : dayjs(startDate).add(by, 'day'))
  return Array.from({ length: 2 * reach + 1 }, (_, at) => unitOf(kind, step(at - reach).format('YYYY-MM-DD'))).filter(
    unit => unit.startDate <= last,
  )
}

/** "2026年", "12月", "23日": from the year down to the unit itself. */
export function unitWords({ kind, startDate }: TimeUnit): string[] {
  const [year, month, day] = startDate.split('-').map(Number)
  const below = { day: [`${month}月`, `${day}日`], month: [`${month}月`], quarter: [`${(month + 2) / 3}季度`], year: [] }
  return [`${year}年`, ...below[kind]]
}
