import { screen } from '@/kit/pages/screens'
import { decidedOrder } from './links'

/** Purchase orders of lumbrisk, which are approved in its own approval centre. */
export const orderScreens = {
  'purchaseOrder/index': screen(() => import('./OrderList.vue')),
  'purchaseOrder/form': screen(() => import('./OrderPage.vue')),
  'purchaseOrder/detail': screen(() => import('./DecidedOrder.vue'), {}, decidedOrder),
}
