import type { ProductionTask } from '@/api/production'
import { deepClone, randomLenNum } from '@/utils/tool'
import type { ProcessSystem, Storage, TaskProduct } from '../../records'
import { rejectStorage, type ReportBasis } from '../reportBasis'
import { warehouseFieldsOf, newLine, type ProductGroup } from '../lines'
import { propertiesOf, type ClassBasis } from './classBasis'
import type { ClassReportEdition } from './edition'
import type { CountedLine } from './quantities/countingRules'
import type { QualityClass } from './service'

/** Report line of a product in a quality class of its process, or without one before an inspection. */
export interface ClassLine extends CountedLine {
  row_id: string
  basicTypeCode?: string
  typeCode?: string
  stockType?: string
  /** In spite of its name, this field also holds the code. */
  basicTypeDesc?: string
  remark?: string
  orderLine?: string
  shelfAreaCode?: string
  shelfAreaName?: string
  shelfCode?: string
  shelfName?: string
  checkFQCFlag?: string | number
  shiftName?: string
  repTime?: string
}

/** Name of a quality class for the user, such as "良品" or "不良-划伤". */
const className = ({ typeCode, typeDesc, basicTypeCode, basicTypeDesc }: QualityClass) =>
  [basicTypeDesc, (typeCode !== basicTypeCode || typeDesc !== basicTypeDesc) && typeDesc].filter(Boolean).join('-')

/** Whether a line belongs to the warehouses for rejects, whatever the name of its class. */
export const isDefective = ({ basicTypeCode, itemType }: ClassLine) => basicTypeCode === '3' || itemType === '不良'

/** Warehouse of a quality class, or a default for classes without one. */
function storageOf({ sgCode, sgName, basicTypeCode }: QualityClass, basis: ReportBasis): Storage | undefined {
  if (sgCode) return { sgCode, sgName }
  if (basicTypeCode === '3') return rejectStorage(basis)
  const good = basis.storages.good.data
  return basicTypeCode === '5' ? good.find(({ sgType }) => sgType === 'sample') : good[0]
}

const isSwitchedOn = (by: ProcessSystem['repMode']) => !!by && by !== '0'

function lineOfClass(line: ClassLine, entry: QualityClass, basis: ClassBasis, task: ProductionTask): ClassLine {
  const hasPallets = isSwitchedOn(basis.system.repPallets)
  const hasMould = isSwitchedOn(basis.system.repMode)
  return {
    ...line,
    row_id: randomLenNum(5, true),
    itemType: className(entry),
    ...warehouseFieldsOf(storageOf(entry, basis)),
    basicTypeCode: entry.basicTypeCode,
    typeCode: entry.typeCode,
    stockType: entry.basicTypeCode,
    basicTypeDesc: entry.basicTypeCode,
    palletsPerNum: (hasPallets && task.cartonNum) || '',
    palletsNum: '',
    surplusPalletsNum: '',
    modeNum: '',
    modeCavity: (hasMould && task.modeCavity) || '',
    modeWeight: (hasMould && task.modeWeight) || '',
    startModule: entry.startModule ?? '',
    endModule: '',
    remark: '',
    batchPropertyList: deepClone(propertiesOf(basis, line.productCode)),
  }
}

interface LineContext {
  task: ProductionTask
  lineOf?: ClassReportEdition['lineOf']
}

/** Line without a quality class, for products that are not inspected yet. */
function newClassLine(material: TaskProduct, basis: ClassBasis): ClassLine {
  const units = basis.unitsOf(material.matCode)
  return {
    ...newLine(material, units),
    row_id: randomLenNum(5, true),
    fixedUnit: units[1]?.fixedUnit || '0',
    batchPropertyList: [],
  }
}

/** Lines of a product: one for each quality class, or a single one before an inspection. */
export function classLines(
  material: TaskProduct,
  basis: ClassBasis,
  { task, isChecked, lineOf }: LineContext & { isChecked: boolean },
): ClassLine[] {
  const line = newClassLine(material, basis)
  const lines = isChecked ? [line] : basis.classes.map(entry => lineOfClass(line, entry, basis, task))
  return lines.map(each => ({ ...each, ...lineOf?.(material, task) }))
}

/**
 * Another line for rejects, for example for a different warehouse. It has the current coefficient of the first line, if there is
 * one.
 */
export function rejectLine(
  { material, lines: [first] }: ProductGroup<ClassLine>,
  basis: ClassBasis,
  { task, lineOf }: LineContext,
): ClassLine {
  const rejectClass = basis.classes.find(entry => className(entry) === '不良')
  const rejects = { typeCode: '3', basicTypeCode: '3', basicTypeDesc: '不良', ...rejectClass, sgCode: '' }
  const { coefficient, unitWeight } = first ?? {}
  return {
    ...lineOfClass(first ?? newClassLine(material, basis), rejects, basis, task),
    ...lineOf?.(material, task),
    ...(first && { coefficient, unitWeight }),
    batchNo: '',
    mainQuantity: 0,
    secondQuantity: '',
    calculatedFields: undefined,
  }
}
