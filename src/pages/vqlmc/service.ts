/*
 * Extends the common purchasing service with the calls for suppliers, buyers, materials and sales
 * lines. `classic` is spread first, so the detail call defined here replaces the common one, yet
 * still fetches through it and then sorts out the buyer's fields.
 */
import { endpoints } from '@/api/request'
import type { Material, PurchaseArrival } from '@/business/purchasing/records'
import { createPurchasingService, type SentArrival } from '@/business/purchasing/service'
import type { SalesLines, SalesLinesAsked } from '@/components/choices/salesLine'
import type { StandardArrival } from './arrivals/records'

export interface Supplier {
  vendorCode: string
  vendorName: string
}

export interface Buyer {
  userCode: string
  userName: string
}

interface NamedBuyer extends PurchaseArrival {
  purchaser?: string
  purchaserId?: string
  purchaserName?: string
}
/** A stored arrival may have the buyer's id where its form has his name. */
const withBuyer = ({ purchaser, purchaserId, purchaserName, ...arrival }: NamedBuyer): NamedBuyer => ({
  ...arrival,
  purchaser: purchaserName,
  purchaserId: purchaserId || purchaser,
})

const classic = createPurchasingService('/mc', '/mc/common')
const { get, post } = endpoints('/mc', 'gatewayApi')

/** Purchasing of the standard edition, where goods also arrive without an order. */
export const service = {
  ...classic,
  async getPurchaseArrivalDetail(id: string) {
    const reply = await classic.getPurchaseArrivalDetail(id)
    // With `purchaser` "B7", `purchaserName` "Buyer A" and no `purchaserId`, the form gets "Buyer
    // A" as `purchaser` and "B7" as `purchaserId`. A reply without data passes through unchanged,
    // and its other fields are kept.
    return { ...reply, data: reply.data && withBuyer(reply.data) }
  },
  createArrival: post<SentArrival<StandardArrival>, { arrivalNo?: string }>('/purchaseArrival/createArrival'),
  queryProductByCode: get<{ materialNo: string }, Material | null>('/basic/queryProductByCode'),
  // unconfirmed
  getVendorList: get<void, Supplier[]>('/basic/getVendorList'),
  // unconfirmed
  queryAllList: get<void, Buyer[]>('/basic/queryAllList'),
  // unconfirmed
  queryWorkOrderList: endpoints('/vqlanay/intelligenceAnalysis/', 'gatewayApi').post<SalesLinesAsked, SalesLines>(
    'queryWorkOrderList',
  ),
}
