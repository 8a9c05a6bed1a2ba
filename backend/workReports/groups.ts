/*
 * Creates the daily hours of the workers on each production line and the groups that share a day's
 * wages. Both take their workers from `staff` in blocks of four, starting at the first account
 * with the prefix `gh`, so a block belongs to the same line in both. Line ids come from `lineIdOf`
 * in both places, which lets hours and groups be matched by line.
 */
import dayjs from 'dayjs'
import type { Ids } from '../ids'
import { prodLines } from '../production/machines'
import { timeText } from '../records'
import type { Worker } from './staff'

export interface WorkedHours {
  id: string
  account: string
  hours: number
}

/** Working hours of a person on one day. Without `lineId` if the production line is unknown. */
export interface DayHours extends WorkedHours {
  date: string
  lineId?: string
}

export interface Receipt {
  id: string
  productCode: string
  quantity: number
}

/** Workers of a line who share the wages of a day. */
export interface Group {
  id: string
  name: string
  day: string
  lineId: string
  lineName: string
  isSettled: boolean
  createdTime: string
  members: WorkedHours[]
  /** Wage coefficients by account. The default is 1. `isFirst`: the wage is computed before those of the others. */
  coefficients: Record<string, { value: number; isFirst: boolean } | undefined>
  receipts: Receipt[]
}

const dayBefore = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')

/** Hours and wages of teams. */
export function createGroups({ newId, keyOf }: Ids, staff: Worker[]) {
  const lineIdOf = (code: string) => keyOf('workCell', code)
  // Each call creates new entries with new ids, so changing the hours of a group member does not
  // affect `days`.
  const hoursOf = (accounts: string[], hours = 8): WorkedHours[] =>
    accounts.map(account => ({ id: newId('workedHours'), account, hours }))
  const team = (from: number, count: number) => staff.slice(from, from + count).map(({ account }) => account)
  // `staff` needs at least ten entries from here on, since the third group starts 8 further and
  // reads two accounts. Without a match the index is -1 and `group` throws.
  const firstAt = staff.findIndex(({ account }) => account.startsWith('gh'))

  // Covers the last three days but not today. The line at 1 gets the workers at `firstAt` + 4 to +
  // 7.
  const days: DayHours[] = [1, 2, 3].flatMap(daysAgo =>
    prodLines.flatMap(({ plCode }, at) =>
      hoursOf(team(firstAt + 4 * at, 4), daysAgo === 2 ? 9.5 : 8).map(entry => ({
        ...entry,
        date: dayBefore(daysAgo),
        lineId: lineIdOf(plCode),
      })),
    ),
  )

  // `line` must be 0 to 2, as the receipt data has only three entries. The first two members get
  // coefficients, and the other two fall back to the default.
  const group = (name: string, line: number, daysAgo: number, from: number, isSettled = false): Group => ({
    id: newId('comb'),
    name,
    day: dayBefore(daysAgo),
    lineId: lineIdOf(prodLines[line].plCode),
    lineName: prodLines[line].plDesc,
    isSettled,
    createdTime: timeText(daysAgo * 24),
    members: hoursOf(team(from, 4)),
    coefficients: {
      [staff[from].account]: { value: 1.2, isFirst: true },
      [staff[from + 1].account]: { value: 0.85, isFirst: false },
    },
    receipts: [
      { id: newId('wageCombReceipt'), productCode: ['M-3001', 'M-3002', 'M-2001'][line], quantity: [12, 60, 450.5][line] },
    ],
  })

  // Names recur on different days, so only the id identifies a group.
  const groups = [
    group('装配早班组', 0, 0, firstAt),
    group('装配二线组', 1, 0, firstAt + 4),
    group('精加工甲组', 2, 1, firstAt + 8),
    group('装配早班组', 0, 1, firstAt, true),
    group('装配二线组', 1, 2, firstAt + 4, true),
  ]
  return { days, groups, lineIdOf, hoursOf, find: (id: string) => groups.find(entry => entry.id === id) }
}
