/*
 * Binds the request functions to one base path and types what each request for an order sends and
 * gets back. `useOrderForm` loads and sends orders with it, and `useMaterialNames` asks it for
 * supplier names and print contents. Several answers may be null, so whoever reads one brings a
 * fallback, as `useMaterialNames` does with an empty list.
 */
import { endpoints } from '@/api/request'
import type { Handler } from '../service'
import type { OrderBody } from './order'
import type { PrintContent, PurchaseGroup, StoredOrder } from './records'

const { get, post, put } = endpoints('/ypms/imc/web', 'gatewayApi')

interface OfBuyer {
  userCode: string
}
/**
 * Page, size and flag are literal types, so a caller can pass no other values; only `groupCode`
 * varies, and it may be left out.
 */
interface BuyerPage {
  currentPage: 1
  pageSize: 10000
  enabledmark: '1'
  groupCode?: string
}
/**
 * Both the answer and its `list` may be null, and `list` may be absent.
 */
type Buyers = { list?: Handler[] | null } | null

/** What only the orders of lumbrisk ask for. */
// The paths below are unconfirmed.
export const orderService = {
  queryRequiredApproval: get<void, boolean | null>('/purchaseOrder/queryRequiredApproval'),
  getPurchaseOrderInfo: get<{ orderNo: string }, StoredOrder | null>('/purchaseOrder/info/{orderNo}'),
  insertPurchaseOrder: post<OrderBody>('/purchaseOrder/insertPurchaseOrder'),
  updatePurchaseOrder: put<OrderBody>('/purchaseOrder/updatePurchaseOrder'),

  updateMaterialSpec: post<
    { vendorCode: string; itemCodeList: string[] },
    { itemCode: string; vendorMaterialSpec?: string; vendorProductName?: string }[] | null
  >('/purchaseOrder/updateMaterialSpec'),
  queryLastPrintByItem: post<
    { itemCodeList: string[] },
    { itemCode: string; lastPrintContentList?: PrintContent[] | null }[] | null
  >('/purchaseOrder/queryLastPrintByItem'),

  queryGroupUser: post<OfBuyer, { isMultiGroup?: boolean; isPurchaser?: boolean } | null>('/purchugGroup/queryGroupUser'),
  getDefaultGroup: post<OfBuyer, { defaultGroup?: string; defaultGroupName?: string } | null>('/purchugGroup/getDefaultGroup'),
  queryGroupList: post<OfBuyer, PurchaseGroup[] | null>('/purchugGroup/queryGroupList'),
  getPurchugUserList: post<BuyerPage, Buyers>('/purchugGroup/getPurchugUserList'),
  getGroupPurchugUserList: post<BuyerPage, Buyers>('/purchugGroup/getGroupPurchugUserList'),
}
