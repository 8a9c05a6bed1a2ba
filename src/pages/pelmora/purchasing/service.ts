import { endpoints } from '@/api/request'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { createPurchasingService, type NewArrival } from '@/business/purchasing/service'

const { post } = endpoints('/mc', 'gatewayApi')

export const service = {
  ...createPurchasingService('/mc', '/mc/common'),
  /** Creates an arrival and puts its goods into stock at once. */
  createAutoByPurchaseOrder: post<NewArrival, PurchaseArrival | null>('/purchaseArrival/createAutoByPurchaseOrder'),
}
