import type { Quantity } from '../../records'
import type { Shift } from '../../report/classes/service'
import { mayBeShort, quiet, type Calls, type OfTask } from '../calls'
import type { OutputClass, SavedReport, TaskDevice, TaskOutput } from './records'

/** A team of workers. */ // unconfirmed
export interface Group {
  groupCode: string
  groupName: string
}

/** A part of a production line. */
export interface WorkCell {
  plCode: string
  plDesc?: string
}

/** What is asked of each product. Its workshop goes by two names. */
interface ClassesAsked {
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

/** What is asked and sent when a task is reported. */
export const reportCalls = ({ basic, reports }: Calls) => ({
  getCurrentShift: basic.post<
    { processCode?: string; workShopCode?: string; factoryCode?: string },
    (Shift & { reportDate?: string }) | null
  >('/queryCurrentShiftInfo', quiet),
  // What follows is unconfirmed.
  getOutput: reports.post<OfTask, TaskOutput | null>('/getProcessOutputMaterial', quiet),
  /** By the codes of the products. */
  getOutputClasses: reports.post<ClassesAsked[], Record<string, OutputClass[] | null> | null>('/batchGetQualityData', quiet),
  /** Nothing, or false: it is in the middle of its route. */
  isLastOfRoute: reports.post<OfTask>('/checkProcess', quiet),
  getTaskDevice: reports.post<OfTask, TaskDevice | null>('/queryDeviceInfo', quiet),
  getGroups: reports.get<void, Group[] | null>('/getGroupList', quiet),
  getGroupOf: reports.post<
    { employeeNo: string; currentPage: 1; pageNo: 1; pageSize: 20 },
    { list?: Partial<Group>[] | null } | null
  >('/queryUserList', { options: { load: false, silent: true } }),
  getWorkCells: reports.post<{ status: 'Y'; workshopCode?: string }, WorkCell[] | null>('/getWorkCellList', quiet),
  getOwnWorkCells: reports.post<{ workshopCode?: string }, WorkCell[] | null>('/getUserWorkCellList', quiet),
  /** Refuses what may not be reported. */
  checkCommit: reports.post<CommitItem[]>('/checkCommit'),
  submitReport: reports.post<object, SavedReport>('/submitReport', mayBeShort),
  /** Each worker reports what he has made. */
  submitReportBatch: reports.post<object, SavedReport>('/submitReportBatch', mayBeShort),
})
