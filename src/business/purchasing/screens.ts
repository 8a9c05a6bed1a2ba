import { screen } from '@/kit/pages/screens'
import type { PurchasingEdition } from './edition'
import { arrivalDetail, buyerLineDetail, deliveryNote, inspectionOrder, supplierLineDetail, wholeOrder } from './links'

/**
 * Screens of purchasing as most editions have them. Each page is a layout with slots, such as `ArrivalPage`, over a composable
 * with its state and actions, such as `useArrival`. Editions with more input fields, such as batches or prices, compose a page of
 * their own from these parts. Their `QuantitySettings` define the unit and the rules of delivered quantities. Arrivals without
 * an order are in `materials`.
 */
export function purchasingScreens(edition: PurchasingEdition) {
  const { service, orderedFields } = edition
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
    'purchaserOrderQuery/detail': screen(
      () => import('./queries/OrderLineDetail.vue'),
      { side: 'buyer', orderedFields },
      buyerLineDetail,
    ),
    'supplierOrderQuery/index': screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'supplier' }),
    'supplierOrderQuery/detail': screen(
      () => import('./queries/OrderLineDetail.vue'),
      { side: 'supplier', orderedFields },
      supplierLineDetail,
    ),
    'purchaseOrder/index': screen(() => import('./queries/OrderApproval.vue'), { service }),
    'purchaseOrder/detail': screen(() => import('./queries/OrderDetail.vue'), { service }, wholeOrder),
  }
}

/** Order query for suppliers, in editions where they can also deliver from the list. */
export const deliveringQuery = (edition: PurchasingEdition) =>
  screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'supplier', delivers: true })
