import { endpoints } from '@/api/request'
import type { Material, PurchaseArrival } from '@/business/purchasing/records'
import { createPurchasingService, type SentArrival } from '@/business/purchasing/service'
import type { SalesLines, SalesLinesQuery } from '@/components/choices/salesLine'
import type { StandardArrival } from './arrivals/records'

export interface Supplier {
  vendorCode: string
  vendorName: string
}

export interface Buyer {
  userCode: string
  userName: string
}

interface ArrivalWithBuyer extends PurchaseArrival {
  purchaser?: string
  purchaserId?: string
  purchaserName?: string
}
/** Converts the buyer for the form, which has the name in `purchaser`: a stored arrival may have the id there. */
const withBuyer = ({ purchaser, purchaserId, purchaserName, ...arrival }: ArrivalWithBuyer): ArrivalWithBuyer => ({
  ...arrival,
  purchaser: purchaserName,
  purchaserId: purchaserId || purchaser,
})

const classic = createPurchasingService('/mc', '/mc/common')
const { get, post } = endpoints('/mc', 'gatewayApi')

/** Purchasing service of the standard edition, in which goods may arrive without an order. */
export const service = {
  ...classic,
  async getPurchaseArrivalDetail(id: string) {
    const reply = await classic.getPurchaseArrivalDetail(id)
    return { ...reply, data: reply.data && withBuyer(reply.data) }
  },
  createArrival: post<SentArrival<StandardArrival>, { arrivalNo?: string }>('/purchaseArrival/createArrival'),
  queryProductByCode: get<{ materialNo: string }, Material | null>('/basic/queryProductByCode'),
  // unconfirmed: the path
  getVendorList: get<void, Supplier[]>('/basic/getVendorList'),
  // unconfirmed: the path
  queryAllList: get<void, Buyer[]>('/basic/queryAllList'),
  // unconfirmed: the path
  queryWorkOrderList: endpoints('/vqlanay/intelligenceAnalysis/', 'gatewayApi').post<SalesLinesQuery, SalesLines>(
    'queryWorkOrderList',
  ),
}
