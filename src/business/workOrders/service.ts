import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type {
  OrderInspection,
  OwnReport,
  ProcessReport,
  ReportingUser,
  ReportOfSeveral,
  OrderReportQuery,
  ReportTotals,
  ReportUnit,
  SalesOrder,
  SalesOrderLine,
  StaffWage,
  StockRequest,
  WageInfo,
  WorkCell,
  WorkOrder,
  WorkOrderProcess,
  WorkOrderReport,
  Workshop,
} from './records'

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

/** Query of the order list. */
export interface OrderQuery {
  productionUnitCode: string
  orderStatus: number | ''
  workShopCode: string
  planStartTime: string
  planEndTime: string
  keyword: string
  sidx: '' | 'planStartTime' | 'planEndTime' | 'createTime'
  /** "desending" is the spelling of the service. */
  sort: '' | 'desending' | 'ascending'
  /** 1: only orders with reports. */
  hasRecord?: 1
}

/** A period of reports: by the day of the work, or by the day of the report. */
export type PeriodQuery = { startTime: string; endTime: string } | { createStartTime: string; createEndTime: string }

interface OrderKey {
  orderCode: string
}

// The pages have their own loading indicator.
export const quiet = { options: { load: false } }
const { get, post } = endpoints('/wm', 'gatewayApi')

/** The work order service of all editions. unconfirmed: the paths, unless a comment says otherwise. */
export const workOrders = {
  getOrderList: post<OrderQuery & PageRequest, Rows<WorkOrder> | null>('/kzrWmWorkOrder/queryPage', quiet),
  getWorkShop: get<void, Workshop[] | null>('/kzrWmWorkOrder/queryWorkShopList', quiet),
  getWorkCell: get<void, WorkCell[] | null>('/kzrWmWorkOrder/queryWorkCellList', quiet),

  // One order.
  getOrder: get<OrderKey, WorkOrder | null>('/kzrWmWorkOrder/queryOrderDetail', quiet),
  getInspections: get<OrderKey, OrderInspection[] | null>('/kzrWmWorkOrder/queryInspectionList', quiet),
  getProcesses: get<OrderKey, WorkOrderProcess[] | null>('/kzrWmWorkOrder/queryProcessList', quiet),
  /** Like `getProcesses`, for calls that the user has not asked for: a failure does not replace the last message. */
  getProcessesQuietly: get<OrderKey, WorkOrderProcess[] | null>('/kzrWmWorkOrder/queryProcessList', {
    options: { load: false, silent: true },
  }),
  changeStatus: post<OrderKey & { orderStatus: number }>('/kzrWmWorkOrder/changeStatus'),
  firstInspection: post<string[]>('/kzrWmWorkOrder/firstInspection'),
  /** The path is confirmed. */
  lastInspection: post<string[]>('/kzrWmWorkOrder/finalInspection'),
  /** Creates an order from another one, and answers with its number. */
  derive: post<OrderKey, string | null>('/kzrWmWorkOrder/deriveOrder'),
  /** Stores a new sequence of the steps. */
  sortProcesses: post<OrderKey & { processIdList: (number | string)[] }>('/kzrWmWorkOrder/sortProcessList'),

  // Reports.
  getRecordList: post<OrderReportQuery, Rows<ProcessReport> | null>('/kzrWmWorkOrderOperateRecord/queryRecordList', quiet),
  approveRecords: post<{ idList: (number | string)[] }>('/kzrWmWorkOrderOperateRecord/approveRecordList'),
  cancelRecord: post<{ id: number | string; workOrderType?: number | string }>('/kzrWmWorkOrderOperateRecord/cancelRecord'),
  getReportRecord: post<PeriodQuery & PageRequest & { recodeStatus?: number[] }, Rows<OwnReport> | null>(
    '/kzrWmWorkOrderOperateRecord/queryReportRecordPage',
    quiet,
  ),
  getRecordTotal: post<PeriodQuery, ReportTotals | null>('/kzrWmWorkOrderOperateRecord/queryReportRecordTotal', quiet),
  /** The path is confirmed. */
  getStaffWages: post<
    { createStartTime: string; createEndTime: string; repAccountList: string[] } & PageRequest,
    (Rows<StaffWage> & { totalPages?: number }) | null
  >('/kzrWmWorkOrderOperateRecord/queryRepRecordAccountWagePage', quiet),

  // Data for the report form.
  getUnitsByItemCodes: post<{ itemCodes: string[]; status: 'Y' }, ReportUnit[] | null>(
    '/kzrWmWorkOrderReport/queryUnitsByItemCodes',
    quiet,
  ),
  getUserList: post<{ workShopCode?: string }, ReportingUser[] | null>('/kzrWmWorkOrderReport/queryReportingUserList', quiet),
  getReasonList: get<void, string[] | null>('/kzrWmWorkOrderReport/queryReasonList', quiet),
  getTimeDiff: post<{ startTime: string; endTime: string; type: 1; scale: 1 }, { diff?: number | string } | null>(
    '/kzrWmWorkOrderReport/queryTimeDiff',
    quiet,
  ),
  getPrices: post<{ orderCode: string; processCode: string; repWorkAccount: string; stationCode: string }, WageInfo | null>(
    '/kzrWmWorkOrderReport/queryWageInfo',
    quiet,
  ),
  /** Stores all reports or none. */
  report: post<(WorkOrderReport | ReportOfSeveral)[]>('/kzrWmWorkOrderReport/insertReportList'),

  // Requests to the warehouse.
  getStockOutList: post<{ keyWord: string } & PageRequest, Rows<StockRequest> | null>('/kzrWmStockOut/queryPickingPage', quiet),
  getStockInList: post<{ keyWord: string } & PageRequest, Rows<StockRequest> | null>('/kzrWmStockIn/queryWarehousingPage', quiet),

  // Progress of sales orders.
  getSalesOrders: post<{ keyword: string } & PageRequest, Rows<SalesOrder> | null>('/kzrWmOrderProcess/queryOrderPage', quiet),
  getSalesLines: post<{ omOrderExact: string } & PageRequest, Rows<SalesOrderLine> | null>(
    '/kzrWmOrderProcess/queryOrderLinePage',
    quiet,
  ),
  /** The work orders of a sales order line. */
  getOrdersOfLine: post<{ orderLine: number | string } & PageRequest, Rows<WorkOrder> | null>(
    '/kzrWmOrderProcess/queryProgressPage',
    quiet,
  ),
}
