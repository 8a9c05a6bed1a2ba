/*
 * Maps the page paths of the arvelin sales area to their Vue components. Every component is given
 * as an import function, so its code is loaded on demand rather than with this table. Pages that
 * are opened through a link also get that link, which ties the path to the fields the page
 * expects. The approval screens are spread in last, so they would win over an entry with the same
 * path.
 */
import { arvelinSales as edition } from '@/business/sales/editions/arvelin'
import { arvelinProductChoice, newOrder, orderDetail } from '@/business/sales/links'
import { approvalScreens } from '@/business/sales/screens'
import { screen } from '@/kit/pages/screens'
import { batchesToSend, customerDelivery, orderedDelivery, productsToSend } from './deliveries/links'

export default {
  // unconfirmed: the address of the list
  'order-list/index': screen(() => import('./OrderList.vue')),
  'order-list/addOrder': screen(() => import('./NewOrder.vue'), {}, newOrder),
  'order-list/detail': screen(() => import('./OrderDetail.vue'), {}, orderDetail),
  'order-list/send-create': screen(() => import('./deliveries/ordered/OrderedDelivery.vue'), {}, orderedDelivery),
  'order-list/selectProduct': screen(() => import('./ProductChoice.vue'), {}, arvelinProductChoice),
  // unconfirmed: the address of the list
  'send-list/index': screen(() => import('./deliveries/DeliveryList.vue')),
  'send-list/send-add': screen(() => import('./deliveries/DeliveryForm.vue'), {}, customerDelivery),
  'send-list/batchNo': screen(() => import('./deliveries/batches/BatchChoice.vue'), {}, batchesToSend),
  'send-list/product-list': screen(() => import('./deliveries/ProductChoice.vue'), {}, productsToSend),
  ...approvalScreens(edition),
}
