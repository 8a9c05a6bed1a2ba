import { endpoints, request } from '@/api/request'
import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { Quantity } from '../records'
import { warningOptions, type ListQuery, type Rows } from '../service'
import type { DeliveryBody } from './bodies'
import type { CustomerProduct, DeliverableLines, OrderedLine, StoredDelivery, Warehouse } from './records'

/** Order lines by their ids, or all lines of orders by the order numbers. Arvelin requires both fields. */
export interface OrderLineQuery {
  omProductInfoIds?: string
  omOrders?: string
}

/** Query for one setting by its code, or for all. */
export interface SettingsQuery {
  paramCode?: string
  currentPage: number
  pageNo: number
  pageSize: number
}

/** Creates the delivery client of an edition. Paths marked as unconfirmed are derived from similar calls. */
export function createDeliveryService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')

  return {
    getList: post<ListQuery, Rows<StoredDelivery> | null>('/DeliverOrder/queryDeliverOrderPageList'),
    querySingleDeliverOrderInfo: (omDeliverorder: string) =>
      post<{ examineFlag: ''; omDeliverorder: string }, StoredDelivery | null>('/DeliverOrder/querySingleDeliverOrderInfo')({
        examineFlag: '',
        omDeliverorder,
      }),
    createByCustomer: post<DeliveryBody, string[] | string | null>('/DeliverOrder/createByCustomer', warningOptions),
    createByOverOrder: post<DeliveryBody, string[] | string | null>('/DeliverOrder/createByOverOrder', warningOptions),
    cancelDeliverOrder: post<{ omDeliverorder: string; omCancelReason: string }>('/DeliverOrder/cancelDeliverOrder'),
    deleteData: (id: string) =>
      request({ url: `${base}/DeliverOrder/delete/${encodeURIComponent(id)}`, method: 'delete', serverCenter: 'gatewayApi' }),

    // Lines and products that can be delivered.
    // unconfirmed: the path
    queryDeliverDetailList: post<ListQuery, Rows<OrderedLine> | null>('/DeliverOrder/queryDeliverDetailList'),
    /** The products of a customer. */
    queryDeliverList: post<ListQuery, Rows<CustomerProduct> | null>('/DeliverOrder/queryProductList'),
    querySelDeliverOrderDetail: post<OrderLineQuery, DeliverableLines | null>('/DeliverOrder/querySelDeliverOrderDetail'),

    // Warehouses.
    queryDeliverStockList: get<OrderLineQuery, Warehouse[] | null>('/DeliverOrder/queryDeliverStockList'),
    // unconfirmed: the path
    getFacStorModelList: post<
      { facCode: string; sgCode: string; storageCategoryType: string },
      { sgList?: Warehouse[] | null } | null
    >('/DeliverOrder/getFacStorModelList'),
    /** Stock of a product in a warehouse, in main units. */
    queryDeliverOrderStockNumByStorage: post<
      { omProductmodels: string; omDeliverstock: string; omOrder: string | null },
      { StockNum?: { value?: Quantity | null }[] | null } | null
    >('/DeliverOrder/queryDeliverOrderStockNumByStorage'),

    // Settings. Most are sent as the strings "true" and "false".
    queryDeliverParamConfig: get<void, { checkAvailable?: string; requiredStock?: string } | null>(
      '/DeliverOrder/queryDeliverParamConfig',
    ),
    // unconfirmed: the path
    queryDeliverOrderRequiredApproval: get<void, boolean | null>('/DeliverOrder/queryDeliverOrderRequiredApproval'),
    /** A setting by its code, such as "requiredDeliver": deliveries require the customer's address. */
    getParamConfig: (paramCode: string) =>
      post<SettingsQuery, Rows<{ paramCode?: string; paramValue?: string }> | null>('/ParamConfig/queryList')({
        paramCode,
        currentPage: 1,
        pageNo: 1,
        pageSize: 20,
      }),
    /** Whether products are listed under the customers' own names. The answer is in `msg` of the reply. */
    queryAliasDefaultTag: () => get<object>('/Order/queryAliasDefaultTag')({}),

    // unconfirmed: the path
    queryPrintTemplateList: post<{ scenesMark: string }, PrintTemplate[]>('/DeliverOrder/queryPrintTemplateList'),
  }
}

export type DeliveryService = ReturnType<typeof createDeliveryService>
