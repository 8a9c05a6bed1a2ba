import { screen } from '@/kit/pages/screens'
import { classicPurchasing, type PurchasingEdition } from './edition'
import { arrivalDetail, boughtLine, inspectionOrder, soldLine } from './links'
import type { PurchasingService } from './service'

/** All screens of purchasing as most editions have them. */
export function purchasingScreens(service: PurchasingService, differences: Partial<PurchasingEdition> = {}) {
  const edition: PurchasingEdition = { ...classicPurchasing, service, ...differences }
  const { ordered } = edition
  return {
    'purchaseArrival/index': screen(() => import('./arrivals/ArrivalList.vue'), { edition }),
    'purchaseArrival/chooseOrders': screen(() => import('./orders/OrderChoice.vue'), { edition }),
    'purchaseArrival/addItem': screen(() => import('./orders/MoreLines.vue'), { edition, side: 'buyer' }),
    'purchaseArrival/detail': screen(() => import('./arrivals/ArrivalDetail.vue'), { edition }, arrivalDetail),
    'purchaseArrival/submitInspection': screen(() => import('./arrivals/SubmitInspection.vue'), { service }, inspectionOrder),
    'supplierDeliveryManage/index': screen(() => import('./deliveries/DeliveryList.vue'), { edition }),
    'supplierDeliveryManage/detail': screen(() => import('./deliveries/DeliveryDetail.vue'), { edition }),
    'supplierDeliveryManage/chooseOrders': screen(() => import('./orders/MoreLines.vue'), { edition, side: 'supplier' }),
    'purchaserOrderQuery/index': screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'buyer' }),
    'purchaserOrderQuery/detail': screen(() => import('./queries/OrderLineDetail.vue'), { side: 'buyer', ordered }, boughtLine),
    'supplierOrderQuery/index': screen(() => import('./queries/OrderLineList.vue'), { edition, side: 'supplier' }),
    'supplierOrderQuery/detail': screen(() => import('./queries/OrderLineDetail.vue'), { side: 'supplier', ordered }, soldLine),
    'purchaseOrder/index': screen(() => import('./queries/OrderApproval.vue'), { service }),
  }
}

/** The supplier's query of editions in which he also delivers from there. */
export const deliveringQuery = (service: PurchasingService, differences: Partial<PurchasingEdition> = {}) =>
  screen(() => import('./queries/OrderLineList.vue'), {
    edition: { ...classicPurchasing, service, ...differences },
    side: 'supplier',
    delivers: true,
  })
