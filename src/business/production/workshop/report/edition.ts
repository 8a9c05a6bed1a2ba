import type { ApiResponse } from '@/api/request'
import type { Rule } from '@/utils/rules'
import type { Worker } from '../../records'
import type { ProductionSettings, WorkshopTask } from '../records'
import type { WorkshopService } from '../service'
import type { TaskReportBasis } from './taskReportBasis'
import type { ReportHead, TaskReport } from './body'
import type { ReportLine } from './lines'
import type { TaskDevice, TaskOutput } from './records'
import type { Shortage } from './shortage'
import type { SharedFieldLists } from './sharedFields'

/** Data of a task from which its report is prepared. */
export interface TaskData {
  service: WorkshopService
  task: WorkshopTask
  settings: ProductionSettings
  output: TaskOutput
  device: TaskDevice
  workers: Worker[]
}

/** Initial values of a report. `Own`: fields of a single edition. */
export interface InitialReport<Own> extends Pick<ReportHead, 'reporters' | 'group'> {
  ownFields: Own
  choices?: Partial<SharedFieldLists>
}

/** Options of vantrel and lumbrisk for reports. */
export interface ReportEdition<Own extends object> {
  begin: (taskData: TaskData) => Promise<InitialReport<Own>>
  /** Query fields for the current shift, and for the quality classes of a product. */
  classAndShiftQuery: (task: WorkshopTask) => { shift: object; classes: object }
  /** Whether products from the middle of a route are not inspected. */
  skipsInspection: (settings: ProductionSettings) => boolean
  /** Whether the warehouse of a line cannot be selected. */
  hasFixedStorage: (line: ReportLine, basis: TaskReportBasis<Own>) => boolean
  /** Rules for a report. The user sees the message of the first one that fails. */
  rules: Rule<TaskReport<Own>>[]
  /** Additional fields of the report, and of its lines. */
  extraReportFields: (report: TaskReport<Own>) => object
  extraLineFields: (report: TaskReport<Own>) => object
  shortageIn: (reply: ApiResponse) => Shortage | undefined
}
