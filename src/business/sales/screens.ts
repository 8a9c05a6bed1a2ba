import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'
import type { DeliveryEdition } from './deliveries/edition'
import { deliveryForm, linesToDeliver } from './deliveries/links'
import type { SalesEdition } from './edition'
import { orderForm, orderShortage, productChoice, productShortage } from './links'

/** What approvers open. */
export const approvalScreens = (edition: SalesEdition) => ({
  'approval/order': screen(() => import('./approval/OrderApproval.vue'), { edition }, applicationPage),
})

/** The screens of sales orders. `folder`: where an edition has its list and its form. */
export const orderScreens = <Folder extends string>(edition: SalesEdition, folder: Folder) => ({
  // unconfirmed
  [`${folder}/index`]: screen(() => import('./orders/OrderList.vue'), { edition }),
  [`${folder}/form/index`]: screen(() => import('./orders/OrderPage.vue'), { edition }, orderForm),
  ...approvalScreens(edition),
})

/**
 * All screens of sales as most editions have them. `editions` says what each does in its own way, `lines/counting` what follows from the
 * units in which one sells. An order is a `useWrittenOrder` in `orders`, with which arvelin composes pages of its own. What is delivered
 * stands in `deliveries`, what comes back beside the pages of vantrel: both reckon their lines as orders do, under other names.
 */
export const salesScreens = (edition: SalesEdition) => ({
  ...orderScreens(edition, 'order-list'),
  'productSelect/index': screen(() => import('./products/ProductChoice.vue'), { edition }, productChoice),
  // unconfirmed
  'shortage-analysis/index': screen(() => import('./shortages/ShortageList.vue'), { edition }),
  'shortage-analysis/detail-order': screen(() => import('./shortages/OrderShortage.vue'), { edition }, orderShortage),
  'shortage-analysis/detail-product': screen(() => import('./shortages/ProductShortage.vue'), { edition }, productShortage),
})

/** The screens of what is delivered to customers. */
export const deliveryScreens = (edition: DeliveryEdition) => ({
  // unconfirmed
  'order-deliver/index': screen(() => import('./deliveries/DeliveryList.vue'), { edition }),
  'order-deliver/form/index': screen(() => import('./deliveries/DeliveryPage.vue'), { edition }, deliveryForm),
  'orderSelect/index': screen(() => import('./deliveries/choice/LineChoice.vue'), { edition }, linesToDeliver),
})
