import { endpoints, request } from '@/api/request'
import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { Quantity } from '../records'
import { mayWarn, type Asked, type Rows } from '../service'
import type { DeliveryBody } from './bodies'
import type { CustomerProduct, DeliverableLines, OrderedLine, StoredDelivery, Warehouse } from './records'

/** The lines of orders to be delivered: by their ids, or all of some orders. Arvelin wants both fields. */
export interface WhichLines {
  omProductInfoIds?: string
  omOrders?: string
}

/** Which settings are asked for: one by its code, or all. */
export interface SettingsQuestion {
  paramCode?: string
  currentPage: number
  pageNo: number
  pageSize: number
}

/** What can be delivered, and who may say so. Paths with `// unconfirmed` are named after their neighbours. */
export function createDeliveryService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')

  return {
    getList: post<Asked, Rows<StoredDelivery> | null>('/DeliverOrder/queryDeliverOrderPageList'),
    querySingleDeliverOrderInfo: (omDeliverorder: string) =>
      post<{ examineFlag: ''; omDeliverorder: string }, StoredDelivery | null>('/DeliverOrder/querySingleDeliverOrderInfo')({
        examineFlag: '',
        omDeliverorder,
      }),
    createByCustomer: post<DeliveryBody, string[] | string | null>('/DeliverOrder/createByCustomer', mayWarn),
    createByOverOrder: post<DeliveryBody, string[] | string | null>('/DeliverOrder/createByOverOrder', mayWarn),
    cancelDeliverOrder: post<{ omDeliverorder: string; omCancelReason: string }>('/DeliverOrder/cancelDeliverOrder'),
    deleteData: (id: string) =>
      request({ url: `${base}/DeliverOrder/delete/${encodeURIComponent(id)}`, method: 'delete', serverCenter: 'gatewayApi' }),

    // What may be delivered.
    // unconfirmed
    queryDeliverDetailList: post<Asked, Rows<OrderedLine> | null>('/DeliverOrder/queryDeliverDetailList'),
    /** The products of a customer. */
    queryDeliverList: post<Asked, Rows<CustomerProduct> | null>('/DeliverOrder/queryProductList'),
    querySelDeliverOrderDetail: post<WhichLines, DeliverableLines | null>('/DeliverOrder/querySelDeliverOrderDetail'),

    // From where.
    queryDeliverStockList: get<WhichLines, Warehouse[] | null>('/DeliverOrder/queryDeliverStockList'),
    // unconfirmed
    getFacStorModelList: post<
      { facCode: string; sgCode: string; storageCategoryType: string },
      { sgList?: Warehouse[] | null } | null
    >('/DeliverOrder/getFacStorModelList'),
    /** What lies in a warehouse of a product, in its main unit. */
    queryDeliverOrderStockNumByStorage: post<
      { omProductmodels: string; omDeliverstock: string; omOrder: string | null },
      { StockNum?: { value?: Quantity | null }[] | null } | null
    >('/DeliverOrder/queryDeliverOrderStockNumByStorage'),

    // Settings. Most come as the texts "true" and "false".
    queryDeliverParamConfig: get<void, { checkAvailable?: string; requiredStock?: string } | null>(
      '/DeliverOrder/queryDeliverParamConfig',
    ),
    // unconfirmed
    queryDeliverOrderRequiredApproval: get<void, boolean | null>('/DeliverOrder/queryDeliverOrderRequiredApproval'),
    /** "requiredDeliver": nothing leaves without the address of its customer. */
    getParamConfig: (paramCode: string) =>
      post<SettingsQuestion, Rows<{ paramCode?: string; paramValue?: string }> | null>('/ParamConfig/queryList')({
        paramCode,
        currentPage: 1,
        pageNo: 1,
        pageSize: 20,
      }),
    /** Whether customers' names of products are in use comes as the `msg` of the reply. */
    queryAliasDefaultTag: () => get<object>('/Order/queryAliasDefaultTag')({}),

    // unconfirmed
    queryPrintTemplateList: post<{ scenesMark: string }, PrintTemplate[]>('/DeliverOrder/queryPrintTemplateList'),
  }
}

export type DeliveryService = ReturnType<typeof createDeliveryService>
