/*
 * Maps page paths to the sales screens of lumbrisk. Shared sales and delivery screens form the
 * base, and the entries after them add pages or replace those with the same path.
 */
import { deliverableProducts, orderDelivery } from '@/business/sales/deliveries/links'
import { lumbriskDeliveries, lumbriskOrderDeliveries, lumbriskSales } from '@/business/sales/editions/lumbrisk'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'
import { screen } from '@/kit/pages/screens'
import { releaseDocument, returnDocument } from './documents/links'

/**
 * Deliveries use two editions: the order form gets `lumbriskOrderDeliveries`, while the product
 * choice shares `lumbriskDeliveries` with the general delivery screens.
 */
export default {
  ...salesScreens(lumbriskSales),
  ...deliveryScreens(lumbriskDeliveries),
  'order-deliver/orderForm/index': screen(
    () => import('@/business/sales/deliveries/DeliveryPage.vue'),
    { edition: lumbriskOrderDeliveries },
    orderDelivery,
  ),
  'deliverProductSelect/index': screen(
    () => import('@/business/sales/deliveries/choice/ProductChoice.vue'),
    { edition: lumbriskDeliveries },
    deliverableProducts,
  ),
  'returnOrder/detail': screen(() => import('./documents/ReturnDetail.vue'), {}, returnDocument),
  'releaseOrder/detail': screen(() => import('./documents/ReleaseDetail.vue'), {}, releaseDocument),
}
