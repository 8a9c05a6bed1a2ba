import type { ProductionTask } from '@/api/production'
import { asTexts } from '../../common/asTexts'
import { startedPallets, unitWeightOf } from '../../common/formulas'
import type { ProcessSystem, ReportMode, TaskProduct } from '../../records'
import { withRejectsTogether } from '../lines'
import type { ClassLine } from './lines'
import { palletsOfTask, positiveCoefficient, wholePallets, type CountingRules } from './quantities/counted'
import { classService, type QualityClass } from './service'

/** What some editions also want to know of a report. */
type Asked =
  /** Whether it goes to a full inspection, where its process leaves that open. */
  | 'inspection'
  /** The day and the shift in which it was made. */
  | 'shift'
  /** In which way the device ran. */
  | 'deviceMode'
  /** Which step of the work it was. */
  | 'workStep'
  /** A batch that it uses up. */
  | 'feedBatch'
  /** The shelf on which each line lies. */
  | 'shelf'
  /** One coefficient for all that was made of a product. */
  | 'coefficient'
  /** Something in one's own words about each line. */
  | 'remark'
  /** Whether a product has to pass a final inspection, which nobody is asked for. */
  | 'finalInspection'

/** What an edition does in its own way with reports in the classes of quality that a process has. */
export interface ClassReportEdition {
  asks: Asked[]
  tabs?: Partial<Record<ReportMode, string>>
  getClasses: (task: ProductionTask) => Promise<QualityClass[]>
  /** What a line begins with, beside what all have. */
  lineOf?: (material: TaskProduct, task: ProductionTask) => Partial<ClassLine>
  /** How its figures hang together, beside what the switches of the process say. */
  counting?: Partial<CountingRules>
  /** Whether the first auxiliary unit has its own coefficient once somebody chooses it, not that of the product: always. */
  bringsCoefficient?: (system: ProcessSystem, mode: ReportMode | undefined) => boolean
  /** Where a property of a batch is one of a list, its name is kept, elsewhere its code. */
  keepsNames?: boolean
  /** The lines as they are sent: each for itself. */
  together?: (lines: ClassLine[]) => ClassLine[]
}

const classesOf = async (asked: Parameters<typeof classService.getClasses>[0]) =>
  ((await classService.getClasses(asked)).data ?? []).map(entry => asTexts(entry, ['typeCode', 'basicTypeCode']))
const inOrder = (classes: QualityClass[]) => classes.sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))

/** Tenants of the standard edition who work with moulds. */
export const shiftReporting: ClassReportEdition = {
  asks: ['shift'],
  getClasses: ({ processCode, workShopCode }) => classesOf({ opCode: processCode, workshopCode: workShopCode }),
  lineOf: (_, { cartonNum }) => ({ palletsPerNum: cartonNum ?? 0, palletsNum: 0 }),
  counting: palletsOfTask,
  together: lines =>
    withRejectsTogether(lines).map(line => ({ ...line, palletsNum: startedPallets(line.mainQuantity, line.palletsPerNum) })),
}

/** Bremoth */
export const deviceModeReporting: ClassReportEdition = {
  asks: ['inspection', 'deviceMode', 'remark', 'finalInspection'],
  tabs: { materialStockIn: '投料产出', processStockIn: '工序产出', workOrderStockIn: '工单产品' },
  getClasses: async ({ processCode, workShopCode, productionOrderCode }) =>
    inOrder(await classesOf({ opCode: processCode, workshopCode: workShopCode, productionOrderCode })),
  counting: { faultOf: positiveCoefficient },
  keepsNames: true,
}

/** Quondel */
export const shelfReporting: ClassReportEdition = {
  asks: ['inspection', 'shift', 'workStep', 'feedBatch', 'shelf', 'coefficient', 'finalInspection'],
  getClasses: async ({ processCode, workShopCode }) =>
    inOrder(await classesOf({ opCode: processCode, workshopCode: workShopCode })),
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
