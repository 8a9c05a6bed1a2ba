import type { FedBatch } from '@/api/production'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { ProcessSetting, ReportedLine, ReportMode } from '../../records'
import type { StepsWork } from '../../steps/useStepsWork'
import type { ReportBasis } from '../reportBasis'
import { lineRules, reportedBy, reportHead, withRejectsTogether, type ReportEntry } from '../lines'
import type { FixedClass, FixedLine } from './lines'

/** Somebody who has made something together with others. */
export interface Reporter {
  realName: string
  account: string
}

/** Whoever has signed in reports for himself, or together with others. */
export const newFixedHead = () => ({ isTogether: false, reporters: [] as Reporter[] })

export interface FixedReport extends ReportEntry<ReportBasis, FixedLine> {
  setting: ProcessSetting
  fed: FedBatch[]
  /** It goes to an inspection first. */
  isChecked: boolean
  /** Who has made it together. Nothing: the user alone. */
  reporters?: Reporter[]
}

/** What an edition does in its own way with reports in the fixed classes of quality. */
export interface FixedReportEdition {
  classes: FixedClass[]
  /** What is reported unless somebody chooses otherwise, if the process offers it. */
  firstMode?: ReportMode
  /** How many of a product are taken for good until somebody says otherwise: none. */
  goodAtFirst?: (open: number) => number
  /** The code of the device on which the task is done, where it is known. */
  deviceOf?: (work: StepsWork) => Promise<string | undefined>
  /** Whether a report depends on what the task was fed. */
  asksFed: (work: StepsWork, basis: ReportBasis) => boolean
  refusals: Rule<FixedReport>[]
  body: (report: FixedReport) => object
}

const isWithin = (quantity: ReportedLine['mainQuantity'], places: number) =>
  decimal(quantity).eq(reserveDecimal(quantity, places))
/** How many places a quantity may have that has more. */
const exceededPlaces = ({ lines, basis }: FixedReport) =>
  lines
    .map(({ mainQuantity, mainQuantityName }) => ({ mainQuantity, places: basis.placesOf(mainQuantityName) }))
    .find(({ mainQuantity, places }) => !isWithin(mainQuantity, places))?.places
const inWholes = '报工数量请输入整数！'

export const reporterNeeded: Rule<Pick<FixedReport, 'reporters'>> = [({ reporters }) => reporters?.length === 0, '请选择报工人']

/** Batches are counted in pieces, unless their numbers are free. */
export const wholeNumbers: Rule<Pick<FixedReport, 'setting' | 'lines'>> = [
  ({ setting, lines }) => setting.batchNoSourceType !== '0' && lines.some(({ mainQuantity }) => !isWithin(mainQuantity, 0)),
  inWholes,
]

/** Only the screen needs the `row_id` of a line. */
export const sentLines = ({ lines, isChecked }: Pick<FixedReport, 'lines' | 'isChecked'>) =>
  (isChecked ? lines : withRejectsTogether(lines)).map(line => ({ ...line, row_id: undefined }))

/** The standard edition and arvelin, where the industry has no way of its own. */
export const plainReporting: FixedReportEdition = {
  classes: ['良品', '降级', '不良'],
  asksFed: ({ edition }, { system }) => !edition.isFed(system, null),
  refusals: [
    [({ isFed }) => !isFed, '当前任务尚未投料，不允许报工'],
    ...lineRules,
    [
      report => exceededPlaces(report) !== undefined,
      report => (exceededPlaces(report) ? `报工数量最多${exceededPlaces(report)}位小数！` : inWholes),
    ],
    reporterNeeded,
  ],
  body: report => ({
    ...reportHead(report.task),
    ...(report.reporters ? togetherBy(report.reporters) : report.own),
    list: sentLines(report),
    processSystem: reportedBy(report.task, report.basis.system, report.mode),
  }),
}

/** How a report names those who have made something together. */
export const togetherBy = (reporters: Reporter[]) => ({
  multiplayerFlag: '1',
  repType: '2',
  multiplayerRepWorkDTOS: reporters.map(({ realName, account }) => ({
    multiplayerRepWorkName: realName,
    multiplayerRepWorkAccount: account,
  })),
})

/** Whether the batches that are made follow from those that were fed. */
const namesFed = ({ setting }: Pick<FixedReport, 'setting'>) => ['1', '2'].includes(setting.batchNoSourceType ?? '')

/** Tenants who feed by recipe, in the standard edition and arvelin. */
export const batchReporting: FixedReportEdition = {
  classes: plainReporting.classes,
  firstMode: 'workOrderStockIn',
  asksFed: ({ setting }) => namesFed({ setting: setting.data }),
  refusals: [
    ...lineRules,
    wholeNumbers,
    [report => namesFed(report) && report.fed.some(({ productBatchNo }) => !productBatchNo), '有投料没有批次号，请先核对投料！'],
    [
      ({ setting, fed }) =>
        setting.batchNoSourceType === '1' && new Set(fed.map(({ productBatchNo }) => productBatchNo)).size > 1,
      '投料批号+序号的，只能投一个批次',
    ],
    reporterNeeded,
  ],
  body: report => ({
    ...reportHead(report.task),
    ...(report.reporters ? { multiplayerFlag: '1' } : report.own),
    // The service reads them here, and wants the list with the other spelling too.
    multiplayerRepworkDTos: (report.reporters ?? []).map(({ realName, account }) => ({
      multiplayerRepworkName: realName,
      multiplayerRepworkAccount: account,
    })),
    meBatchInfoList: namesFed(report)
      ? report.fed.map(({ productBatchNo, feedingQuantity }) => ({ batch: productBatchNo, inputQuantity: feedingQuantity }))
      : [],
    list: sentLines(report),
    processSystem: {
      ...reportedBy(report.task, report.basis.system, report.mode),
      batchNoSourceType: report.setting.batchNoSourceType,
    },
  }),
}
