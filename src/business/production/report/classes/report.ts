import type { ProductionTask } from '@/api/production'
import { emptyFault, withValues } from '@/components/batches/properties'
import { sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { joinedWorkers } from '../../common/workers'
import type { Device, TaskProducts, Worker } from '../../records'
import { faultyLine, isReported, lineRules, reportedBy, reportHead, type ReportEntry } from '../lines'
import { propertiesOf, type ClassBasis } from './classBasis'
import type { ClassReportEdition } from './edition'
import type { ClassLine } from './lines'
import type { DeviceMode } from './service'

/** What each step of the work makes. */
export type WorkStep = NonNullable<TaskProducts['workStepInfo']>[number]

/** What is said of a report as a whole. */
export interface ReportHead {
  /** It goes to a full inspection first. */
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

/** Only the last step of the work puts something into stock. */
export const goesIntoStock = ({ isChecked, workStep }: ReportHead) => !isChecked && (workStep?.workStepType ?? '3') === '3'

export interface ClassReport extends ReportEntry<ClassBasis, ClassLine> {
  head: ReportHead
}

/** The first line of whose batch something has to be known that nobody has said. */
function undescribed({ lines, basis }: ClassReport) {
  for (const line of lines.filter(isReported)) {
    const fault = emptyFault(withValues(propertiesOf(basis, line.productCode), line.batchPropertyList ?? []))
    if (fault) return { line, fault }
  }
  return undefined
}

/** The line for which a report is refused. */
export const refusedLine = (report: ClassReport) =>
  faultyLine({ lines: report.lines, isChecked: !goesIntoStock(report.head) }) ?? undescribed(report)?.line

/** Some tasks are reported whatever they were fed. */
export const needsFeeding = ({ productionType }: ProductionTask) => productionType !== '1'

export const refusalsOf = ({ asks }: ClassReportEdition): Rule<ClassReport>[] => [
  [({ isFed, task }) => !isFed && needsFeeding(task), '当前任务尚未投料，不允许报工'],
  [({ head, basis }) => basis.workSteps.length > 0 && !head.workStep, '请选择工步'],
  ...lineRules.map(([fails, message]): Rule<ClassReport> => [
    ({ lines, head }) => fails({ lines, isChecked: !goesIntoStock(head) }),
    message as string,
  ]),
  [undescribed, report => undescribed(report)!.fault],
  [({ head }) => head.isTogether && !head.reporters.length, '请选择报工人'],
  [({ head }) => asks.includes('shift') && !head.date, '请选择报工日期'],
  [({ head, basis }) => basis.shifts.data.length > 0 && !head.shift, '请选择班次'],
]

const joined = (reporters: Worker[]) => ({ multiplayerFlag: 0, ...joinedWorkers(reporters) })
export const reportersOf = ({ head, own }: Pick<ClassReport, 'head' | 'own'>) => (head.isTogether ? joined(head.reporters) : own)

/** `flagOf`: whether a product has to pass a final inspection. */
export function reportBody(
  report: ClassReport,
  { asks, together }: ClassReportEdition,
  flagOf: (line: ClassLine) => string | number,
) {
  const { task, basis, head, mode, lines } = report
  const isDated = asks.includes('shift')
  const { itemCode: deviceCode, itemName: deviceName = '' } = head.device ?? {}
  const told: Partial<ClassLine> = {
    ...(deviceCode && { deviceCode, deviceName }),
    ...(isDated && { shiftName: head.shift, repTime: head.date }),
  }
  const made = lines.map(line => ({
    ...line,
    ...told,
    ...(asks.includes('finalInspection') && { checkFQCFlag: flagOf(line) }),
  }))
  return {
    ...reportHead(task),
    ...reportersOf(report),
    repNum: head.isChecked ? 0 : sumOf(lines, ({ itemType, mainQuantity }) => (itemType?.startsWith('良品') ? mainQuantity : 0)),
    ...(isDated && { cartonNum: task.cartonNum, reportTime: head.date }),
    ...(asks.includes('deviceMode') && { operatingMode: head.deviceMode?.enCode ?? '' }),
    // unconfirmed
    ...(head.workStep && { workStepId: head.workStep.workStepId, workStepType: head.workStep.workStepType }),
    list: (!head.isChecked && together ? together(made) : made).map(line => ({ ...line, row_id: undefined })),
    processSystem: reportedBy(task, basis.system, mode),
  }
}
