import type { FromCentre } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'
import type { Customer, SalesOrderLine } from './records'

// Addresses are written as seen from a list, such as "order-list/index".

/** A sales order; a new one without `id`. The approval centre of lumbrisk opens one by its `businessKey`, to read. */
export const orderForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; id?: string } & FromCentre>('./form/index', 'refresh')

/** The same in arvelin, where a new order is for a customer that was chosen before, of whom `itemObj` is the record. */
export const newOrder = pageLink<{ itemObj: Pick<Customer, 'customerCode'> }>('./addOrder', 'sucessBack', { itemObj: true })
export const orderDetail = pageLink<{ id: string }>('./detail', 'sucessBack', { id: true })

/** Products for an order, and what their prices depend on. It answers with whole lines. Seen from the form of an order. */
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

/** What arvelin's choice of products is told of the order. */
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

/** What is missing of an order, and of a product. `query`: what the list was narrowed by. */
export const orderShortage = pageLink<{ order: string; createdBy?: string; omMerchandiser?: string }>('./detail-order', '', {
  order: true,
})
export const productShortage = pageLink<{ itemCode: string; query?: object }>('./detail-product', '', { itemCode: true })
