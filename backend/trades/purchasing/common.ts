import { accountOf } from '../../accounts'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import { vendors } from '../../warehouse/suppliers'

export interface Page {
  pageNo?: number
  currentPage?: number
  pageSize: number
}

/** One page of a list. Some lists name the page number `currentPage`. */
export const pageOfRows = <Row>(rows: Row[], { pageNo, currentPage = pageNo, pageSize }: Page) =>
  pageOf(rows, { pageNo: currentPage, pageSize })

export const isWithin = (day: string, range?: [string, string] | null) => !range?.length || (day >= range[0] && day <= range[1])

/** Whether the edition counts arrivals in the unit of the order, not in the main unit. */
export const usesOrderUnits = (user: Person) => ['vantrel', 'lumbrisk'].includes(accountOf(user).account)

/** Whether the service returns the purchase unit of an order line. Others only return the main unit. */
export const hasPurchaseUnit = (user: Person) => ['kzr', 'vantrel/kzri', 'lumbrisk/kzri'].includes(accountOf(user).folder)

/** Whether the service returns names for confirmations and inspection results. Others only return codes. */
export const hasConfirmationName = (user: Person) => ['kzr', 'lumbrisk/kzri'].includes(accountOf(user).folder)
export const hasOutcomeName = (user: Person) => ['kzr', '_arvelin/kzrc'].includes(accountOf(user).folder)

/** Supplier of all users who open the supplier pages. */
export const [ownVendor] = vendors
