/*
 * Declares the requests for orders, material names and buyer groups, with the type of the query or
 * body first and that of the reply data second. The replies of the reading calls may be null, so a
 * caller needs a fallback before it uses them. Inserting and updating share one body type, which
 * is derived from the function that builds the body.
 */
import { endpoints } from '@/api/request'
import type { Handler } from '../service'
import type { OrderBody } from './order'
import type { PrintContent, PurchaseGroup, StoredOrder } from './records'

const { get, post, put } = endpoints('/ypms/imc/web', 'gatewayApi')

interface BuyerQuery {
  userCode: string
}
/**
 * The literal types fix the request to a single first page of 10000 entries, so callers do no
 * paging.
 */
interface BuyerListQuery {
  currentPage: 1
  pageSize: 10000
  enabledmark: '1'
  groupCode?: string
}
/**
 * The reply, its list or both can be missing; callers have to treat each case as an empty list.
 */
type BuyerList = { list?: Handler[] | null } | null

/** Calls for purchase orders that only lumbrisk has. */
// unconfirmed: the paths below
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

  queryGroupUser: post<BuyerQuery, { isMultiGroup?: boolean; isPurchaser?: boolean } | null>('/purchugGroup/queryGroupUser'),
  getDefaultGroup: post<BuyerQuery, { defaultGroup?: string; defaultGroupName?: string } | null>('/purchugGroup/getDefaultGroup'),
  queryGroupList: post<BuyerQuery, PurchaseGroup[] | null>('/purchugGroup/queryGroupList'),
  getPurchugUserList: post<BuyerListQuery, BuyerList>('/purchugGroup/getPurchugUserList'),
  getGroupPurchugUserList: post<BuyerListQuery, BuyerList>('/purchugGroup/getGroupPurchugUserList'),
}
