import { currentUser } from '@/api/userInfo'
import { parseTime } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import type { ProcessStation, Quantity, ReportingUser, ReportUnit, WorkOrderProcess } from '../records'
import type { Counted } from './units'
import type { WageMode } from './wages'

/** Of what is made, some is good and some is bad. */
export type Side = 'good' | 'bad'

/** How many pieces are bad for one reason. */
export interface DefectCount {
  reason: string
  count: Counted
}

/** What is entered of one step of an order. */
export interface ReportForm {
  process: WorkOrderProcess
  station?: ProcessStation
  /** Who has done it. */
  reporter: ReportingUser
  /** In which quantities are typed now. */
  unit?: ReportUnit
  good: Counted
  bad: Counted
  defects: DefectCount[]
  start: string
  end: string
  /** What the user wants to be paid for, where there is a choice. */
  tapped: WageMode
}

export const ownName = (): ReportingUser => {
  const { userName = '', userAccount = '' } = currentUser()
  return { realName: userName, account: userAccount }
}

/** Some have the same name. */
export const userOption = ({ realName, account }: ReportingUser) => ({
  value: String(account),
  label: [realName, account].filter(Boolean).join('/'),
})

const toTheMinute = (time: number) => parseTime(time, '{y}-{m}-{d} {h}:{i}:00')
/** The last eight hours. */
export const lastShift = (now = Date.now()) => ({ start: toTheMinute(now - 8 * 3600_000), end: toTheMinute(now) })

export const newReport = (process: WorkOrderProcess): ReportForm => ({
  process,
  station: process.stationList?.[0],
  reporter: ownName(),
  good: { value: '' },
  bad: { value: '' },
  defects: [],
  ...lastShift(),
  tapped: '',
})

/** How much of the step is still open, in the main unit. Empty: of a product without an order, as much as somebody makes. */
export const openQuantity = ({ toDoNumber, availableNumber }: WorkOrderProcess): Quantity =>
  decimal(toDoNumber).eq(0) ? (availableNumber ?? toDoNumber ?? '') : toDoNumber!

/** Steps are known by either. */
export const idOf = ({ processId, id }: WorkOrderProcess) => processId || id
