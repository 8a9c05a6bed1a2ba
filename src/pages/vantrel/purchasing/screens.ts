/*
 * Connects the shared purchasing screens to this tenant's service and rules through one `edition`,
 * and exports them by path. The entries after the spread replace shared screens of the same path,
 * so they must stay below it.
 */
import { purchasingInOrderUnits, type PurchasingEdition } from '@/business/purchasing/edition'
import { arrivalDetail, deliveryNote } from '@/business/purchasing/links'
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { normalPurchase } from '@/business/purchasing/usePurchaseTypes'
import { screen } from '@/kit/pages/screens'
import { decimal } from '@/utils/decimal'
import { service } from './service'

/**
 * The open quantity is the larger of two figures, not their sum: with 0 from the shared
 * calculation and a `syQty` of 5, it is 5.
 */
const edition: PurchasingEdition = {
  ...purchasingInOrderUnits,
  service,
  orderSearch: no => ({ type: normalPurchase, orderNo: no, vendorCode: '' }),
  // Goods that were sent back may be part of `syQty` only, the open quantity that the service reports.
  openQuantity: line => Math.max(purchasingInOrderUnits.openQuantity(line), decimal(line.syQty).toNumber()),
}

export default {
  ...purchasingScreens(edition),
  'purchaseArrival/chooseOrders': screen(() => import('./OrderChoice.vue'), { edition }),
  'purchaseArrival/detail': screen(() => import('./ArrivalDetail.vue'), { edition }, arrivalDetail),
  'supplierDeliveryManage/detail': screen(() => import('./DeliveryDetail.vue'), { edition }, deliveryNote),
  'supplierOrderQuery/index': deliveringQuery(edition),
}
