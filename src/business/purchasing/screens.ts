import { screen } from '@/kit/pages/screens'
import type { PurchasingEdition } from './edition'
import { arrivalDetail, boughtLine, deliveryNote, inspectionOrder, soldLine, wholeOrder } from './links'

/**
 * All screens of purchasing as most editions have them. Their pages are frames with slots over work that knows no page, such as
 * `ArrivalPage` over `useArrival`. So an edition that enters more, such as batches or prices, composes a screen of its own. Its
 * `Delivered` says in which unit a quantity is typed, and what that has to keep to. What arrives without an order is in
 * `materials`.
 */
export function purchasingScreens(edition: PurchasingEdition) {
  const { service, ordered } = edition
  return {
    'purchaseArrival/index': screen(() => import('./arrivals/ArrivalList.vue'), { edition }),
    'purchaseArrival/chooseOrders': screen(() => import('./orders/OrderChoice.vue'), { edition }),
    'purchaseArrival/addItem': screen(() => import('./orders/MoreLines.vue'), { edition, side: 'buyer' }),
    'purchaseArrival/detail': screen(() => import('./arrivals/ArrivalDetail.vue'), { edition }, arrivalDetail),
    'purchaseArrival/submitInspection': screen(() => import('./arrivals/SubmitInspection.vue'), { service }, inspectionOrder),
    'supplierDeliveryManage/index': screen(() => import('./deliveries/DeliveryList.vue'), { edition }),
    'supplierDeliveryManage/detail': screen(() => import('./deliveries/DeliveryDetail.vue'), { edition }, deliveryNote),
    'supplierDeliveryManage/chooseOrders': screen(() => import('./orders/MoreLines.vue'), { edition, side: 'supplier' }),
    'purchaserOrderQuery/index': screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'buyer' }),
    'purchaserOrderQuery/detail': screen(() => import('./queries/OrderLineDetail.vue'), { side: 'buyer', ordered }, boughtLine),
    'supplierOrderQuery/index': screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'supplier' }),
    'supplierOrderQuery/detail': screen(() => import('./queries/OrderLineDetail.vue'), { side: 'supplier', ordered }, soldLine),
    'purchaseOrder/index': screen(() => import('./queries/OrderApproval.vue'), { service }),
    'purchaseOrder/detail': screen(() => import('./queries/OrderDetail.vue'), { service }, wholeOrder),
  }
}

/** The supplier's query of editions in which he also delivers from there. */
export const deliveringQuery = (edition: PurchasingEdition) =>
  screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'supplier', delivers: true })
