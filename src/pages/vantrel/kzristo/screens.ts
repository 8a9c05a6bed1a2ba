import { screen } from '@/kit/pages/screens'
import { orderForm, rejectionForm } from './links'

/** Steps of production that suppliers do: ticked in a list, they become an order. What is not taken of a delivery is rejected. */
export default {
  'work-procedure/task/index': screen(() => import('./lists/OutsourcingLists.vue')),
  'work-procedure/task/components/add': screen(() => import('./order/OrderForm.vue'), {}, orderForm),
  // unconfirmed
  'work-procedure/outsource-reject/index': screen(() => import('./rejections/RejectionList.vue')),
  'work-procedure/outsource-reject/form': screen(() => import('./rejections/RejectionForm.vue'), {}, rejectionForm),
}
