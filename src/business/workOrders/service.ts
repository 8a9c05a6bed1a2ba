import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import type {
  OrderInspection,
  OwnReport,
  ProcessReport,
  ReportingUser,
  ReportOfSeveral,
  ReportsAsked,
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

/** Which orders are listed. */
export interface OrderQuery {
  productionUnitCode: string
  orderStatus: number | ''
  workShopCode: string
  planStartTime: string
  planEndTime: string
  keyword: string
  sidx: '' | 'planStartTime' | 'planEndTime' | 'createTime'
  /** Spelt as the service reads it. */
  sort: '' | 'desending' | 'ascending'
  /** 1: only those on which somebody has reported. */
  hasRecord?: 1
}

/** The days from which reports count: by the day of the work, or by that of the report. */
export type PeriodAsked = { startTime: string; endTime: string } | { createStartTime: string; createEndTime: string }

interface OfOrder {
  orderCode: string
}

// The pages show by themselves that they wait.
export const quiet = { options: { load: false } }
const { get, post } = endpoints('/wm', 'gatewayApi')

/** The work orders of all editions. Where no comment says otherwise, the paths are unconfirmed. */
export const workOrders = {
  getOrderList: post<OrderQuery & PageAsked, Rows<WorkOrder> | null>('/kzrWmWorkOrder/queryPage', quiet),
  getWorkShop: get<void, Workshop[] | null>('/kzrWmWorkOrder/queryWorkShopList', quiet),
  getWorkCell: get<void, WorkCell[] | null>('/kzrWmWorkOrder/queryWorkCellList', quiet),

  // One order.
  getOrder: get<OfOrder, WorkOrder | null>('/kzrWmWorkOrder/queryOrderDetail', quiet),
  getInspections: get<OfOrder, OrderInspection[] | null>('/kzrWmWorkOrder/queryInspectionList', quiet),
  getProcesses: get<OfOrder, WorkOrderProcess[] | null>('/kzrWmWorkOrder/queryProcessList', quiet),
  /** The same for a page that asks by itself: what the user was told last stays the last word. */
  getProcessesQuietly: get<OfOrder, WorkOrderProcess[] | null>('/kzrWmWorkOrder/queryProcessList', {
    options: { load: false, silent: true },
  }),
  changeStatus: post<OfOrder & { orderStatus: number }>('/kzrWmWorkOrder/changeStatus'),
  firstInspection: post<string[]>('/kzrWmWorkOrder/firstInspection'),
  /** Confirmed. */
  lastInspection: post<string[]>('/kzrWmWorkOrder/finalInspection'),
  /** Answers with the number of the new order. */
  derive: post<OfOrder, string | null>('/kzrWmWorkOrder/deriveOrder'),
  /** The steps in their new order. */
  sortProcesses: post<OfOrder & { processIdList: (number | string)[] }>('/kzrWmWorkOrder/sortProcessList'),

  // What was reported.
  getRecordList: post<ReportsAsked, Rows<ProcessReport> | null>('/kzrWmWorkOrderOperateRecord/queryRecordList', quiet),
  approveRecords: post<{ idList: (number | string)[] }>('/kzrWmWorkOrderOperateRecord/approveRecordList'),
  cancelRecord: post<{ id: number | string; workOrderType?: number | string }>('/kzrWmWorkOrderOperateRecord/cancelRecord'),
  getReportRecord: post<PeriodAsked & PageAsked & { recodeStatus?: number[] }, Rows<OwnReport> | null>(
    '/kzrWmWorkOrderOperateRecord/queryReportRecordPage',
    quiet,
  ),
  getRecordTotal: post<PeriodAsked, ReportTotals | null>('/kzrWmWorkOrderOperateRecord/queryReportRecordTotal', quiet),
  /** Confirmed. */
  getStaffWages: post<
    { createStartTime: string; createEndTime: string; repAccountList: string[] } & PageAsked,
    (Rows<StaffWage> & { totalPages?: number }) | null
  >('/kzrWmWorkOrderOperateRecord/queryRepRecordAccountWagePage', quiet),

  // What a report is filled in with.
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
  /** All of them are taken, or none. */
  report: post<(WorkOrderReport | ReportOfSeveral)[]>('/kzrWmWorkOrderReport/insertReportList'),

  // What an order needs from the warehouse, and hands over to it.
  getStockOutList: post<{ keyWord: string } & PageAsked, Rows<StockRequest> | null>('/kzrWmStockOut/queryPickingPage', quiet),
  getStockInList: post<{ keyWord: string } & PageAsked, Rows<StockRequest> | null>('/kzrWmStockIn/queryWarehousingPage', quiet),

  // How far sales orders have come.
  getSalesOrders: post<{ keyword: string } & PageAsked, Rows<SalesOrder> | null>('/kzrWmOrderProcess/queryOrderPage', quiet),
  getSalesLines: post<{ omOrderExact: string } & PageAsked, Rows<SalesOrderLine> | null>(
    '/kzrWmOrderProcess/queryOrderLinePage',
    quiet,
  ),
  /** The work orders of a line. */
  getOrdersOfLine: post<{ orderLine: number | string } & PageAsked, Rows<WorkOrder> | null>(
    '/kzrWmOrderProcess/queryProgressPage',
    quiet,
  ),
}
