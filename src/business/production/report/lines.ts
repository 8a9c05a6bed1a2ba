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

/** A product with what is reported of it. */
export interface ProductGroup<Line extends ReportedLine = ReportedLine> {
  material: TaskProduct
  lines: Line[]
}

/** What is reported of a task, and what every report depends on. */
export interface ReportEntry<Basis, Line> {
  task: ProductionTask
  basis: Basis
  mode?: ReportMode
  lines: Line[]
  /** Whoever has signed in. */
  own: { repWorkAccount: string; repWorkName: string }
  /** Whether the task was fed as far as it has to be. */
  isFed: boolean
}

/** Where a line lies from now on. */
export const inStorage = (storage?: Partial<Storage>) => ({
  pushWarehouse: storage?.sgName || storage?.sgCode || '',
  pushWarehouseCode: storage?.sgCode ?? '',
})

/** A line before anything is entered. `unit`: the auxiliary one in which the product is counted too. */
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
  ...inStorage(material),
  batchType: '',
  proBatchNo: material.batchNo ?? '',
  unitUsage: material.unitUsage,
  deviceCode: '',
  deviceName: '',
})

export const isReject = ({ itemType }: ReportedLine) => itemType === '不良'
/** Rejects of a product lie together: what is chosen for one holds for all. */
export const chosenWith = <Line extends ReportedLine>(lines: Line[], line: Line) =>
  isReject(line) ? lines.filter(isReject) : [line]

export const isReported = ({ mainQuantity }: ReportedLine) => decimal(mainQuantity).gt(0)
/** Less than nothing, or counted in the auxiliary unit alone. */
const isMiscounted = ({ mainQuantity, secondQuantity }: ReportedLine) =>
  decimal(mainQuantity).lt(0) || (decimal(mainQuantity).eq(0) && decimal(secondQuantity).gt(0))
const isHomeless = (line: ReportedLine) => isReported(line) && !line.pushWarehouse

interface Entered<Line> {
  lines: Line[]
  /** It goes to an inspection, and nobody knows yet where it will lie. */
  isChecked: boolean
}

/** What every report has to keep to. */
export const lineRules: Rule<Entered<ReportedLine>>[] = [
  [({ lines }) => !lines.some(isReported) || lines.some(isMiscounted), '请正确填写报工数量！'],
  [({ lines, isChecked }) => !isChecked && lines.some(isHomeless), '请选择仓库！'],
]
/** The line that breaks one of these rules. */
export const faultyLine = <Line extends ReportedLine>({ lines, isChecked }: Entered<Line>) =>
  lines.find(isMiscounted) ?? (isChecked ? undefined : lines.find(isHomeless))

/** What a report has come to, product by product. */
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

/** Rejects that lie together and are alike count as one; they follow what is good. */
export function withRejectsTogether<Line extends ReportedLine>(lines: Line[]): Line[] {
  const place = ({ productCode, proBatchNo, pushWarehouseCode, deviceCode, secondQuantityName, batchPropertyList }: Line) =>
    [productCode, proBatchNo, pushWarehouseCode, deviceCode, secondQuantityName, propertiesText(batchPropertyList ?? [])].join(
      '\n',
    )
  const rejects = new Map<string, Line>()
  for (const line of lines.filter(isReject)) {
    const known = rejects.get(place(line))
    const together = (quantity: 'mainQuantity' | 'secondQuantity') =>
      sumOf([line, ...(known ? [known] : [])], one => one[quantity])
    const secondQuantity = line.secondQuantityName ? together('secondQuantity') : ''
    rejects.set(place(line), { ...line, mainQuantity: together('mainQuantity'), secondQuantity })
  }
  return [...lines.filter(line => !isReject(line)), ...rejects.values()]
}

/** What a report says beside its lines. The service wants all of it, also where it stays at its start. */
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

/** The ways of feeding and reporting by which a report was made. */
export const reportedBy = (task: ProductionTask, system: ProcessSystem, mode: ReportMode | TrialMode | undefined) => ({
  processCode: task.processCode,
  processName: task.processName,
  productionOrderCode: task.productionOrderCode,
  ...(mode && { [mode]: system[mode] }),
  processInputMaterial: system.processInputMaterial,
})
