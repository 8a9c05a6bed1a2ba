/*
 * Holds the data that lets one order-line query serve buyers and suppliers: request, detail link
 * and extra fields for each role, plus two alternative sets of quantity fields.
 */
import type { Fields } from '@/components/cards/fields'
import { buyerLineDetail, supplierLineDetail } from '../links'
import type { OrderLine } from '../records'
import type { PurchasingService } from '../service'

/** Role in which the user views order lines. */
export type Side = 'buyer' | 'supplier'

export const sides = {
  buyer: {
    title: '采购订单查询',
    // Returns the method without calling it. It is detached from the service, so it must not rely
    // on `this`.
    ask: ({ purchugGetList }: PurchasingService) => purchugGetList,
    detail: buyerLineDetail,
    who: [['供应商', 'vendorName']] as Fields<OrderLine>,
  },
  supplier: {
    title: '供应商订单查询',
    ask: ({ vendorQueryOrder }: PurchasingService) => vendorQueryOrder,
    detail: supplierLineDetail,
    who: [] as Fields<OrderLine>,
  },
}

/** Fields for the ordered quantity, in one unit or in two. */
export interface OrderedFields {
  /**
   * Label and property name. The order of the pairs differs between the two sets, so neither can
   * be derived from the other.
   */
  listed: Fields<OrderLine>
  detailed: Fields<OrderLine>
}

export const inOneUnit: OrderedFields = {
  listed: [['需求数量：', 'orderQuantity']],
  detailed: [
    ['单位', 'unitName'],
    ['需求数量', 'orderQuantity'],
  ],
}

/** vantrel and lumbrisk. */
export const inTwoUnits: OrderedFields = {
  listed: [
    ['采购数量（主）', 'orderQuantity'],
    ['主单位：', 'unitName'],
    ['采购数量：', 'convertOrderQuantity'],
    ['采购单位：', 'convertOrderUnitName'],
  ],
  detailed: [
    ['主单位', 'unitName'],
    ['采购数量（主）', 'orderQuantity'],
    ['采购单位', 'convertOrderUnitName'],
    ['采购数量', 'convertOrderQuantity'],
  ],
}
