import { request, type RequestOptions } from '@/api/request'
import type {
  ConfirmedReport,
  DayWork,
  GroupReceipt,
  Hours,
  Id,
  NextStation,
  OrderProcess,
  PendingConfirmation,
  Product,
  ProgressStep,
  Quantity,
  Repair,
  ReportRow,
  Staff,
  StationOrder,
  StationReports,
  WageCoefficient,
  WageGroup,
  WageGroupForm,
  WorkFigures,
  WorkOrder,
  WorkshopLines,
} from './records'

/** The fields of a station label that the service needs. */
export interface StationLabel {
  resCode: string
  resDesc: string
  plCode: string
}

/** Request body of a report. */
export interface SentReport extends ReportRow {
  operateNumber: Quantity
  /** Number of the report on this row, starting with 1. */
  operateShowTimes: number
  /** "1": at a scanned station, "2": at a station to which the user is bound. */
  scanCodeFlag: '1' | '2'
}

export interface InspectionRequest {
  productionNo: string
  /** The service spells the name in this way. */
  materialld?: string | null
  materialCode?: string | null
  processId: Id
  checkType: 'firstCheck' | 'patrol'
  checkNum: Quantity
  creatoruserid?: string
}

export interface Confirmation {
  orderCode: string
  id: Id
  confirmNumber: number
  unqualifiedNumber: number
  operateRecordPics: { filePath: string }[]
  assignForm: NextStation | null
  operateRecords: {
    id: Id | null
    operateNumberConfirm: Quantity
    operateUnqualifiedNumber: Quantity
    stationCode?: string | null
    stationId?: Id | null
    stationName?: string | null
    operatorAccount: string
    remark?: string | null
  }[]
}

export interface Binding {
  processId: Id
  stationId: Id
}

interface Period {
  startDate: string
  endDate: string
}

type Method = 'get' | 'post' | 'delete'
const call = <Answer>(method: Method, url: string, options: Pick<RequestOptions, 'params' | 'data' | 'options'> = {}) =>
  request<Answer>({ url, method, ...options })

const base = '/api/vqlwr'
// The pages show a loading state of their own.
const quiet = { load: false }
const get = <Answer>(path: string, data?: object) => call<Answer | null>('get', base + path, { data, options: quiet })
/** Sends a POST that only reads data, with its parameters in the address. */
const ask = <Answer>(path: string, params?: object) => call<Answer | null>('post', base + path, { params, options: quiet })
const post = <Answer>(path: string, data?: unknown, params?: object) => call<Answer>('post', base + path, { data, params })
const encode = (text: Id) => encodeURIComponent(String(text))

