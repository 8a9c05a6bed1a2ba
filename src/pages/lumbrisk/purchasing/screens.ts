/*
 * Maps page paths to the purchasing screens of lumbrisk, taking the shared set for its edition as
 * a base and adding pages with their own components. Components are given as import functions, so
 * this table does not load them itself.
 */
import { arrivalDetail, deliveryNote } from '@/business/purchasing/links'
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { screen } from '@/kit/pages/screens'
import { edition } from './edition'
import { orderArrival } from './links'
import { orderScreens } from './purchaseOrder/orderScreens'
import { service } from './service'

/**
 * The order of the spreads counts: an entry below replaces one with the same path from
 * `purchasingScreens`, and `orderScreens` comes last and wins over both.
 */
export default {
  ...purchasingScreens(edition),
  'purchaseArrival/form': screen(() => import('./hand/NewArrival.vue')),
  'purchaseArrival/detail': screen(() => import('./hand/StoredArrival.vue'), {}, arrivalDetail),
  'purchaseArrival/orderDetail': screen(() => import('./arrivals/OrderArrival.vue'), { edition }, orderArrival),
  'purchaseArrival/chooseOrders': screen(() => import('./choice/PricedChoice.vue'), { edition }),
  'purchaseOrder/selectMaterial': screen(() => import('@/business/purchasing/materials/MaterialChoice.vue'), { service }),
  'supplierDeliveryManage/detail': screen(() => import('./DeliveryDetail.vue'), { edition }, deliveryNote),
  'supplierOrderQuery/index': deliveringQuery(edition),
  ...orderScreens,
}
