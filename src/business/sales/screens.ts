import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'
import type { DeliveryEdition } from './deliveries/edition'
import { deliveryForm, linesToDeliver } from './deliveries/links'
import type { SalesEdition } from './edition'
import { orderForm, orderShortage, productChoice, productShortage } from './links'

/** The page on which approvers see an order. */
export const approvalScreens = (edition: SalesEdition) => ({
  'approval/order': screen(() => import('./approval/OrderApproval.vue'), { edition }, applicationPage),
})

/** List, form and approval page of sales orders. `folder`: the edition's address of list and form. */
export const orderScreens = <Folder extends string>(edition: SalesEdition, folder: Folder) => ({
  // unconfirmed: the address
  [`${folder}/index`]: screen(() => import('./orders/OrderList.vue'), { edition }),
  [`${folder}/form/index`]: screen(() => import('./orders/OrderPage.vue'), { edition }, orderForm),
  ...approvalScreens(edition),
})

/**
 * All sales screens as most editions have them. What differs between editions is in `editions`, and the calculations for
 * each kind of sales unit are in `lines/counting`. The state of an order form is `useOrderDraft` in `orders`, on which
 * arvelin builds its own pages. Deliveries are in `deliveries`, returns in the pages of vantrel: both calculate their
 * lines like orders, with other field names.
 */
export const salesScreens = (edition: SalesEdition) => ({
  ...orderScreens(edition, 'order-list'),
  'productSelect/index': screen(() => import('./products/ProductChoice.vue'), { edition }, productChoice),
  // unconfirmed: the address
  'shortage-analysis/index': screen(() => import('./shortages/ShortageList.vue'), { edition }),
  'shortage-analysis/detail-order': screen(() => import('./shortages/OrderShortage.vue'), { edition }, orderShortage),
  'shortage-analysis/detail-product': screen(() => import('./shortages/ProductShortage.vue'), { edition }, productShortage),
})

/** The screens of deliveries to customers. */
export const deliveryScreens = (edition: DeliveryEdition) => ({
  // unconfirmed: the address
  'order-deliver/index': screen(() => import('./deliveries/DeliveryList.vue'), { edition }),
  'order-deliver/form/index': screen(() => import('./deliveries/DeliveryPage.vue'), { edition }, deliveryForm),
  'orderSelect/index': screen(() => import('./deliveries/choice/LineChoice.vue'), { edition }, linesToDeliver),
})
