import { accountOf } from '../../accounts'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import { vendors } from '../../warehouse/suppliers'

export interface Page {
  pageNo?: number
  currentPage?: number
  pageSize: number
}

/** Some lists count their pages by another name. */
export const pageOfRows = <Row>(rows: Row[], { pageNo, currentPage = pageNo, pageSize }: Page) =>
  pageOf(rows, { pageNo: currentPage, pageSize })

export const within = (day: string, range?: [string, string] | null) => !range?.length || (day >= range[0] && day <= range[1])

/** The unit of an order counts in these editions. */
export const countsInOrderUnits = (user: Person) => ['vantrel', 'lumbrisk'].includes(accountOf(user).account)

/** Other services only know the main unit of what was ordered. */
export const namesPurchaseUnit = (user: Person) => ['kzr', 'vantrel/kzri', 'lumbrisk/kzri'].includes(accountOf(user).folder)

/** Other services only say by a code that a line was confirmed, or that its goods were judged. */
export const namesConfirmation = (user: Person) => ['kzr', 'lumbrisk/kzri'].includes(accountOf(user).folder)
export const namesOutcome = (user: Person) => ['kzr', '_arvelin/kzrc'].includes(accountOf(user).folder)

/** Whoever works for a supplier works for this one. */
export const [ownVendor] = vendors
