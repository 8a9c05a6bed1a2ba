import { currentUser } from '@/api/userInfo'
import { parseTime } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import type { ProcessStation, Quantity, ReportingUser, ReportUnit, WorkOrderProcess } from '../records'
import type { CountedQuantity } from './units'
import type { WageMode } from './wages'

/** Good or bad pieces. */
export type Side = 'good' | 'bad'

/** Number of bad pieces with the same reason. */
export interface DefectCount {
  reason: string
  count: CountedQuantity
}

/** Form of a report on one step of an order. */
export interface ReportForm {
  process: WorkOrderProcess
  station?: ProcessStation
  /** User who has done the work. */
  reporter: ReportingUser
  /** Selected unit, in which quantities are typed. */
  unit?: ReportUnit
  good: CountedQuantity
  bad: CountedQuantity
  defects: DefectCount[]
  start: string
  end: string
  /** Kind of wage that the user has selected. Empty if the default applies. */
  selectedMode: WageMode
}

export const ownName = (): ReportingUser => {
  const { userName = '', userAccount = '' } = currentUser()
  return { realName: userName, account: userAccount }
}

/** Option for a user. It shows the account too, since several users may have the same name. */
export const userOption = ({ realName, account }: ReportingUser) => ({
  value: String(account),
  label: [realName, account].filter(Boolean).join('/'),
})

const toTheMinute = (time: number) => parseTime(time, '{y}-{m}-{d} {h}:{i}:00')
/** Default times: the last eight hours. */
export const lastShift = (now = Date.now()) => ({ start: toTheMinute(now - 8 * 3600_000), end: toTheMinute(now) })

export const newReport = (process: WorkOrderProcess): ReportForm => ({
  process,
  station: process.stationList?.[0],
  reporter: ownName(),
  good: { value: '' },
  bad: { value: '' },
  defects: [],
  ...lastShift(),
  selectedMode: '',
})

/** Quantity of a step that is still open, in the main unit. Empty if there is no limit, such as for a product without an order. */
export const openQuantity = ({ toDoNumber, availableNumber }: WorkOrderProcess): Quantity =>
  decimal(toDoNumber).eq(0) ? (availableNumber ?? toDoNumber ?? '') : toDoNumber!

/** Id of a step, which services send as `processId` or as `id`. */
export const idOf = ({ processId, id }: WorkOrderProcess) => processId || id
