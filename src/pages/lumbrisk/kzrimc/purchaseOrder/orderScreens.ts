import { screen } from '@/kit/pages/screens'
import { decidedOrder } from './links'

/** The orders of lumbrisk, which writes them here and approves them in its approval centre. */
export const orderScreens = {
  'purchaseOrder/index': screen(() => import('./OrderList.vue')),
  'purchaseOrder/form': screen(() => import('./OrderPage.vue')),
  'purchaseOrder/detail': screen(() => import('./DecidedOrder.vue'), {}, decidedOrder),
}
