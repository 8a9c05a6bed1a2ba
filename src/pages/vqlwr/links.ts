import { pageLink } from '@/kit/pages/link'
import type { ConfirmedReport, Hours, Id, Product, Staff, StationReports, WageCoefficient, WageGroup } from './records'

// Addresses are written as the pages of a neighbouring folder see them.

/** People to add to a list. `held`: the accounts of those who are there already. */
export const staffChoice = pageLink<{ held?: string[] }, Staff[]>('./staffList', 'chooseArr')
/** The one for whom something is reported. */
export const staffPick = pageLink<object, Staff>('./staffList', 'chooseObj')

export const orderProgress = pageLink<{ order?: string }>('../orderProgress/orderProgress')

/** The reports on a step of an order, to be confirmed. `processId`: that of the process in general, as to-dos name it. */
export const confirmation = pageLink<{ orderCode?: string; processId?: Id }>('../productionReport/productionReport')

/** Who has worked at the stations of a step. */
export const stationStaff = pageLink<
  { stations: StationReports[]; processName?: string; good?: number; bad?: number },
  StationReports[]
>('./addStaff', 'addStaffData', { stations: true })

/** What became of the bad pieces of a report. */
export const repairs = pageLink<{ record: ConfirmedReport }>('./unqualifiedInfo', '', { record: true })

/** A wage group; a new one has no id yet. */
export const wageGroup = pageLink<{ combInfoId?: Id }>('./detail')
/** `given`: the coefficients that were confirmed on the page before, and are not saved yet. */
export const wageCoefficients = pageLink<
  { members: Hours[]; combInfoId?: Id; isUpdate?: number | string; given?: WageCoefficient[] },
  WageCoefficient[]
>('./wages', 'userWagesList', { members: true })

/** What a wage group of today has put into stock. */
export const groupReceipts = pageLink<{ group: WageGroup }>('./detail', '', { group: true })
/** `held`: the codes of those that are there already. */
export const productChoice = pageLink<{ held?: string[] }, Product[]>('./productList', 'productArr')
