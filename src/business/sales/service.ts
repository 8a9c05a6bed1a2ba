import type { DictionaryEntry } from '@/api/account'
import { endpoints, request } from '@/api/request'
import type { ApplyDetail } from '@/api/workflow'
import type { NewOrderBody, StoredOrderBody } from './orders/bodies'
import type { Contact, Currency, Customer, Factory, OrderFile, Product, Quantity, ShortageRow, StoredOrder } from './records'

export interface Rows<Row> {
  list?: Row[] | null
  total?: number
  pagination?: { total?: number } | null
}
export type ListQuery = { pageNo: number; pageSize: number } & Record<string, unknown>

/** Request options for calls that may answer with a warning, which the user can accept. The first entry of `data` is its text. */
export const warningOptions = { specialRes: true, specialResCode: [200, 700] }
export const warningCode = 700

/** The rows of one page, and the total number of rows. */
export const rowsOf = <Row>(data: Rows<Row> | null) => ({
  list: data?.list ?? [],
  total: data?.pagination?.total ?? data?.total ?? 0,
})

/** Creates the sales client of an edition. Paths marked as unconfirmed are derived from similar calls. */
export function createSalesService(base: string) {
  const { get, post, put } = endpoints(base, 'gatewayApi')
  /** A call with the order id at the end of its path, and without a body. */
  const callWithOrderId =
    <Data = unknown>(method: string, path: string) =>
    (id: string) =>
      request<Data>({ url: `${base}${path}${encodeURIComponent(id)}`, method, serverCenter: 'gatewayApi' })
  const dictionary = get<{ code: string }, DictionaryEntry[] | null>('/Order/queryListByTypeCode')

  return {
    // Orders.
    getList: (query: ListQuery) =>
      post<ListQuery & { orderType: 0 }, Rows<StoredOrder> | null>('/Order/queryOrderList')({ ...query, orderType: 0 }),
    queryOrderDetail: (orderId: string) =>
      post<{ orderId: string; orderType: 0; fixedPosition: true }, StoredOrder | null>('/Order/queryOrderDetail')({
        orderId,
        orderType: 0,
        fixedPosition: true,
      }),
    orderCreate: post<NewOrderBody>('/Order/create'),
    orderSave: put<StoredOrderBody>('/Order/{id}'),
    queryProBomCompleteByCreate: post<NewOrderBody, string[] | null>('/Order/queryProBomCompleteByCreate', warningOptions),
    queryProBomCompleteByUpdate: post<StoredOrderBody, string[] | null>('/Order/queryProBomCompleteByUpdate', warningOptions),
    orderReturn: callWithOrderId('post', '/Order/returnOrder/'),
    delOrder: callWithOrderId('delete', '/Order/delete/'),
    // unconfirmed: the field name in the request body
    copyOrder: post<{ orderId: string }>('/Order/copyOrder'),

    // Files of an order.
    // unconfirmed: the path
    queryEnclosureList: callWithOrderId<OrderFile[] | null>('get', '/Order/queryEnclosureList/'),
    // unconfirmed: the path
    queryContractEnclosureList: callWithOrderId<OrderFile[] | null>('get', '/Order/queryContractEnclosureList/'),
    // unconfirmed: the path
    updateOrderFile: post<{ contractEnclosureList: OrderFile[]; enclosureCrFormList: OrderFile[]; id: string }>(
      '/Order/updateOrderFile',
    ),

    // Approval of an order.
    queryRequiredApproval: get<void, boolean | null>('/Order/queryRequiredApproval'),
    // unconfirmed: the path
    auditDetail: post<{ approvalInstanceId: string; ecid?: string }, StoredOrder | null>('/Order/auditDetail'),
    // unconfirmed: the field name in the query
    queryApplyDetail: get<{ approvalInstanceId: string }, ApplyDetail | null>('/Order/queryApplyDetail'),
    queryProcessList: get<void, { processId: string; processName: string }[] | null>('/Order/queryProcessList'),
    queryNodeList: get<{ processId: string }, Partial<ApplyDetail> | null>('/Order/queryNodeList'),

    // Data for forms.
    /** Whether the user may see prices and amounts. */
    // unconfirmed outside arvelin: the path
    queryViewAuth: get<void, boolean | null>('/Order/queryViewAuth'),
    /** The value of a setting comes as the `msg` of the reply. */
    queryParamConfigValue: get<{ paramCode: string }>('/Order/queryParamConfigValue'),
    queryCustomerInfo: get<{ name?: string }, Customer[] | null>('/Order/queryCustomerInfo'),
    queryContactListByCustCode: get<{ custCode: string }, Contact[] | null>('/Order/queryContactListByCustCode'),
    queryCurrencyList: get<void, Currency[] | null>('/Order/queryCurrencyList'),
    queryFactoryList: get<void, Factory[] | null>('/Order/queryFactoryList'),
    /** The entries of a dictionary, such as "orderTaxRate", "tradeTerms", "omState", or "customerArea" for the channels. */
    queryDictByCode: (code: string) => dictionary({ code }),

    // Products and their prices.
    getProductList: post<ListQuery, Rows<Product> | null>('/Order/queryProductList'),
    availableStockWithFactory: post<
      { itemCodes: string[]; factoryCode: string },
      { itemCode: string; availableQuantity?: Quantity }[] | null
    >('/Order/queryAvailableQuantity'),
    // unconfirmed: the path
    getCustomerProductPriceList: post<{ customerCode: string; factoryCode: string; itemCodes: string[] }, Product[] | null>(
      '/Order/getCustomerProductPriceList',
    ),

    // unconfirmed: the path
    queryShortageAnalysis: post<ListQuery, Rows<ShortageRow> | null>('/Order/queryShortageAnalysis'),
  }
}

export type SalesService = ReturnType<typeof createSalesService>

export interface UnitFacts {
  coefficient?: Quantity | null
  meteringCoefficient?: Quantity | null
  fixedUnit?: Quantity | null
  meteringCode?: string | null
  meteringName?: string | null
  meteringUnitMeasure?: Quantity | null
}
export interface ServicePrice {
  salesUnitprice?: Quantity | null
  maxCost?: Quantity | null
  minCost?: Quantity | null
}
export interface SalesUnit {
  // unconfirmed: the field name
  unitCode: string
  unitName: string
  unitMeasure?: Quantity | null
}

/**
 * Further calls of vantrel and lumbrisk, which sell in any unit. Those with `silent` run in the background and report no errors.
 */
export function createUnitService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')
  const silent = { options: { load: false, silent: true } }
  return {
    queryUnitList: post<Record<string, never>, SalesUnit[] | null>('/Order/queryUnitList'),
    getUnitInfo: post<{ itemCode: string; salesUnitCode: string }, UnitFacts | null>('/basic/getUnitInfo', silent),
    queryMaxPriceInfo: post<{ itemCode: string; salesUnit: string }, ServicePrice | null>(
      '/Order/Productinfo/queryMaxPriceInfo',
      silent,
    ),
    /** The last price that a customer paid for a product. */
    batchQueryProductPriceInfo: post<
      { orderList: { custCode: string; itemCode: string }[] },
      { omProductmodel: string; omUnitprice?: Quantity | null }[] | null
    >('/Order/Productinfo/queryCustItemPriceInfo', silent),
    queryPriceTypes: () => get<object, DictionaryEntry[] | null>('/universal/getListByTypeDataCode/priceType')({}),
  }
}

export type UnitService = ReturnType<typeof createUnitService>
