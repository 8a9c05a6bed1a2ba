/*
 * Defines the purchasing edition whose goods may arrive without an order, and registers its
 * screens. It starts from the classic edition and replaces the service, the search and the link
 * parameters.
 */
import { classicPurchasing, type PurchasingEdition } from '@/business/purchasing/edition'
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { screen } from '@/kit/pages/screens'
import { arrivalForm } from './links'
import { service } from './service'

const edition: PurchasingEdition = {
  ...classicPurchasing,
  service,
  createOptions: [{ label: '从物料新增', address: arrivalForm.address, query: { isCreateByMertarials: 'true' } }],
  orderSearch: no => ({ ...classicPurchasing.orderSearch(no), searchKey: no }),
  // Adds the type and status to the classic parameters, since the arrival form accepts both.
  arrivalParams: arrival => {
    const { arrivalType, status } = arrival
    return { ...classicPurchasing.arrivalParams(arrival), arrivalType, status }
  },
}

/**
 * Entries below the spread win over shared screens with the same address.
 */
export default {
  ...purchasingScreens(edition),
  'purchaseArrival/detail': screen(() => import('./arrivals/ArrivalForm.vue'), { edition }, arrivalForm),
  'purchaseArrival/orderChoose': screen(() => import('./arrivals/ChooseSalesLine.vue')),
  'purchaseOrder/selectMaterial': screen(() => import('@/business/purchasing/materials/MaterialChoice.vue'), { service }),
  'supplierOrderQuery/index': deliveringQuery(edition),
}
