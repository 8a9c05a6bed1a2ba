import { workOrders } from '@/business/workOrders/service'
import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import type { ProcessReport, ProcessStation, Workshop } from '@/business/workOrders/records'
import type {
  AllocationProcessRecord,
  Device,
  Item,
  ListedItem,
  NoOrderReport,
  NoOrderReportsAsked,
  ProductLine,
  ProductProperty,
  ProductRouting,
  RelatedProcess,
  RelatedWorker,
  SalesLine,
} from './records'

type Rows<Row> = { list?: Row[] | null; total?: number } | null

/** The steps of a product: from its routing, for the line of a sales order with that line. */
export interface RelatedAsked {
  itemCode: string
  routeCode: string
  opCode: string
  workOrderType: number
  omProductindex?: number | string
}

// The pages show by themselves that they wait.
const quiet = { options: { load: false } }
// unconfirmed: all paths
const { get, post } = endpoints('/wm/kzrWmNoOrderReport/', 'gatewayApi')
/** Products and lines of sales orders are listed for outsourced processing too. */
const products = endpoints('/api/kzrcsto/work-procedure/')

/** The work orders of arvelin: what it also asks, most of all for reports without an order. */
export const arvelinWorkOrders = {
  ...workOrders,

  // On what somebody reports without an order.
  queryListItemInfoPage: products.post<PageAsked & { keyword: string; categorysCode?: string }, Rows<ListedItem>>(
    'queryListItemInfoPage',
    quiet,
  ),
  pageListWorkOrderProduct: products.post<PageAsked & { customKeyword: string; workOrderType: 3 }, Rows<SalesLine>>(
    'pageListWorkOrderProduct',
    quiet,
  ),
  /** Nothing for a code that names no material. */
  getMaterialInfo: get<{ materialCode: string }, Item | null>('queryMaterialInfo'),
  getRouting: post<{ itemCode: string; workOrderType: number; omProductindex?: number | string }, ProductRouting | null>(
    'queryRouting',
    quiet,
  ),

  // Where it was made.
  getListWorkShops: get<void, Workshop[] | null>('queryListWorkShops', quiet),
  getProductLine: get<{ workshopCode: string }, ProductLine[] | null>('queryProductLineList', quiet),
  getStations: post<{ processCode: string; workOrderType: number; productLineCode: string }, ProcessStation[] | null>(
    'queryStationList',
    quiet,
  ),
  getDeviceSelect: post<object, Device[] | null>('queryDeviceSelect', quiet),

  /** The first entry speaks of the product. */
  queryMdItemList: post<{ itemCode: string; groupType: '2' }, { productPropertyList?: ProductProperty[] | null }[] | null>(
    'queryMdItemList',
    quiet,
  ),

  // Who also gets something for it.
  queryListByItemInfo: post<RelatedAsked, RelatedProcess[] | null>('queryListByItemInfo', quiet),
  queryAccountList: post<{ opCode: string; workshopCode: string }, RelatedWorker[] | null>('queryAccountList', quiet),
  /** The steps of an order in their order, with those who have reported there. */
  queryProcessRecordByOrderCode: post<{ orderCode: string; nameAndProcessName?: string }, AllocationProcessRecord[] | null>(
    'queryProcessRecordByOrderCode',
    quiet,
  ),

  reportWithoutOrder: post<NoOrderReport>('insertReport'),
  getProcessRecord: post<NoOrderReportsAsked, Rows<ProcessReport>>('queryProcessRecordList', quiet),
}
