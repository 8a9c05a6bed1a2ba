import type { ProductionTask } from '@/api/production'
import { propertiesText } from '@/components/batches/properties'
import { decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type {
  MaterialUnit,
  ProcessSystem,
  ReportedLine,
  ReportedMaterial,
  ReportMode,
  Storage,
  TaskProduct,
  TrialMode,
} from '../records'

/** A product with its report lines. */
export interface ProductGroup<Line extends ReportedLine = ReportedLine> {
  material: TaskProduct
  lines: Line[]
}

/** An entered report, with the data that every report depends on. */
export interface ReportEntry<Basis, Line> {
  task: ProductionTask
  basis: Basis
  mode?: ReportMode
  lines: Line[]
  /** The signed-in user. */
  ownReporter: { repWorkAccount: string; repWorkName: string }
  /** Whether enough was fed to report the task. */
  isFed: boolean
}

/** Warehouse fields of a line. */
export const warehouseFieldsOf = (storage?: Partial<Storage>) => ({
  pushWarehouse: storage?.sgName || storage?.sgCode || '',
  pushWarehouseCode: storage?.sgCode ?? '',
})

/** An empty line. `unit`: the first auxiliary unit of the product, if there is one. */
export const newLine = (material: TaskProduct, [main, unit]: MaterialUnit[]): ReportedLine => ({
  batchNo: '',
  productCode: material.matCode,
  productName: material.matName ?? '',
  productSpec: material.matSpec ?? '',
  itemType: null,
  mainQuantity: 0,
  mainQuantityCode: material.unitCode ?? '',
  mainQuantityName: material.unitName || main?.unitName || '',
  secondQuantity: '',
  secondQuantityName: unit?.unitName ?? '',
  coefficient: unit?.coefficient ?? '',
  ...warehouseFieldsOf(material),
  batchType: '',
  proBatchNo: material.batchNo ?? '',
  unitUsage: material.unitUsage,
  deviceCode: '',
  deviceName: '',
})

export const isReject = ({ itemType }: ReportedLine) => itemType === '不良'
/** Lines to which a selection in `line` applies: rejects of a product share their unit and warehouse. */
export const affectedLines = <Line extends ReportedLine>(lines: Line[], line: Line) =>
  isReject(line) ? lines.filter(isReject) : [line]

export const isReported = ({ mainQuantity }: ReportedLine) => decimal(mainQuantity).gt(0)
/** Whether a quantity is negative, or only counted in the auxiliary unit. */
const isMiscounted = ({ mainQuantity, secondQuantity }: ReportedLine) =>
  decimal(mainQuantity).lt(0) || (decimal(mainQuantity).eq(0) && decimal(secondQuantity).gt(0))
const lacksStorage = (line: ReportedLine) => isReported(line) && !line.pushWarehouse

interface CheckedLines<Line> {
  lines: Line[]
  /** Whether the products are inspected first, so that their warehouse is still unknown. */
  isChecked: boolean
}

/** Rules for the lines of every report. */
export const lineRules: Rule<CheckedLines<ReportedLine>>[] = [
  [({ lines }) => !lines.some(isReported) || lines.some(isMiscounted), '请正确填写报工数量！'],
  [({ lines, isChecked }) => !isChecked && lines.some(lacksStorage), '请选择仓库！'],
]
/** The line that breaks one of the `lineRules`. */
export const faultyLine = <Line extends ReportedLine>({ lines, isChecked }: CheckedLines<Line>) =>
  lines.find(isMiscounted) ?? (isChecked ? undefined : lines.find(lacksStorage))

/** Reported quantities by product. */
export const reportedMaterials = (groups: ProductGroup[]): ReportedMaterial[] =>
  groups.map(({ material, lines }) => {
    const reported = sumOf(lines, ({ mainQuantity }) => mainQuantity)
    return {
      productCode: material.matCode,
      productName: material.matName ?? '',
      productSpec: material.matSpec,
      num1: reported,
      num2: decimal(material.totalNum).minus(reported).toNumber(),
      orderLine: material.orderLine,
      proBatchNo: material.batchNo,
    }
  })

/** Merges rejects with the same product, batch, warehouse, device, unit and properties, and puts them last. */
export function withRejectsTogether<Line extends ReportedLine>(lines: Line[]): Line[] {
  const groupKey = ({ productCode, proBatchNo, pushWarehouseCode, deviceCode, secondQuantityName, batchPropertyList }: Line) =>
    [productCode, proBatchNo, pushWarehouseCode, deviceCode, secondQuantityName, propertiesText(batchPropertyList ?? [])].join(
      '\n',
    )
  const rejects = new Map<string, Line>()
  for (const line of lines.filter(isReject)) {
    const merged = rejects.get(groupKey(line))
    const totalOf = (quantity: 'mainQuantity' | 'secondQuantity') =>
      sumOf([line, ...(merged ? [merged] : [])], one => one[quantity])
    const secondQuantity = line.secondQuantityName ? totalOf('secondQuantity') : ''
    rejects.set(groupKey(line), { ...line, mainQuantity: totalOf('mainQuantity'), secondQuantity })
  }
  return [...lines.filter(line => !isReject(line)), ...rejects.values()]
}

/** Fields of a report besides its lines. The service expects all of them, even those with default values. */
export const reportHead = ({ orderCode, processCode, processName, productionOrderCode }: ProductionTask) => ({
  multiplayerFlag: '0',
  repNum: 0,
  unqualifiedNum: 0,
  repType: '1',
  isRepType: '1',
  repWorkAccount: '',
  repWorkName: '',
  supRepNum: 0,
  supUnqualifiedNum: 0,
  repTime: 8,
  salary: 0,
  multiplayerRepWorkDTOS: [] as object[],
  mainQuantityName: '',
  totalNum: 0,
  totalRepNum: 0,
  orderCode,
  processCode,
  processName,
  productionOrderCode,
})

/** Switches of the process with which a report was made. */
export const processSwitchesOf = (task: ProductionTask, system: ProcessSystem, mode: ReportMode | TrialMode | undefined) => ({
  processCode: task.processCode,
  processName: task.processName,
  productionOrderCode: task.productionOrderCode,
  ...(mode && { [mode]: system[mode] }),
  processInputMaterial: system.processInputMaterial,
})
