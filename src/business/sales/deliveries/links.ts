import type { CentreDocumentQuery } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'
import type { CustomerProduct, LineOrigin, OrderedLine } from './records'

// Addresses are relative to a list page, such as "order-deliver/index", or to the delivery form for the pages that it opens.

/**
 * A delivery, or a new one without `deliverorder`, the delivery number. `state`: its state in the list. The approval centre of
 * lumbrisk opens a delivery read-only, by its `businessKey`.
 */
export const deliveryForm = pageLink<
  { type?: 'create' | 'edit' | 'detail'; state?: string; id?: string; deliverorder?: string } & CentreDocumentQuery
>('./form/index', 'refresh')
/** A delivery of ordered products, in editions with a separate page for them. */
export const orderDelivery = pageLink<{ type?: 'create' | 'detail'; id?: string; deliverorder?: string } & CentreDocumentQuery>(
  './orderForm/index',
  'refresh',
)

/** Query of the pages on which lines are selected for a delivery or a return. */
export interface LineSelectionQuery {
  custCode: string
  type?: LineOrigin
  /** "true": products are listed under the customer's own names. */
  aliasTag?: string
}
const needs = { custCode: '请先选择客户' }
const [linesEvent, productsEvent] = ['addProductChooseEmit', 'addProductCustomerEmit']

/** Selection of order lines or of products for a delivery. Both links open the same page, which shows what `type` says. */
export const linesToDeliver = pageLink<LineSelectionQuery, OrderedLine[]>('../../orderSelect/index', linesEvent, needs)
export const productsToDeliver = pageLink<LineSelectionQuery, CustomerProduct[]>('../../orderSelect/index', productsEvent, needs)
/** Selection of products for a delivery, in editions with a separate page for them. */
export const deliverableProducts = pageLink<{ customerCode: string; pageType?: 'send' }, CustomerProduct[]>(
  '../../deliverProductSelect/index',
  productsEvent,
  { customerCode: needs.custCode },
)

/** Selection of order lines or of products for a return. `proStr`: codes of the products that it already contains. */
export const linesToReturn = pageLink<LineSelectionQuery & { proStr?: string }, OrderedLine[]>(
  '../../orderSelect/return-index',
  linesEvent,
  needs,
)
export const productsToReturn = pageLink<LineSelectionQuery & { proStr?: string }, CustomerProduct[]>(
  '../../orderSelect/return-index',
  productsEvent,
  needs,
)
