import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { DictionaryEntry } from '@/api/account'
import { aside, endpoints, request, type ApiResponse, type RequestOptions } from '@/api/request'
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

/** For whom somebody works who announces deliveries, and where they go. */
interface Supplier {
  vendorCode?: string
  vendorName?: string
  storageCode?: string
  // unconfirmed
  storageName?: string
}

interface Rows<Row> {
  list?: Row[]
  total?: number | { total: number }
}

/** The rows of a page, and how many there are. Some lists count them one level deeper. */
export function rowsOf<Row>({ data }: ApiResponse<Rows<Row> | null>) {
  const total = data?.total
  return { list: data?.list ?? [], total: typeof total === 'object' ? total?.total : total }
}

type ListName = 'arrivals' | 'deliveries' | 'openLines' | 'boughtLines' | 'soldLines' | 'orders' | 'materials'
/** What a list is asked with beside its filters: how it counts pages, and who asks. */
interface PageFields {
  currentPage?: number
  pageNo?: number
  pageFrom?: string
}
type ListFields = (pageNo: number, list: ListName) => PageFields

const askers: Partial<Record<ListName, string>> = { boughtLines: 'purchaser', soldLines: 'vendor', orders: 'purchaseOrder' }
export const classicFields: ListFields = (currentPage, list) => ({
  currentPage,
  ...(askers[list] && { pageFrom: askers[list] }),
})

/** What lists are asked with beside the page. */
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

/** A new delivery note. One that is made of order lines says more of itself. */
export interface NewDelivery extends Omit<ArrivalHead, 'id' | 'vendorCode'> {
  id?: string | null
  vendorCode?: string
  vendorName?: string
  vendorFlag?: 'Y'
  asnType?: 'PO'
  asnStatus?: 'ADD'
}

/** A new arrival of goods that were ordered. Only lumbrisk knows a currency here, and the last two fields. */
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

/** An arrival as it is sent to be stored. Lines of goods that nobody has ordered get their ids then. */
export type SentArrival<Arrival extends PurchaseArrival = PurchaseArrival> = Omit<Arrival, 'purchaseArrivalDetailInfoVOS'> & {
  /** The name of its purchase type. */
  cgTypeName?: string
  purchaseArrivalDetailInfoVOS: (Omit<ArrivalLine, 'id'> & { id?: string })[]
}

/** Goes with a new arrival, or is added to one. */
type NewLines = { arrivalNo: string; shipDate: string; purchaseArrivalDetailInfoVOS: NewArrivalLine[] }

/** The client of an edition: what is bought on the `base` address, what all trades look up on `lookups`. */
export function createPurchasingService(base: string, lookups: string, listFields: ListFields = classicFields) {
  const { get, post, put } = endpoints(base, 'gatewayApi')
  const common = endpoints(lookups, 'gatewayApi')
  /** Calls that name a record at the end of the address, and send nothing. */
  const named =
    <Data = unknown>(method: string, path: string, ending = '') =>
    (key: string, more?: Partial<RequestOptions>) =>
      request<Data>({ url: `${base}${path}${encodeURIComponent(key)}${ending}`, method, serverCenter: 'gatewayApi', ...more })
  const list =
    <Row>(name: ListName, path: string) =>
    ({ pageNo, ...asked }: ListQuery, how?: typeof aside) =>
      post<PageFields & Pick<ListQuery, 'pageSize' | 'searchKey'>, Rows<Row>>(path)(
        { ...listFields(pageNo, name), ...asked },
        how,
      )

  return {
    // The arrivals of the buyer.
    getArrivals: list<PurchaseArrival>('arrivals', '/purchaseArrival/getList'),
    getStatusCount: post<Record<string, never>, StatusCount[]>('/purchaseArrival/getStatusCount'),
    deleteArrival: named('delete', '/purchaseArrival/'),
    getDetailListByArrival: list<OrderLine>('openLines', '/purchaseOrder/getDetailListByArrival'),
    /** The reply names the new arrival behind a comma. */
    createByPurchaseOrder: post<NewArrival>('/purchaseArrival/createByPurchaseOrder'),
    /** Goods that need no inspection go into stock by themselves; nobody waits for it, or hears what became of it. */
    autoStockInByWeb: (arrivalNo: string) =>
      named('get', '/purchaseArrival/autoStockInByWeb/')(arrivalNo, { options: { load: false, silent: true } }),
    /** The answer may leave out the id by which it was asked for. */
    async getPurchaseArrivalDetail(id: string) {
      const reply = await named<PurchaseArrival | null>('get', '/purchaseArrival/info/')(id)
      return { ...reply, data: reply.data && { ...reply.data, id: reply.data.id || id } }
    },
    createByPurchaseArrivalOrder: post<NewLines>('/purchaseArrivalDetail/createByPurchaseOrder'),
    deleteLine: named('delete', '/purchaseArrivalDetail/'),
    updateArrivalAndDetail: put<SentArrival>('/purchaseArrival/updateArrivalAndDetail'),
    nullify: named('put', '/purchaseArrival/changeStatus/', '&nullify'),
    getCensorshipInfo: post<string[], InspectionLine[]>('/purchaseArrival/getCensorshipInfo'),
    censorshipArrivalDetail: post<(InspectionLine & { isChecked: boolean })[]>('/purchaseArrival/censorshipArrivalDetail'),

    // The delivery notes of the supplier.
    // unconfirmed
    getDeliveries: list<PurchaseArrival>('deliveries', '/purchaseArrival/vendor/getList'),
    // unconfirmed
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
    /** Its id may be missing: only the list of the notes is sure to say it. */
    getDelivery: named<(PurchaseArrival & Partial<ArrivalHead>) | null>('get', '/purchaseArrival/vendor/'),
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
    // unconfirmed
    getPurchaseOrderInfo: named<WholeOrder | null>('get', '/purchaseOrder/info/'),
    batchAgreeToPurchase: put<PurchaseOrder[]>('/purchaseOrder/batchAgreeToPurchase'),
    havePermission: named<{ purchaseOrderApprove?: boolean }>('get', '/purchasePower/havePermission/'),

    // What forms are filled in with.
    getPurchaseTypes: common.get<void, DictionaryEntry[]>('/getListByTypeDataCode/cgType'),
    getStorageCategoryList: get<object, Storage[]>('/basic/getStorageCategoryList'),
    // unconfirmed
    purchasePower: get<void, PurchasePower>('/purchasePower'),
    // unconfirmed
    getMaterials: list<Material>('materials', '/basic/queryItemPage'),
    getPrice: post<{ vendorCode: string; orderDate?: string }, PriceLists>('/purchasePrice/getPrice'),
    updateHandArrivalAndDetail: put<SentArrival, { arrivalNo?: string }>('/purchaseArrival/updateHandArrivalAndDetail'),
    queryPrintTemplateList: post<{ scenesMark: string }, PrintTemplate[]>('/purchaseArrival/queryTemplateList'),
  }
}

export type PurchasingService = ReturnType<typeof createPurchasingService>
