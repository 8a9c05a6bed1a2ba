import { pageLink } from '@/kit/pages/link'
import type { Device, Mould, ReportedBatch, ReportedMaterial, ReportMode } from './records'

/** The device and the mould with which a task is done. */
export const deviceChoice = pageLink<object, Device>('../productionTask/productEquipment', 'meEquipmentData')
export const mouldChoice = pageLink<object, Mould>('../productionTask/machineTooling', 'meMouldData')

/** A task, as production's own lists see its page. */
export const taskPage = '../productionReport/taskDetailInfo'

/**
 * The work on a task. `below`: how many pages lie between it and the list from which the task was taken, "1" for its detail. `batch`:
 * a batch that was scanned to find the task, and is fed to it.
 */
export const taskSteps = pageLink<{ code: string; below?: string; batch?: string }>('../productionReport/productionStep', '', {
  code: true,
})

/** What came of a report, when somebody has just sent it. */
export interface Report {
  productionOrderCode: string
  processCode?: string
  /** Who has reported; several are not named. */
  reporter: string
  reportTime: string
  /** "1": it was sent to a full inspection, "0": it went into stock. */
  isChecked: string
  mode?: ReportMode
  /** Quondel: the step of the work that was reported. */
  workStepId?: string
  /** It has put nothing into stock: the next step of the work or an inspection goes on with it. */
  goesOn?: boolean
  materials: ReportedMaterial[]
  batches: ReportedBatch[]
}
/** `below`: as for the work on the task. */
export const reportResult = pageLink<{ report: Report; below?: string }>('./warehousingSuccess', 'reportEnded', { report: true })

/** What was reported of a task, for its labels. `kind`: "check" for what was sent to full inspections. */
export const reportRecords = pageLink<{ code: string; processCode?: string; processName?: string; kind?: 'check' }>(
  './workRecording',
  '',
  { code: true },
)

/** The material that came back from a task, for its labels. */
export const returnLabels = pageLink<{ code: string; processName?: string }>('./backDesc', '', { code: true })
