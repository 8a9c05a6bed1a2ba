import type { FromCentre } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'
import type { CustomerProduct, DeliveredFrom, OrderedLine } from './records'

// Addresses are written as seen from a list, such as "order-deliver/index", or from the form of a delivery for what it opens.

/**
 * A delivery: a new one without `deliverorder`, its number. `state`: that in which the list has it. The approval centre of lumbrisk
 * opens one by its `businessKey`, to read.
 */
export const deliveryForm = pageLink<
  { type?: 'create' | 'edit' | 'detail'; state?: string; id?: string; deliverorder?: string } & FromCentre
>('./form/index', 'refresh')
/** Where what was ordered is delivered on a page of its own. */
export const orderDelivery = pageLink<{ type?: 'create' | 'detail'; id?: string; deliverorder?: string } & FromCentre>(
  './orderForm/index',
  'refresh',
)

/** What a choice is told of the delivery or return that it is for. */
export interface AskedLines {
  custCode: string
  type?: DeliveredFrom
  /** "true": the customer's names of the products are in use. */
  aliasTag?: string
}
const needs = { custCode: '请先选择客户' }
const [chosenLines, chosenProducts] = ['addProductChooseEmit', 'addProductCustomerEmit']

/** Lines of a customer's orders to be delivered, or products of his: one page with two ways, of which `type` says which one. */
export const linesToDeliver = pageLink<AskedLines, OrderedLine[]>('../../orderSelect/index', chosenLines, needs)
export const productsToDeliver = pageLink<AskedLines, CustomerProduct[]>('../../orderSelect/index', chosenProducts, needs)
/** Where products have a page of their own. */
export const deliverableProducts = pageLink<{ customerCode: string; pageType?: 'send' }, CustomerProduct[]>(
  '../../deliverProductSelect/index',
  chosenProducts,
  { customerCode: needs.custCode },
)

/** The same for what comes back. `proStr`: the codes of the products that are there already. */
export const linesToReturn = pageLink<AskedLines & { proStr?: string }, OrderedLine[]>(
  '../../orderSelect/return-index',
  chosenLines,
  needs,
)
export const productsToReturn = pageLink<AskedLines & { proStr?: string }, CustomerProduct[]>(
  '../../orderSelect/return-index',
  chosenProducts,
  needs,
)
