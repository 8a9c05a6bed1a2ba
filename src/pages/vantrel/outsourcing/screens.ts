import { screen } from '@/kit/pages/screens'
import { orderForm, rejectionForm } from './links'

/** Outsourcing: selected production steps become an order to a supplier, whose delivery can be rejected in part. */
export default {
  'work-procedure/task/index': screen(() => import('./lists/OutsourcingLists.vue')),
  'work-procedure/task/components/add': screen(() => import('./order/OrderForm.vue'), {}, orderForm),
  // unconfirmed: the addresses of the list and the form
  'work-procedure/outsource-reject/index': screen(() => import('./rejections/RejectionList.vue')),
  'work-procedure/outsource-reject/form': screen(() => import('./rejections/RejectionForm.vue'), {}, rejectionForm),
}
