import { pageLink } from '@/kit/pages/link'
import type { ConfirmedReport, Hours, Id, Product, Staff, StationReports, WageCoefficient, WageGroup } from './records'

// The addresses are relative to the pages of a neighbouring folder.

/** Selects people for a list. `held`: accounts that are already in the list. */
export const staffChoice = pageLink<{ held?: string[] }, Staff[]>('./staffList', 'chooseArr')
/** Selects the colleague for whom the user reports. */
export const staffPick = pageLink<object, Staff>('./staffList', 'chooseObj')

export const orderProgress = pageLink<{ order?: string }>('../orderProgress/orderProgress')

/** Confirmation of the reports on a step. `processId`: id of the general process, as in to-dos, not of the step of this order. */
export const confirmation = pageLink<{ orderCode?: string; processId?: Id }>('../productionReport/productionReport')

/** Adds workers at the stations of a step. */
export const stationStaff = pageLink<
  { stations: StationReports[]; processName?: string; good?: number; bad?: number },
  StationReports[]
>('./addStaff', 'addStaffData', { stations: true })

/** Repairs of the bad pieces of a report. */
export const repairs = pageLink<{ record: ConfirmedReport }>('./unqualifiedInfo', '', { record: true })

/** A wage group; a new one has no id yet. */
export const wageGroup = pageLink<{ combInfoId?: Id }>('./detail')
/** Wage coefficients of the members. `given`: coefficients that the user has confirmed, but not saved yet. */
export const wageCoefficients = pageLink<
  { members: Hours[]; combInfoId?: Id; isUpdate?: number | string; given?: WageCoefficient[] },
  WageCoefficient[]
>('./wages', 'userWagesList', { members: true })

/** Stock receipts of a wage group of today. */
export const groupReceipts = pageLink<{ group: WageGroup }>('./detail', '', { group: true })
/** Selects products for a list. `held`: codes that are already in the list. */
export const productChoice = pageLink<{ held?: string[] }, Product[]>('./productList', 'productArr')
