import { pageLink } from '@/kit/pages/link'
import type { Device, Mould, ReportedBatch, ReportedMaterial, ReportMode } from './records'

/** Pages on which the device and the mould for a task are selected. */
export const deviceChoice = pageLink<object, Device>('../productionTask/productEquipment', 'meEquipmentData')
export const mouldChoice = pageLink<object, Mould>('../productionTask/machineTooling', 'meMouldData')

/** Address of the task detail page, relative to the lists of production. */
export const taskPage = '../productionReport/taskDetailInfo'

/**
 * The page with the steps of a task. `below`: number of pages between this page and the task list, "1" if opened from the task
 * detail. `batch`: scanned batch that led to the task and is fed to it.
 */
export const taskSteps = pageLink<{ code: string; below?: string; batch?: string }>('../productionReport/productionStep', '', {
  code: true,
})

/** Result of a report that was just sent. */
export interface Report {
  productionOrderCode: string
  processCode?: string
  /** Name of the reporter. Of several reporters, all names joined by ",", or empty in reports with fixed quality classes. */
  reporter: string
  reportTime: string
  /** "1": the products went to a full inspection. "0": they went into stock. */
  isChecked: string
  mode?: ReportMode
  /** Only quondel: id of the reported work step. */
  workStepId?: string
  /** Whether nothing was put into stock, because the next work step or an inspection continues with the products. */
  goesOn?: boolean
  materials: ReportedMaterial[]
  batches: ReportedBatch[]
}
/** Result page of a report. `below` has the same meaning as in `taskSteps`. */
export const reportResult = pageLink<{ report: Report; below?: string }>('./warehousingSuccess', 'reportEnded', { report: true })

/** Reported batches of a task, to print their labels. `kind`: "check" lists the batches sent to full inspections. */
export const reportRecords = pageLink<{ code: string; processCode?: string; processName?: string; kind?: 'check' }>(
  './workRecording',
  '',
  { code: true },
)

/** Material returned from a task, to print its labels. */
export const returnLabels = pageLink<{ code: string; processName?: string }>('./backDesc', '', { code: true })
