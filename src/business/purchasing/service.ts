import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { DictionaryEntry } from '@/api/account'
import { backgroundCall, endpoints, request, type ApiResponse, type RequestOptions } from '@/api/request'
import type {
  ArrivalLine,
  InspectionLine,
  Material,
  NewArrivalLine,
  OrderLine,
  PriceLists,
  PurchaseArrival,
  PurchaseOrder,
  PurchasePower,
  ReceiptPlace,
  StatusCount,
  Storage,
  WholeOrder,
} from './records'

/** Supplier that the user works for, and the warehouse that its deliveries go to. */
interface Supplier {
  vendorCode?: string
  vendorName?: string
  storageCode?: string
  // unconfirmed: the field name
  storageName?: string
}

interface Rows<Row> {
  list?: Row[]
  total?: number | { total: number }
}

/** Rows of a page and the total number of rows, which some services nest one level deeper. */
export function rowsOf<Row>({ data }: ApiResponse<Rows<Row> | null>) {
  const total = data?.total
  return { list: data?.list ?? [], total: typeof total === 'object' ? total?.total : total }
}

type ListName = 'arrivals' | 'deliveries' | 'openLines' | 'boughtLines' | 'soldLines' | 'orders' | 'materials'
/**
 * Request fields besides the filters: the page number, whose name depends on the service, and the page that sends the request.
 */
interface PageFields {
  currentPage?: number
  pageNo?: number
  pageFrom?: string
}
type ListFields = (pageNo: number, list: ListName) => PageFields

const pageNames: Partial<Record<ListName, string>> = { boughtLines: 'purchaser', soldLines: 'vendor', orders: 'purchaseOrder' }
export const classicFields: ListFields = (currentPage, list) => ({
  currentPage,
  ...(pageNames[list] && { pageFrom: pageNames[list] }),
})

/** Page, search text and filters of a list request. */
export type ListQuery = { pageNo: number; pageSize: number; searchKey: string } & Record<string, unknown>

export type ArrivalHead = {
  arrivalNo: string
  receiveAddr: string
  segment3: string
  shipDate: string
  storageCode: string
  vendorCode: string
  id: string | null
}

/**
 * Request body of a new delivery note. The name of the supplier and the last three fields are only sent if it is created from
 * order lines.
 */
export interface NewDelivery extends Omit<ArrivalHead, 'id' | 'vendorCode'> {
  id?: string | null
  vendorCode?: string
  vendorName?: string
  vendorFlag?: 'Y'
  asnType?: 'PO'
  asnStatus?: 'ADD'
}

/** Request body of a new arrival for purchase orders. Only lumbrisk uses the currency and the last two fields. */
export interface NewArrival {
  currencyCode: string
  moneyDecimal: number | ''
  unitDecimal: number | ''
  status: string
  shipDate: string
  remark: string
  purchaserId?: string
  purchaser?: string
  purchaseType: string
  purchaseArrivalDetailInfoVOS: NewArrivalLine[]
  arrivalDate?: string
  deliveryPerson?: string
}

/** Request body that stores an arrival. In an arrival without an order, new lines have no id yet. */
export type SentArrival<Arrival extends PurchaseArrival = PurchaseArrival> = Omit<Arrival, 'purchaseArrivalDetailInfoVOS'> & {
  /** Name of the purchase type. */
  cgTypeName?: string
  purchaseArrivalDetailInfoVOS: (Omit<ArrivalLine, 'id'> & { id?: string })[]
}

/** Order lines to add to an arrival or a delivery note. */
type NewLines = { arrivalNo: string; shipDate: string; purchaseArrivalDetailInfoVOS: NewArrivalLine[] }

/**
 * Creates the purchasing client of an edition. `base`: address of its purchasing service; `lookups`: address of the lookups that
 * all trades share.
 */
