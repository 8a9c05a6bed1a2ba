import type { ProductionTask } from '@/api/production'
import { emptyFault, withValues } from '@/components/batches/properties'
import { sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { workersToText } from '../../common/workers'
import type { Device, TaskProducts, Worker } from '../../records'
import { faultyLine, isReported, lineRules, processSwitchesOf, reportHead, type ReportEntry } from '../lines'
import { propertiesOf, type ClassBasis } from './classBasis'
import type { ClassReportEdition } from './edition'
import type { ClassLine } from './lines'
import type { DeviceMode } from './service'

/** Work step with its product. */
export type WorkStep = NonNullable<TaskProducts['workStepInfo']>[number]

/** Head of a report, which applies to all its lines. */
export interface ReportHead {
  /** Whether the products go to a full inspection first. */
  isChecked: boolean
  isTogether: boolean
  reporters: Worker[]
  date: string
  shift: string
  device?: Device
  deviceMode?: DeviceMode
  workStep?: WorkStep
}
export const newHead = (): ReportHead => ({ isChecked: false, isTogether: true, reporters: [], date: '', shift: '' })

/** Whether the products go into stock. Only those of the last work step do. */
export const goesIntoStock = ({ isChecked, workStep }: ReportHead) => !isChecked && (workStep?.workStepType ?? '3') === '3'

export interface ClassReport extends ReportEntry<ClassBasis, ClassLine> {
  head: ReportHead
}

/** First line with a missing batch property, and the message about it. */
function missingProperty({ lines, basis }: ClassReport) {
  for (const line of lines.filter(isReported)) {
    const fault = emptyFault(withValues(propertiesOf(basis, line.productCode), line.batchPropertyList ?? []))
    if (fault) return { line, fault }
  }
  return undefined
}

/** Line for which a report is refused. */
export const refusedLine = (report: ClassReport) =>
  faultyLine({ lines: report.lines, isChecked: !goesIntoStock(report.head) }) ?? missingProperty(report)?.line

/** Whether the task has to be fed. Some can be reported without it. */
export const needsFeeding = ({ productionType }: ProductionTask) => productionType !== '1'

export const refusalsOf = ({ inputs }: ClassReportEdition): Rule<ClassReport>[] => [
  [({ isFed, task }) => !isFed && needsFeeding(task), '当前任务尚未投料，不允许报工'],
  [({ head, basis }) => basis.workSteps.length > 0 && !head.workStep, '请选择工步'],
  ...lineRules.map(([fails, message]): Rule<ClassReport> => [
    ({ lines, head }) => fails({ lines, isChecked: !goesIntoStock(head) }),
    message as string,
  ]),
  [missingProperty, report => missingProperty(report)!.fault],
  [({ head }) => head.isTogether && !head.reporters.length, '请选择报工人'],
  [({ head }) => inputs.includes('shift') && !head.date, '请选择报工日期'],
  [({ head, basis }) => basis.shifts.data.length > 0 && !head.shift, '请选择班次'],
]

const joinedReporters = (reporters: Worker[]) => ({ multiplayerFlag: 0, ...workersToText(reporters) })
export const reportersOf = ({ head, ownReporter }: Pick<ClassReport, 'head' | 'ownReporter'>) =>
  head.isTogether ? joinedReporters(head.reporters) : ownReporter

/** Request body of a report. `flagOf`: whether the product of a line needs a final inspection. */
export function reportBody(
  report: ClassReport,
  { inputs, mergeLines }: ClassReportEdition,
  flagOf: (line: ClassLine) => string | number,
) {
  const { task, basis, head, mode, lines } = report
  const isDated = inputs.includes('shift')
  const { itemCode: deviceCode, itemName: deviceName = '' } = head.device ?? {}
  const headFields: Partial<ClassLine> = {
    ...(deviceCode && { deviceCode, deviceName }),
    ...(isDated && { shiftName: head.shift, repTime: head.date }),
  }
  const sentLines = lines.map(line => ({
    ...line,
    ...headFields,
    ...(inputs.includes('finalInspection') && { checkFQCFlag: flagOf(line) }),
  }))
  return {
    ...reportHead(task),
    ...reportersOf(report),
    repNum: head.isChecked ? 0 : sumOf(lines, ({ itemType, mainQuantity }) => (itemType?.startsWith('良品') ? mainQuantity : 0)),
    ...(isDated && { cartonNum: task.cartonNum, reportTime: head.date }),
    ...(inputs.includes('deviceMode') && { operatingMode: head.deviceMode?.enCode ?? '' }),
    // unconfirmed: whether the service expects the work step
    ...(head.workStep && { workStepId: head.workStep.workStepId, workStepType: head.workStep.workStepType }),
    list: (!head.isChecked && mergeLines ? mergeLines(sentLines) : sentLines).map(line => ({ ...line, row_id: undefined })),
    processSystem: processSwitchesOf(task, basis.system, mode),
  }
}
