import type { Quantity } from '../../records'
import type { Shift } from '../../report/classes/service'
import { acceptsShortage, quiet, type Calls, type OfTask } from '../calls'
import type { OutputClass, SavedReport, TaskDevice, TaskOutput } from './records'

/** A group of workers. */ // unconfirmed: whether the list of groups has these fields
export interface Group {
  groupCode: string
  groupName: string
}

/** A part of a production line. */
export interface WorkCell {
  plCode: string
  plDesc?: string
}

/** Query for the quality classes of a product. The code of the workshop has two names. */
interface ClassQuery {
  matCode: string
  opCode?: string
  workShopCode?: string
  workshopCode?: string
  orderCode?: string
  productionOrderCode?: string
}

export interface CommitItem extends OfTask {
  processCode?: string
  orderCode?: string
  productCode: string
  repNum: Quantity
  repSubNum: Quantity
}

/** Calls to report a task. */
export const reportCalls = ({ basic, reports }: Calls) => ({
  getCurrentShift: basic.post<
    { processCode?: string; workShopCode?: string; factoryCode?: string },
    (Shift & { reportDate?: string }) | null
  >('/queryCurrentShiftInfo', quiet),
  // unconfirmed: the paths below
  getOutput: reports.post<OfTask, TaskOutput | null>('/getProcessOutputMaterial', quiet),
  /** Quality classes by product code. */
  getOutputClasses: reports.post<ClassQuery[], Record<string, OutputClass[] | null> | null>('/batchGetQualityData', quiet),
  /** Whether the process is the last of its route. Empty or false if not. */
  isLastOfRoute: reports.post<OfTask>('/checkProcess', quiet),
  getTaskDevice: reports.post<OfTask, TaskDevice | null>('/queryDeviceInfo', quiet),
  getGroups: reports.get<void, Group[] | null>('/getGroupList', quiet),
  getGroupOf: reports.post<
    { employeeNo: string; currentPage: 1; pageNo: 1; pageSize: 20 },
    { list?: Partial<Group>[] | null } | null
  >('/queryUserList', { options: { load: false, silent: true } }),
  getWorkCells: reports.post<{ status: 'Y'; workshopCode?: string }, WorkCell[] | null>('/getWorkCellList', quiet),
  getOwnWorkCells: reports.post<{ workshopCode?: string }, WorkCell[] | null>('/getUserWorkCellList', quiet),
  /** Fails if the report is not allowed. */
  checkCommit: reports.post<CommitItem[]>('/checkCommit'),
  submitReport: reports.post<object, SavedReport>('/submitReport', acceptsShortage),
  /** Report with separate quantities for each worker. */
  submitReportBatch: reports.post<object, SavedReport>('/submitReportBatch', acceptsShortage),
})
