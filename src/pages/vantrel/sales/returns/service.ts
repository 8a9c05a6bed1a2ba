import { endpoints, request } from '@/api/request'
import type { Warehouse } from '@/business/sales/deliveries/records'
import { createDeliveryService } from '@/business/sales/deliveries/service'
import type { ListQuery, Rows } from '@/business/sales/service'
import type { ReturnBody } from './bodies'
import type { StoredReturn } from './records'

/** Service for sales returns. Unconfirmed paths are modelled on those of deliveries. */
export function createReturnService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')
  const { getParamConfig, queryAliasDefaultTag, queryPrintTemplateList } = createDeliveryService(base)

  return {
    // unconfirmed: the path
    getList: post<ListQuery, Rows<StoredReturn> | null>('/ReturnOrder/queryReturnOrderPageList'),
    /** Finds a return by its id. Approvals pass its number instead, as they know nothing else. */
    // unconfirmed: the path, and that a number is accepted
    queryReturnOrderInfo: (id: string) =>
      post<{ lastOrNextTag: ''; id: string }, StoredReturn | null>('/ReturnOrder/queryReturnOrderInfo')({
        lastOrNextTag: '',
        id,
      }),
    // unconfirmed: the path
    createReturnOrder: post<ReturnBody, null>('/ReturnOrder/create'),
    // unconfirmed: the path
    updateReturnOrder: post<ReturnBody, null>('/ReturnOrder/update'),
    // unconfirmed: the path
    deleteReturnOrder: (id: string) =>
      request({ url: `${base}/ReturnOrder/delete/${encodeURIComponent(id)}`, method: 'delete', serverCenter: 'gatewayApi' }),

    /** Generates the number of a new return. */
    // unconfirmed: the path
    queryReturnOrderNo: get<void, string | null>('/ReturnOrder/queryReturnOrderNo'),
    /** Warehouses that accept returns of the given order lines. */
    // unconfirmed: the path
    queryReturnStockList: get<{ omProductInfoIds: string }, Warehouse[] | null>('/ReturnOrder/queryReturnStockList'),
    // unconfirmed: the path
    queryRequiredApproval: get<void, boolean | null>('/ReturnOrder/queryRequiredApproval'),

    getParamConfig,
    queryAliasDefaultTag,
    queryPrintTemplateList,
  }
}

export type ReturnService = ReturnType<typeof createReturnService>
