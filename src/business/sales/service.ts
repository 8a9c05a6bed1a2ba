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
export type Asked = { pageNo: number; pageSize: number } & Record<string, unknown>

/** The service warns of something that the user may accept: the first text of `data` says of what. */
export const mayWarn = { specialRes: true, specialResCode: [200, 700] }
export const warned = 700

/** The rows of a page, and how many there are. */
export const rowsOf = <Row>(data: Rows<Row> | null) => ({
  list: data?.list ?? [],
  total: data?.pagination?.total ?? data?.total ?? 0,
})

/** The sales client of an edition. All paths with `// unconfirmed` are named after their neighbours. */
export function createSalesService(base: string) {
  const { get, post, put } = endpoints(base, 'gatewayApi')
  /** Calls that name an order at the end of the address, and send nothing. */
  const ofOrder =
    <Data = unknown>(method: string, path: string) =>
    (id: string) =>
      request<Data>({ url: `${base}${path}${encodeURIComponent(id)}`, method, serverCenter: 'gatewayApi' })
  const dictionary = get<{ code: string }, DictionaryEntry[] | null>('/Order/queryListByTypeCode')

  return {
    // Orders.
    getList: (asked: Asked) =>
      post<Asked & { orderType: 0 }, Rows<StoredOrder> | null>('/Order/queryOrderList')({ ...asked, orderType: 0 }),
    queryOrderDetail: (orderId: string) =>
      post<{ orderId: string; orderType: 0; fixedPosition: true }, StoredOrder | null>('/Order/queryOrderDetail')({
        orderId,
        orderType: 0,
        fixedPosition: true,
      }),
    orderCreate: post<NewOrderBody>('/Order/create'),
    orderSave: put<StoredOrderBody>('/Order/{id}'),
    queryProBomCompleteByCreate: post<NewOrderBody, string[] | null>('/Order/queryProBomCompleteByCreate', mayWarn),
    queryProBomCompleteByUpdate: post<StoredOrderBody, string[] | null>('/Order/queryProBomCompleteByUpdate', mayWarn),
    orderReturn: ofOrder('post', '/Order/returnOrder/'),
    delOrder: ofOrder('delete', '/Order/delete/'),
    // unconfirmed
    copyOrder: post<{ orderId: string }>('/Order/copyOrder'),

    // Its files.
    // unconfirmed
    queryEnclosureList: ofOrder<OrderFile[] | null>('get', '/Order/queryEnclosureList/'),
    // unconfirmed
    queryContractEnclosureList: ofOrder<OrderFile[] | null>('get', '/Order/queryContractEnclosureList/'),
    // unconfirmed
    updateOrderFile: post<{ contractEnclosureList: OrderFile[]; enclosureCrFormList: OrderFile[]; id: string }>(
      '/Order/updateOrderFile',
    ),

    // Its approval.
    queryRequiredApproval: get<void, boolean | null>('/Order/queryRequiredApproval'),
    // unconfirmed
    auditDetail: post<{ approvalInstanceId: string; ecid?: string }, StoredOrder | null>('/Order/auditDetail'),
    // unconfirmed
    queryApplyDetail: get<{ approvalInstanceId: string }, ApplyDetail | null>('/Order/queryApplyDetail'),
    queryProcessList: get<void, { processId: string; processName: string }[] | null>('/Order/queryProcessList'),
    queryNodeList: get<{ processId: string }, Partial<ApplyDetail> | null>('/Order/queryNodeList'),

    // What forms are filled in with.
    /** Whether the user may see prices and amounts. */
    // unconfirmed
    queryViewAuth: get<void, boolean | null>('/Order/queryViewAuth'),
    /** The value of a setting comes as the `msg` of the reply. */
    queryParamConfigValue: get<{ paramCode: string }>('/Order/queryParamConfigValue'),
    queryCustomerInfo: get<{ name?: string }, Customer[] | null>('/Order/queryCustomerInfo'),
    queryContactListByCustCode: get<{ custCode: string }, Contact[] | null>('/Order/queryContactListByCustCode'),
    queryCurrencyList: get<void, Currency[] | null>('/Order/queryCurrencyList'),
    queryFactoryList: get<void, Factory[] | null>('/Order/queryFactoryList'),
    /** "orderTaxRate", "tradeTerms", "customerArea" for the channels, "omState". */
    queryDictByCode: (code: string) => dictionary({ code }),

    // Products, and what they cost.
    getProductList: post<Asked, Rows<Product> | null>('/Order/queryProductList'),
    availableStockWithFactory: post<
      { itemCodes: string[]; factoryCode: string },
      { itemCode: string; availableQuantity?: Quantity }[] | null
    >('/Order/queryAvailableQuantity'),
    // unconfirmed
    getCustomerProductPriceList: post<{ customerCode: string; factoryCode: string; itemCodes: string[] }, Product[] | null>(
      '/Order/getCustomerProductPriceList',
    ),

    // unconfirmed
    queryShortageAnalysis: post<Asked, Rows<ShortageRow> | null>('/Order/queryShortageAnalysis'),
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
  // unconfirmed
  unitCode: string
  unitName: string
  unitMeasure?: Quantity | null
}

/** What vantrel and lumbrisk also ask, since they sell in any unit. The user did not ask for it, so a failure is not told. */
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
    /** What the customer has paid last. */
    batchQueryProductPriceInfo: post<
      { orderList: { custCode: string; itemCode: string }[] },
      { omProductmodel: string; omUnitprice?: Quantity | null }[] | null
    >('/Order/Productinfo/queryCustItemPriceInfo', silent),
    queryPriceTypes: () => get<object, DictionaryEntry[] | null>('/universal/getListByTypeDataCode/priceType')({}),
  }
}

export type UnitService = ReturnType<typeof createUnitService>