/** The older service for work reports. It is the same for all editions. */
export const workReports = {
  // Orders.
  getOrder: (sn: string) => get<WorkOrder>('/WorkOrders/infoBySn', { sn }),
  /** Finds orders whose number contains the text. */
  findOrders: (sn: string) => get<WorkOrder[]>('/WorkOrders/infoBySnFuzzy', { sn }),
  getOrdersInProgress: () => get<WorkOrder[]>('/WorkOrders/processing'),
  getProcesses: (orderCode: string) => get<OrderProcess[]>(`/WorkOrders/${encode(orderCode)}/processBySn`),
  getProgress: (orderId: Id) => get<ProgressStep[]>(`/WorkOrders/${encode(orderId)}/summary`),
  getStationOrders: (station: StationLabel) =>
    call<StationOrder[] | null>('post', `${base}/WorkOrders/getWorkInfoListByStation`, { data: station, options: quiet }),

  // Reports.
  /** The rows of the steps and stations to which the user is bound. */
  getOwnRows: (workOrderSn: string) => get<ReportRow[]>('/OperateRecords/recordSumByProcessStation', { workOrderSn }),
  bind: (bindings: Binding[]) => post('/OperateRecords', bindings),
  /** The service spells the path in this way. */
  unbind: (binding: Binding & { workOrderSn: string }) =>
    call<unknown>('delete', `${base}/OperateRecords/cancle`, { data: binding }),
  /** `coverAccount`: account of the colleague for whom the user reports. */
  report: (row: SentReport, workOrderSn: string, coverAccount = '') =>
    post('/OperateRecords/submitOperate', [row], { workOrderSn, coverAccount }),
  withdraw: (operateRecordId: Id) => post('/OperateRecords/cancelOperate', undefined, { operateRecordId }),
  requestInspection: (body: InspectionRequest) => post('/OperateRecords/createForFirstPatrol', body),
  getStaff: () => call<{ list?: Staff[] | null } | null>('get', '/api/permission/Users/All', { options: quiet }),

  // Confirmation of reports.
  getPending: () => get<PendingConfirmation[]>('/OperateRecords/getTodoList'),
  getReports: (workOrderProcessId: Id) => get<StationReports[]>('/OperateRecords/confirmInfo', { workOrderProcessId }),
  /** The message of the reply tells whether there is a next step. */
  getNextStations: (processCode: string, workOrderId: Id) =>
    call<{ stationList?: NextStation[] | null } | null>('post', `${base}/OperateRecords/getStationByProcessCodesForConfirm`, {
      data: { processCode, workOrderId },
      options: quiet,
    }),
  confirm: (confirmation: Confirmation) => post('/OperateRecords/confirm', confirmation),

  // Repairs of bad pieces.
  getConfirmedReports: () => get<ConfirmedReport[]>('/OperateRecords/getOperateRecordList'),
  getRepairs: (operateConfirmId: Id, workOrderProcessId: Id) =>
    get<Repair[]>('/OperateRecords/getOperateUnqualifiedList', { operateConfirmId, workOrderProcessId }),
  repair: (repair: Repair & { operateConfirmId: Id; workOrderProcessId: Id }) =>
    post('/OperateRecords/operateUnqualified', repair),

  // Hours and wages.
  /** All workshops, which the service returns for a blank code. */
  getWorkshops: () => get<WorkshopLines[]>('/Wage/order/workshopCell/list', { woWorkShopCode: ' ' }),
  getHours: (date: string, productLineId: Id) => ask<Hours[]>('/Wage/timeDdurationRecord', { date, productLineId, type: 1 }),
  saveHours: (date: string, hours: Pick<Hours, 'timeDuration' | 'userAccount'>[]) =>
    post(`/Wage/saveTimeDdurationRecord/${encode(date)}`, { wageTimeDurationRecordCrForms: hours }),
  getWageGroups: () => get<{ list?: WageGroup[] | null }>('/wage_comb/getList', { currentPage: 1, pageSize: 2000 }),
  getWageGroup: (combInfoId: Id) => get<WageGroupForm>('/wage_comb/combDetail', { combInfoId }),
  // unconfirmed: the field name of the coefficients
  saveWageGroup: (group: WageGroupForm & { userWagesList?: WageCoefficient[] }) => post('/wage_comb/addCombInfo', group),
  getCoefficients: (userAccounts: string[], combId: Id) =>
    get<WageCoefficient[]>('/wage_comb/getUserCoefficient', { userAccounts: userAccounts.join(), combId }),

  // Stock receipts of the wage groups of today.
  getGroupsOfToday: () => ask<WageGroup[]>('/WageCombInfo/getCurrentDayList'),
  getGroupHours: (combId: Id) => ask<Hours[]>('/WageCombInfo/getWageDurationRecordByCombId', { combId }),
  getGroupReceipts: (combId: Id) => ask<GroupReceipt[]>('/WageCombInfo/getWageCombReceiptByCombId', { combId }),
  saveGroupReceipts: (body: { combId: Id; productList: (Omit<GroupReceipt, 'id'> & { wageCombReceiptId?: Id })[] }) =>
    post('/WageCombInfo/saveWageSettlement', body),
  findProducts: (itemNameCode: string) =>
    call<{ list?: Product[] | null } | null>('post', `${base}/WorkOrders/getItemInfo`, {
      data: { itemNameCode, currentPage: 1, pageSize: 2000 },
      options: quiet,
    }),

  // The work account.
  getFiguresByUser: (period: Period) => get<WorkFigures[]>('/OperateRecords/summary/groupByUser', period),
  getCountsByDate: (query: Period & { account: string }) => get<WorkFigures[]>('/OperateRecords/summary/countingByDate', query),
  getWagesByDate: (query: Period & { account: string }) => get<WorkFigures[]>('/OperateRecords/summary/salaryByDate', query),
  /** The user's own output on one day. */
  // unconfirmed: the path
  getOwnFigures: (date: string) => get<DayWork[]>('/OperateRecords/summary/self', { date }),
  /** All people who can report work. */
  getReporters: (tenant: string) =>
    call<Staff[] | null>('get', `/api/permission/Users/list/${encode(tenant)}/wrReporter`, { options: quiet }),
}
