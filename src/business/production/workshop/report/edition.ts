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
import type { ToldChoices } from './told'

/** What is known of a task before its report begins. */
export interface Found {
  service: WorkshopService
  task: WorkshopTask
  settings: ProductionSettings
  output: TaskOutput
  device: TaskDevice
  workers: Worker[]
}

/** What a report begins with. `Own`: what only one edition says of it. */
export interface Beginning<Own> extends Pick<ReportHead, 'reporters' | 'group'> {
  own: Own
  choices?: Partial<ToldChoices>
}

/** What vantrel and lumbrisk do in their own way when a task is reported. */
export interface ReportEdition<Own extends object> {
  begin: (found: Found) => Promise<Beginning<Own>>
  /** What the service wants to know about the task, to tell the present shift and the classes of quality of a product. */
  asked: (task: WorkshopTask) => { shift: object; classes: object }
  /** What is made in the middle of a route is not inspected. */
  skipsInspection: (settings: ProductionSettings) => boolean
  /** Whether nobody chooses where a class of quality lies. */
  hasFixedStorage: (line: ReportLine, basis: TaskReportBasis<Own>) => boolean
  /** What a report has to keep to, in the order of the messages. */
  rules: Rule<TaskReport<Own>>[]
  /** What the service is also told of the report, and of each of its lines. */
  told: (report: TaskReport<Own>) => object
  toldOfLines: (report: TaskReport<Own>) => object
  shortageIn: (reply: ApiResponse) => Shortage | undefined
}
