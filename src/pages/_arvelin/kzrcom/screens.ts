/*
 * Ties the paths of the order pages to components that are imported on demand, three of them with
 * the link that opens them; the approval screens are spread in last and would win over an equal
 * path.
 */
import { arvelinSales as edition } from '@/business/sales/edition'
import { arvelinProductChoice, newOrder, orderDetail } from '@/business/sales/links'
import { approvalScreens } from '@/business/sales/screens'
import { screen } from '@/kit/pages/screens'

export default {
  // unconfirmed
  'order-list/index': screen(() => import('./OrderList.vue')),
  'order-list/addOrder': screen(() => import('./NewOrder.vue'), {}, newOrder),
  'order-list/detail': screen(() => import('./OrderDetail.vue'), {}, orderDetail),
  'order-list/selectProduct': screen(() => import('./ProductChoice.vue'), {}, arvelinProductChoice),
  ...approvalScreens(edition),
}
