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

/** The label of a station, as far as the service wants it. */
export interface StationLabel {
  resCode: string
  resDesc: string
  plCode: string
}

/** A row as it is reported. */
export interface SentReport extends ReportRow {
  operateNumber: Quantity
  /** Which report of the row it is. */
  operateShowTimes: number
  /** "1": at a scanned station, "2": at one that the user has bound himself to. */
  scanCodeFlag: '1' | '2'
}

export interface InspectionRequest {
  productionNo: string
  /** Spelt as the service reads it. */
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
const call = <Answer>(method: Method, url: string, sent: Pick<RequestOptions, 'params' | 'data' | 'options'> = {}) =>
  request<Answer>({ url, method, ...sent })

const base = '/api/vqlwr'
// The pages show by themselves that they wait.
const quiet = { load: false }
const get = <Answer>(path: string, data?: object) => call<Answer | null>('get', base + path, { data, options: quiet })
/** For calls that only ask, with all they need in the address. */
const ask = <Answer>(path: string, params?: object) => call<Answer | null>('post', base + path, { params, options: quiet })
const post = <Answer>(path: string, data?: unknown, params?: object) => call<Answer>('post', base + path, { data, params })
const word = (text: Id) => encodeURIComponent(String(text))

/** The older service for work reports. It is the same for all editions. */
export const workReports = {
  // Orders.
  getOrder: (sn: string) => get<WorkOrder>('/WorkOrders/infoBySn', { sn }),
  /** Those with the text in their number. */
  findOrders: (sn: string) => get<WorkOrder[]>('/WorkOrders/infoBySnFuzzy', { sn }),
  getOrdersInProgress: () => get<WorkOrder[]>('/WorkOrders/processing'),
  getProcesses: (orderCode: string) => get<OrderProcess[]>(`/WorkOrders/${word(orderCode)}/processBySn`),
  getProgress: (orderId: Id) => get<ProgressStep[]>(`/WorkOrders/${word(orderId)}/summary`),
  getStationOrders: (station: StationLabel) =>
    call<StationOrder[] | null>('post', `${base}/WorkOrders/getWorkInfoListByStation`, { data: station, options: quiet }),

  // Reports.
  /** The steps and stations to which the user has bound himself, with what he can report there. */
  getOwnRows: (workOrderSn: string) => get<ReportRow[]>('/OperateRecords/recordSumByProcessStation', { workOrderSn }),
  bind: (bindings: Binding[]) => post('/OperateRecords', bindings),
  /** Spelt as the service reads it. */
  unbind: (binding: Binding & { workOrderSn: string }) =>
    call<unknown>('delete', `${base}/OperateRecords/cancle`, { data: binding }),
  /** `coverAccount`: for whom, if not for himself. */
  report: (row: SentReport, workOrderSn: string, coverAccount = '') =>
    post('/OperateRecords/submitOperate', [row], { workOrderSn, coverAccount }),
  withdraw: (operateRecordId: Id) => post('/OperateRecords/cancelOperate', undefined, { operateRecordId }),
  requestInspection: (asked: InspectionRequest) => post('/OperateRecords/createForFirstPatrol', asked),
  getStaff: () => call<{ list?: Staff[] | null } | null>('get', '/api/permission/Users/All', { options: quiet }),

  // Their confirmation.
  getPending: () => get<PendingConfirmation[]>('/OperateRecords/getTodoList'),
  getReports: (workOrderProcessId: Id) => get<StationReports[]>('/OperateRecords/confirmInfo', { workOrderProcessId }),
  /** The message says whether there is a next step at all. */
  getNextStations: (processCode: string, workOrderId: Id) =>
    call<{ stationList?: NextStation[] | null } | null>('post', `${base}/OperateRecords/getStationByProcessCodesForConfirm`, {
      data: { processCode, workOrderId },
      options: quiet,
    }),
  confirm: (confirmation: Confirmation) => post('/OperateRecords/confirm', confirmation),

  // What became of bad pieces.
  getConfirmedReports: () => get<ConfirmedReport[]>('/OperateRecords/getOperateRecordList'),
  getRepairs: (operateConfirmId: Id, workOrderProcessId: Id) =>
    get<Repair[]>('/OperateRecords/getOperateUnqualifiedList', { operateConfirmId, workOrderProcessId }),
  repair: (repair: Repair & { operateConfirmId: Id; workOrderProcessId: Id }) =>
    post('/OperateRecords/operateUnqualified', repair),

  // Hours and wages.
  /** All workshops, for which the service wants a blank. */
  getWorkshops: () => get<WorkshopLines[]>('/Wage/order/workshopCell/list', { woWorkShopCode: ' ' }),
  getHours: (date: string, productLineId: Id) => ask<Hours[]>('/Wage/timeDdurationRecord', { date, productLineId, type: 1 }),
  saveHours: (date: string, hours: Pick<Hours, 'timeDuration' | 'userAccount'>[]) =>
    post(`/Wage/saveTimeDdurationRecord/${word(date)}`, { wageTimeDurationRecordCrForms: hours }),
  getWageGroups: () => get<{ list?: WageGroup[] | null }>('/wage_comb/getList', { currentPage: 1, pageSize: 2000 }),
  getWageGroup: (combInfoId: Id) => get<WageGroupForm>('/wage_comb/combDetail', { combInfoId }),
  // unconfirmed: under which name the coefficients go along
  saveWageGroup: (group: WageGroupForm & { userWagesList?: WageCoefficient[] }) => post('/wage_comb/addCombInfo', group),
  getCoefficients: (userAccounts: string[], combId: Id) =>
    get<WageCoefficient[]>('/wage_comb/getUserCoefficient', { userAccounts: userAccounts.join(), combId }),

  // What the groups of today put into stock.
  getGroupsOfToday: () => ask<WageGroup[]>('/WageCombInfo/getCurrentDayList'),
  getGroupHours: (combId: Id) => ask<Hours[]>('/WageCombInfo/getWageDurationRecordByCombId', { combId }),
  getGroupReceipts: (combId: Id) => ask<GroupReceipt[]>('/WageCombInfo/getWageCombReceiptByCombId', { combId }),
  saveGroupReceipts: (sent: { combId: Id; productList: (Omit<GroupReceipt, 'id'> & { wageCombReceiptId?: Id })[] }) =>
    post('/WageCombInfo/saveWageSettlement', sent),
  findProducts: (itemNameCode: string) =>
    call<{ list?: Product[] | null } | null>('post', `${base}/WorkOrders/getItemInfo`, {
      data: { itemNameCode, currentPage: 1, pageSize: 2000 },
      options: quiet,
    }),

  // The work account.
  getFiguresByUser: (period: Period) => get<WorkFigures[]>('/OperateRecords/summary/groupByUser', period),
  getCountsByDate: (asked: Period & { account: string }) => get<WorkFigures[]>('/OperateRecords/summary/countingByDate', asked),
  getWagesByDate: (asked: Period & { account: string }) => get<WorkFigures[]>('/OperateRecords/summary/salaryByDate', asked),
  /** What the user has done on a day. */
  // unconfirmed
  getOwnFigures: (date: string) => get<DayWork[]>('/OperateRecords/summary/self', { date }),
  /** Who reports at all. */
  getReporters: (tenant: string) =>
    call<Staff[] | null>('get', `/api/permission/Users/list/${word(tenant)}/wrReporter`, { options: quiet }),
}
