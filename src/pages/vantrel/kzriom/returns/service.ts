import { endpoints, request } from '@/api/request'
import type { Warehouse } from '@/business/sales/deliveries/records'
import { createDeliveryService } from '@/business/sales/deliveries/service'
import type { Asked, Rows } from '@/business/sales/service'
import type { ReturnBody } from './bodies'
import type { StoredReturn } from './records'

/** What customers give back. Paths with `// unconfirmed` are named after those of deliveries. */
export function createReturnService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')
  const { getParamConfig, queryAliasDefaultTag, queryPrintTemplateList } = createDeliveryService(base)

  return {
    // unconfirmed
    getList: post<Asked, Rows<StoredReturn> | null>('/ReturnOrder/queryReturnOrderPageList'),
    /** By its id. An approval only knows its number. */
    // unconfirmed
    queryReturnOrderInfo: (id: string) =>
      post<{ lastOrNextTag: ''; id: string }, StoredReturn | null>('/ReturnOrder/queryReturnOrderInfo')({
        lastOrNextTag: '',
        id,
      }),
    // unconfirmed
    createReturnOrder: post<ReturnBody, null>('/ReturnOrder/create'),
    // unconfirmed
    updateReturnOrder: post<ReturnBody, null>('/ReturnOrder/update'),
    // unconfirmed
    deleteReturnOrder: (id: string) =>
      request({ url: `${base}/ReturnOrder/delete/${encodeURIComponent(id)}`, method: 'delete', serverCenter: 'gatewayApi' }),

    /** The number of a new return. */
    // unconfirmed
    queryReturnOrderNo: get<void, string | null>('/ReturnOrder/queryReturnOrderNo'),
    /** Which warehouses may take back what was sold in these lines of orders. */
    // unconfirmed
    queryReturnStockList: get<{ omProductInfoIds: string }, Warehouse[] | null>('/ReturnOrder/queryReturnStockList'),
    // unconfirmed
    queryRequiredApproval: get<void, boolean | null>('/ReturnOrder/queryRequiredApproval'),

    getParamConfig,
    queryAliasDefaultTag,
    queryPrintTemplateList,
  }
}

export type ReturnService = ReturnType<typeof createReturnService>
