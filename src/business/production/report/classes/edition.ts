import type { ProductionTask } from '@/api/production'
import { numbersToStrings } from '../../common/numbersToStrings'
import { startedPallets, unitWeightOf } from '../../common/formulas'
import type { ProcessSystem, ReportMode, TaskProduct } from '../../records'
import { withRejectsTogether } from '../lines'
import type { ClassLine } from './lines'
import { palletsOfTask, positiveCoefficient, wholePallets, type CountingRules } from './quantities/countingRules'
import { classService, type QualityClass } from './service'

/** Inputs and data that only some editions have in a report. */
type ReportInput =
  /** Whether the products go to a full inspection, if the process leaves that open. */
  | 'inspection'
  /** Date and shift of the work. */
  | 'shift'
  /** Mode in which the device ran. */
  | 'deviceMode'
  /** Work step that is reported. */
  | 'workStep'
  /** Batch that the report consumes. */
  | 'feedBatch'
  /** Shelf of each line. */
  | 'shelf'
  /** One coefficient for all lines of a product. */
  | 'coefficient'
  /** Remark for each line. */
  | 'remark'
  /** Whether a product needs a final inspection. The service knows; the user does not enter it. */
  | 'finalInspection'

/** Options of an edition for reports with the quality classes of the process. */
export interface ClassReportEdition {
  inputs: ReportInput[]
  tabs?: Partial<Record<ReportMode, string>>
  getClasses: (task: ProductionTask) => Promise<QualityClass[]>
  /** Additional fields of a new line. */
  lineOf?: (material: TaskProduct, task: ProductionTask) => Partial<ClassLine>
  /** Rules that link the figures of a line, besides the switches of the process. */
  counting?: Partial<CountingRules>
  /**
   * Whether the first auxiliary unit takes its own coefficient when it is selected, instead of that of the product. By default
   * true.
   */
  bringsCoefficient?: (system: ProcessSystem, mode: ReportMode | undefined) => boolean
  /** Whether batch properties with a list of options are stored by name instead of by code. */
  keepsNames?: boolean
  /** Merges the lines before they are sent. By default each line is sent separately. */
  mergeLines?: (lines: ClassLine[]) => ClassLine[]
}

const classesOf = async (query: Parameters<typeof classService.getClasses>[0]) =>
  ((await classService.getClasses(query)).data ?? []).map(entry => numbersToStrings(entry, ['typeCode', 'basicTypeCode']))
const sorted = (classes: QualityClass[]) => classes.sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))

/** Reports of tenants of the standard edition that work with moulds. */
export const shiftReporting: ClassReportEdition = {
  inputs: ['shift'],
  getClasses: ({ processCode, workShopCode }) => classesOf({ opCode: processCode, workshopCode: workShopCode }),
  lineOf: (_, { cartonNum }) => ({ palletsPerNum: cartonNum ?? 0, palletsNum: 0 }),
  counting: palletsOfTask,
  mergeLines: lines =>
    withRejectsTogether(lines).map(line => ({ ...line, palletsNum: startedPallets(line.mainQuantity, line.palletsPerNum) })),
}

/** Reports of bremoth. */
export const deviceModeReporting: ClassReportEdition = {
  inputs: ['inspection', 'deviceMode', 'remark', 'finalInspection'],
  tabs: { materialStockIn: '投料产出', processStockIn: '工序产出', workOrderStockIn: '工单产品' },
  getClasses: async ({ processCode, workShopCode, productionOrderCode }) =>
    sorted(await classesOf({ opCode: processCode, workshopCode: workShopCode, productionOrderCode })),
  counting: { faultOf: positiveCoefficient },
  keepsNames: true,
}

/** Reports of quondel. */
export const shelfReporting: ClassReportEdition = {
  inputs: ['inspection', 'shift', 'workStep', 'feedBatch', 'shelf', 'coefficient', 'finalInspection'],
  getClasses: async ({ processCode, workShopCode }) =>
    sorted(await classesOf({ opCode: processCode, workshopCode: workShopCode })),
  lineOf: ({ batchNo = '', orderLine = '', coefficient }) => ({
    batchNo,
    orderLine,
    coefficient: coefficient ?? '',
    unitWeight: unitWeightOf(coefficient) || '',
    shelfAreaCode: '',
    shelfAreaName: '',
    shelfCode: '',
    shelfName: '',
  }),
  counting: { faultOf: wholePallets },
  bringsCoefficient: ({ reportCoefficient }, mode) =>
    reportCoefficient === '3' || (reportCoefficient === '2' && mode === 'materialStockIn'),
}
