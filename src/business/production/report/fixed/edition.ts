import type { FedBatch } from '@/api/production'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { ProcessSetting, ReportedLine, ReportMode } from '../../records'
import type { StepsWork } from '../../steps/useStepsWork'
import type { ReportBasis } from '../reportBasis'
import { lineRules, processSwitchesOf, reportHead, withRejectsTogether, type ReportEntry } from '../lines'
import type { FixedClass, FixedLine } from './lines'

/** One of several reporters. */
export interface Reporter {
  realName: string
  account: string
}

/** By default, the signed-in user is the only reporter. */
export const newFixedHead = () => ({ isTogether: false, reporters: [] as Reporter[] })

export interface FixedReport extends ReportEntry<ReportBasis, FixedLine> {
  setting: ProcessSetting
  fedBatches: FedBatch[]
  /** Whether the products are inspected first. */
  isChecked: boolean
  /** Several reporters. Undefined if the user reports alone. */
  reporters?: Reporter[]
}

/** Options of an edition for reports with fixed quality classes. */
export interface FixedReportEdition {
  classes: FixedClass[]
  /** Tab selected by default, if the process offers it. */
  firstMode?: ReportMode
  /** Proposed quantity of good products. By default 0. */
  initialGoodQuantity?: (open: number) => number
  /** Code of the device of the task, if known. */
  deviceOf?: (work: StepsWork) => Promise<string | undefined>
  /** Whether a report depends on the fed material. */
  dependsOnFeeding: (work: StepsWork, basis: ReportBasis) => boolean
  refusals: Rule<FixedReport>[]
  body: (report: FixedReport) => object
}

const isWithin = (quantity: ReportedLine['mainQuantity'], places: number) =>
  decimal(quantity).eq(reserveDecimal(quantity, places))
/** Decimal places of the unit of the first quantity that has more. Undefined if there is none. */
const exceededPlaces = ({ lines, basis }: FixedReport) =>
  lines
    .map(({ mainQuantity, mainQuantityName }) => ({ mainQuantity, places: basis.placesOf(mainQuantityName) }))
    .find(({ mainQuantity, places }) => !isWithin(mainQuantity, places))?.places
const inWholes = '报工数量请输入整数！'

export const reporterRule: Rule<Pick<FixedReport, 'reporters'>> = [({ reporters }) => reporters?.length === 0, '请选择报工人']

/** Quantities must be whole numbers, unless the batch numbers are free. */
export const wholeNumberRule: Rule<Pick<FixedReport, 'setting' | 'lines'>> = [
  ({ setting, lines }) => setting.batchNoSourceType !== '0' && lines.some(({ mainQuantity }) => !isWithin(mainQuantity, 0)),
  inWholes,
]

/** Lines as they are sent. Only the screen needs their `row_id`. */
export const sentLines = ({ lines, isChecked }: Pick<FixedReport, 'lines' | 'isChecked'>) =>
  (isChecked ? lines : withRejectsTogether(lines)).map(line => ({ ...line, row_id: undefined }))

/** Reports of the standard edition and arvelin, for most industries. */
export const plainReporting: FixedReportEdition = {
  classes: ['良品', '降级', '不良'],
  dependsOnFeeding: ({ edition }, { system }) => !edition.isFed(system, null),
  refusals: [
    [({ isFed }) => !isFed, '当前任务尚未投料，不允许报工'],
    ...lineRules,
    [
      report => exceededPlaces(report) !== undefined,
      report => (exceededPlaces(report) ? `报工数量最多${exceededPlaces(report)}位小数！` : inWholes),
    ],
    reporterRule,
  ],
  body: report => ({
    ...reportHead(report.task),
    ...(report.reporters ? severalReporterFields(report.reporters) : report.ownReporter),
    list: sentLines(report),
    processSystem: processSwitchesOf(report.task, report.basis.system, report.mode),
  }),
}

/** Fields of a report for several reporters. */
export const severalReporterFields = (reporters: Reporter[]) => ({
  multiplayerFlag: '1',
  repType: '2',
  multiplayerRepWorkDTOS: reporters.map(({ realName, account }) => ({
    multiplayerRepWorkName: realName,
    multiplayerRepWorkAccount: account,
  })),
})

/** Whether the batch numbers of the products derive from the fed batches. */
const hasFedBatchNumbers = ({ setting }: Pick<FixedReport, 'setting'>) => ['1', '2'].includes(setting.batchNoSourceType ?? '')

/** Reports of tenants that feed by recipe, in the standard edition and arvelin. */
export const batchReporting: FixedReportEdition = {
  classes: plainReporting.classes,
  firstMode: 'workOrderStockIn',
  dependsOnFeeding: ({ setting }) => hasFedBatchNumbers({ setting: setting.data }),
  refusals: [
    ...lineRules,
    wholeNumberRule,
    [
      report => hasFedBatchNumbers(report) && report.fedBatches.some(({ productBatchNo }) => !productBatchNo),
      '有投料没有批次号，请先核对投料！',
    ],
    [
      ({ setting, fedBatches }) =>
        setting.batchNoSourceType === '1' && new Set(fedBatches.map(({ productBatchNo }) => productBatchNo)).size > 1,
      '投料批号+序号的，只能投一个批次',
    ],
    reporterRule,
  ],
  body: report => ({
    ...reportHead(report.task),
    ...(report.reporters ? { multiplayerFlag: '1' } : report.ownReporter),
    // The service reads the reporters from this field, but also expects the list with the other spelling.
    multiplayerRepworkDTos: (report.reporters ?? []).map(({ realName, account }) => ({
      multiplayerRepworkName: realName,
      multiplayerRepworkAccount: account,
    })),
    meBatchInfoList: hasFedBatchNumbers(report)
      ? report.fedBatches.map(({ productBatchNo, feedingQuantity }) => ({
          batch: productBatchNo,
          inputQuantity: feedingQuantity,
        }))
      : [],
    list: sentLines(report),
    processSystem: {
      ...processSwitchesOf(report.task, report.basis.system, report.mode),
      batchNoSourceType: report.setting.batchNoSourceType,
    },
  }),
}