export function createPurchasingService(base: string, lookups: string, listFields: ListFields = classicFields) {
  const { get, post, put } = endpoints(base, 'gatewayApi')
  const common = endpoints(lookups, 'gatewayApi')
  /** Requests without a body, with the key of a record at the end of the path. */
  const requestByKey =
    <Data = unknown>(method: string, path: string, ending = '') =>
    (key: string, more?: Partial<RequestOptions>) =>
      request<Data>({ url: `${base}${path}${encodeURIComponent(key)}${ending}`, method, serverCenter: 'gatewayApi', ...more })
  const list =
    <Row>(name: ListName, path: string) =>
    ({ pageNo, ...query }: ListQuery, options?: typeof backgroundCall) =>
      post<PageFields & Pick<ListQuery, 'pageSize' | 'searchKey'>, Rows<Row>>(path)(
        { ...listFields(pageNo, name), ...query },
        options,
      )

  return {
    // The arrivals of the buyer.
    getArrivals: list<PurchaseArrival>('arrivals', '/purchaseArrival/getList'),
    getStatusCount: post<Record<string, never>, StatusCount[]>('/purchaseArrival/getStatusCount'),
    deleteArrival: requestByKey('delete', '/purchaseArrival/'),
    getDetailListByArrival: list<OrderLine>('openLines', '/purchaseOrder/getDetailListByArrival'),
    /** The message of the reply ends with a comma and the number of the new arrival. */
    createByPurchaseOrder: post<NewArrival>('/purchaseArrival/createByPurchaseOrder'),
    /** Books goods that need no inspection into stock. Runs in the background without reporting failures. */
    autoStockInByWeb: (arrivalNo: string) =>
      requestByKey('get', '/purchaseArrival/autoStockInByWeb/')(arrivalNo, { options: { load: false, silent: true } }),
    /** The response may lack the requested id. */
    async getPurchaseArrivalDetail(id: string) {
      const reply = await requestByKey<PurchaseArrival | null>('get', '/purchaseArrival/info/')(id)
      return { ...reply, data: reply.data && { ...reply.data, id: reply.data.id || id } }
    },
    createByPurchaseArrivalOrder: post<NewLines>('/purchaseArrivalDetail/createByPurchaseOrder'),
    deleteLine: requestByKey('delete', '/purchaseArrivalDetail/'),
    updateArrivalAndDetail: put<SentArrival>('/purchaseArrival/updateArrivalAndDetail'),
    nullify: requestByKey('put', '/purchaseArrival/changeStatus/', '&nullify'),
    getCensorshipInfo: post<string[], InspectionLine[]>('/purchaseArrival/getCensorshipInfo'),
    censorshipArrivalDetail: post<(InspectionLine & { isChecked: boolean })[]>('/purchaseArrival/censorshipArrivalDetail'),

    // The delivery notes of the supplier.
    // unconfirmed: the path
    getDeliveries: list<PurchaseArrival>('deliveries', '/purchaseArrival/vendor/getList'),
    // unconfirmed: the path
    getDeliveryCount: post<Record<string, never>, StatusCount[]>('/purchaseArrival/vendor/getStatusCount'),
    getAsnCode: post<void, string>('/basic/getAsnCode'),
    whetherVendorUser: post<void, Supplier | null>('/purchaseArrival/whetherVendorUser'),
    validVendorByOrder: post<{
      purchaseArrivalDetailInfoVOS: Pick<
        NewArrivalLine & OrderLine,
        'orderNo' | 'orderRowIndex' | 'salesOrderNoList' | 'urgent' | 'mrpBillNo' | 'vendorMaterialSpec'
      >[]
    }>('/purchaseArrival/validVendorByOrder'),
    createVendorArrival: post<NewDelivery, { id: string; arrivalNo: string; shipDate?: string }>('/purchaseArrival/vendor'),
    updateDeliveryHead: put<ArrivalHead>('/purchaseArrival/{id}'),
    /** The response may lack the `id`, which only the list of delivery notes always contains. */
    getDelivery: requestByKey<(PurchaseArrival & Partial<ArrivalHead>) | null>('get', '/purchaseArrival/vendor/'),
    getDeliveryLines: post<{ arrivalNo: string; currentPage: number; pageSize: number }, { list?: ArrivalLine[] }>(
      '/purchaseArrivalDetail/getList',
    ),
    addDeliveryLines: post<NewLines>('/purchaseArrival/vendor/createByPurchaseOrder'),
    updateDelivery: put<SentArrival & { receiveAddr: string; receiveAddrName?: string }>(
      '/purchaseArrival/vendor/updateArrivalAndDetail',
    ),
    listRcvAddrsByEcId: get<void, ReceiptPlace[]>('/vendorRcvAddr/listRcvAddrsByEcId'),
    queryTaskCheckoutId: (inspectionNo: string) =>
      common.get<{ inspectionNo: string }, { id?: string }>('/queryTaskCheckoutId/{inspectionNo}')({ inspectionNo }),

    // Orders and their lines.
    getNewDate: get<void, string | number>('/basic/getNewDate'),
    purchugGetList: list<OrderLine>('boughtLines', '/purchaseOrderDetail/purchugGetList'),
    vendorQueryOrder: list<OrderLine>('soldLines', '/purchaseOrderDetail/vendorQueryOrder'),
    batchConfirm: put<{ detailId: string; orderNo: string }[]>('/purchaseOrderDetail/batchConfirm'),
    getPurchaseOrders: list<PurchaseOrder>('orders', '/purchaseOrder/getList'),
    // unconfirmed: the path
    getPurchaseOrderInfo: requestByKey<WholeOrder | null>('get', '/purchaseOrder/info/'),
    batchAgreeToPurchase: put<PurchaseOrder[]>('/purchaseOrder/batchAgreeToPurchase'),
    havePermission: requestByKey<{ purchaseOrderApprove?: boolean }>('get', '/purchasePower/havePermission/'),

    // Options and default values for forms.
    getPurchaseTypes: common.get<void, DictionaryEntry[]>('/getListByTypeDataCode/cgType'),
    getStorageCategoryList: get<object, Storage[]>('/basic/getStorageCategoryList'),
    // unconfirmed: the path
    purchasePower: get<void, PurchasePower>('/purchasePower'),
    // unconfirmed: the path
    getMaterials: list<Material>('materials', '/basic/queryItemPage'),
    getPrice: post<{ vendorCode: string; orderDate?: string }, PriceLists>('/purchasePrice/getPrice'),
    updateHandArrivalAndDetail: put<SentArrival, { arrivalNo?: string }>('/purchaseArrival/updateHandArrivalAndDetail'),
    queryPrintTemplateList: post<{ scenesMark: string }, PrintTemplate[]>('/purchaseArrival/queryTemplateList'),
  }
}

export type PurchasingService = ReturnType<typeof createPurchasingService>
