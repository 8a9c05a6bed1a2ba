import { pageLink } from '@/kit/pages/link'
import type { ListQuery } from './service'

// The addresses are relative: each edition's screens lead to those of their own folder.

/** A screen of one domain opens with the month of the home. */
export interface DomainQuery {
  industryCode?: string
  pickDate?: string
}

/** The lists behind the figures. `type` says which one, where a screen has several. */
export interface ListGiven {
  params?: ListQuery
  type?: string
}

export const uncollectedSales = pageLink<ListGiven>('./components/salesInfo')
export const undeliveredSales = pageLink<ListGiven>('./components/salesUnSendInfo')
export const stockShares = pageLink<ListGiven>('./components/inventoryFundInfo')
export const openPurchases = pageLink<ListGiven>('./components/unPaymentAmount')
export const amounts = pageLink<ListGiven>('./components/amountReceivable')
export const productionFaults = pageLink<ListGiven>('./components/productionOverdue')
export const qualityResults = pageLink<ListGiven>('./components/qualityProcess')
/** `params` names the product as `itemName`. */
export const productDefects = pageLink<ListGiven>('./components/productDetail')
