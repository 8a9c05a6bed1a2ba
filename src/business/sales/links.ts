import type { CentreDocumentQuery } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'
import type { Customer, SalesOrderLine } from './records'

// Addresses are relative to a list page, such as "order-list/index".

/** A sales order, or a new one without `id`. The approval centre of lumbrisk opens an order read-only, by its `businessKey`. */
export const orderForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; id?: string } & CentreDocumentQuery>(
  './form/index',
  'refresh',
)

/** A new order in arvelin. `itemObj` is its customer, who is chosen before the page opens. */
export const newOrder = pageLink<{ itemObj: Pick<Customer, 'customerCode'> }>('./addOrder', 'sucessBack', { itemObj: true })
export const orderDetail = pageLink<{ id: string }>('./detail', 'sucessBack', { id: true })

/** Choice of products for an order, which answers with complete lines. The address is relative to the order form. */
export const productChoice = pageLink<
  {
    custCode: string
    facCode?: string
    currencyCode?: string
    rate?: string
    etime?: string
    omProductExpectedTime?: string
  },
  SalesOrderLine[]
>('../../productSelect/index', 'addProductEmit', { custCode: true })

/** The order data that arvelin's product page needs. */
export interface SelectionRequest {
  customerCode: string
  factoryCode: string
  moneyDecimalStr?: number
  moneyDecimal: number
  unitDecimalStr?: number
  unitDecimal: number
  omExpectedtime: string
  omTaxrate: string
}
export const arvelinProductChoice = pageLink<{ data: SelectionRequest }, SalesOrderLine[]>(
  './selectProduct',
  'selectedProductList',
  { data: true },
)

/** Shortages of one order, and of one product. `query`: the filters of the list. */
export const orderShortage = pageLink<{ order: string; createdBy?: string; omMerchandiser?: string }>('./detail-order', '', {
  order: true,
})
export const productShortage = pageLink<{ itemCode: string; query?: object }>('./detail-product', '', { itemCode: true })
