import { pageLink } from '@/kit/pages/link'
import type { ListQuery } from './service'

// The addresses are relative, so that the pages of each edition open those of their own folder.

/** Query of a domain page: the industry, and the month that was selected on the home page. */
export interface DomainQuery {
  industryCode?: string
  pickDate?: string
}

/** Query of a page with a list behind a figure. `type` selects the list if the page has several. */
export interface ListPageQuery {
  params?: ListQuery
  type?: string
}

export const uncollectedSales = pageLink<ListPageQuery>('./components/salesInfo')
export const undeliveredSales = pageLink<ListPageQuery>('./components/salesUnSendInfo')
export const stockShares = pageLink<ListPageQuery>('./components/inventoryFundInfo')
export const openPurchases = pageLink<ListPageQuery>('./components/unPaymentAmount')
export const amounts = pageLink<ListPageQuery>('./components/amountReceivable')
export const productionFaults = pageLink<ListPageQuery>('./components/productionOverdue')
export const qualityResults = pageLink<ListPageQuery>('./components/qualityProcess')
/** `params` contains the product as `itemName`. */
export const productDefects = pageLink<ListPageQuery>('./components/productDetail')
