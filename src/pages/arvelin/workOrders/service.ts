import { workOrders } from '@/business/workOrders/service'
import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type { ProcessReport, ProcessStation, Workshop } from '@/business/workOrders/records'
import type {
  AllocationProcessRecord,
  Device,
  Item,
  ListedItem,
  NoOrderReport,
  NoOrderReportQuery,
  ProductLine,
  ProductProperty,
  ProductRouting,
  RelatedProcess,
  RelatedWorker,
  SalesLine,
} from './records'

type Rows<Row> = { list?: Row[] | null; total?: number } | null

/** Query for the steps of a product by its routing. For the line of a sales order, it also contains that line. */
export interface RelatedStepQuery {
  itemCode: string
  routeCode: string
  opCode: string
  workOrderType: number
  omProductindex?: number | string
}

// The pages show their own loading state, so these calls show no loading indicator.
const quiet = { options: { load: false } }
// unconfirmed: all paths
const { get, post } = endpoints('/wm/kzrWmNoOrderReport/', 'gatewayApi')
/** Products and lines of sales orders come from the service for outsourced processing. */
const products = endpoints('/api/kzrcsto/work-procedure/')

/** Service for work orders. The calls that only arvelin has are mostly for reports without a work order. */
export const arvelinWorkOrders = {
  ...workOrders,

  // Products and sales order lines to report on.
  queryListItemInfoPage: products.post<PageRequest & { keyword: string; categorysCode?: string }, Rows<ListedItem>>(
    'queryListItemInfoPage',
    quiet,
  ),
  pageListWorkOrderProduct: products.post<PageRequest & { customKeyword: string; workOrderType: 3 }, Rows<SalesLine>>(
    'pageListWorkOrderProduct',
    quiet,
  ),
  /** Returns null if the code belongs to no material. */
  getMaterialInfo: get<{ materialCode: string }, Item | null>('queryMaterialInfo'),
  getRouting: post<{ itemCode: string; workOrderType: number; omProductindex?: number | string }, ProductRouting | null>(
    'queryRouting',
    quiet,
  ),

  // Places and devices of production.
  getListWorkShops: get<void, Workshop[] | null>('queryListWorkShops', quiet),
  getProductLine: get<{ workshopCode: string }, ProductLine[] | null>('queryProductLineList', quiet),
  getStations: post<{ processCode: string; workOrderType: number; productLineCode: string }, ProcessStation[] | null>(
    'queryStationList',
    quiet,
  ),
  getDeviceSelect: post<object, Device[] | null>('queryDeviceSelect', quiet),

  /** The first entry contains the properties of the product. */
  queryMdItemList: post<{ itemCode: string; groupType: '2' }, { productPropertyList?: ProductProperty[] | null }[] | null>(
    'queryMdItemList',
    quiet,
  ),

  // Related steps and workers, who are also paid for a report.
  queryListByItemInfo: post<RelatedStepQuery, RelatedProcess[] | null>('queryListByItemInfo', quiet),
  queryAccountList: post<{ opCode: string; workshopCode: string }, RelatedWorker[] | null>('queryAccountList', quiet),
  /** Steps of an order in the order of the work, with the workers who have reported on them. */
  queryProcessRecordByOrderCode: post<{ orderCode: string; nameAndProcessName?: string }, AllocationProcessRecord[] | null>(
    'queryProcessRecordByOrderCode',
    quiet,
  ),

  reportWithoutOrder: post<NoOrderReport>('insertReport'),
  getProcessRecord: post<NoOrderReportQuery, Rows<ProcessReport>>('queryProcessRecordList', quiet),
}
