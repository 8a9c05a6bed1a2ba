import type { ProductionTask } from '@/api/production'
import { deepClone, randomLenNum } from '@/utils/tool'
import type { ProcessSystem, Storage, TaskProduct } from '../../records'
import { rejectStorage, type ReportBasis } from '../reportBasis'
import { inStorage, newLine, type ProductGroup } from '../lines'
import { propertiesOf, type ClassBasis } from './classBasis'
import type { ClassReportEdition } from './edition'
import type { CountedLine } from './quantities/counted'
import type { QualityClass } from './service'

/** What was made of a product in one of the classes of quality that its process has; without one before it is inspected. */
export interface ClassLine extends CountedLine {
  row_id: string
  basicTypeCode?: string
  typeCode?: string
  stockType?: string
  /** The service has the code here too. */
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

/** A class as the user reads it: "良品", "不良-划伤". */
const className = ({ typeCode, typeDesc, basicTypeCode, basicTypeDesc }: QualityClass) =>
  [basicTypeDesc, (typeCode !== basicTypeCode || typeDesc !== basicTypeDesc) && typeDesc].filter(Boolean).join('-')

/** What is not good keeps to the warehouses for rejects, however its class is called. */
export const isDefective = ({ basicTypeCode, itemType }: ClassLine) => basicTypeCode === '3' || itemType === '不良'

/** Where a class lies that has no warehouse of its own. */
function storageOf({ sgCode, sgName, basicTypeCode }: QualityClass, basis: ReportBasis): Storage | undefined {
  if (sgCode) return { sgCode, sgName }
  if (basicTypeCode === '3') return rejectStorage(basis)
  const good = basis.storages.good.data
  return basicTypeCode === '5' ? good.find(({ sgType }) => sgType === 'sample') : good[0]
}

const isCounted = (by: ProcessSystem['repMode']) => !!by && by !== '0'

function lineOfClass(line: ClassLine, entry: QualityClass, basis: ClassBasis, task: ProductionTask): ClassLine {
  const hasPallets = isCounted(basis.system.repPallets)
  const hasMould = isCounted(basis.system.repMode)
  return {
    ...line,
    row_id: randomLenNum(5, true),
    itemType: className(entry),
    ...inStorage(storageOf(entry, basis)),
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

interface Given {
  task: ProductionTask
  lineOf?: ClassReportEdition['lineOf']
}

/** Nobody has judged it yet. */
function unjudgedLine(material: TaskProduct, basis: ClassBasis): ClassLine {
  const units = basis.unitsOf(material.matCode)
  return {
    ...newLine(material, units),
    row_id: randomLenNum(5, true),
    fixedUnit: units[1]?.fixedUnit || '0',
    batchPropertyList: [],
  }
}

/** What can be entered of a product: a line for each class, or one that goes to an inspection. */
export function classLines(
  material: TaskProduct,
  basis: ClassBasis,
  { task, isChecked, lineOf }: Given & { isChecked: boolean },
): ClassLine[] {
  const line = unjudgedLine(material, basis)
  const lines = isChecked ? [line] : basis.classes.map(entry => lineOfClass(line, entry, basis, task))
  return lines.map(each => ({ ...each, ...lineOf?.(material, task) }))
}

/** One more for rejects, such as those that lie elsewhere. It is counted as the first line is by now, if there is one. */
export function rejectLine(
  { material, lines: [first] }: ProductGroup<ClassLine>,
  basis: ClassBasis,
  { task, lineOf }: Given,
): ClassLine {
  const known = basis.classes.find(entry => className(entry) === '不良')
  const rejects = { typeCode: '3', basicTypeCode: '3', basicTypeDesc: '不良', ...known, sgCode: '' }
  const { coefficient, unitWeight } = first ?? {}
  return {
    ...lineOfClass(first ?? unjudgedLine(material, basis), rejects, basis, task),
    ...lineOf?.(material, task),
    ...(first && { coefficient, unitWeight }),
    batchNo: '',
    mainQuantity: 0,
    secondQuantity: '',
    workedOut: undefined,
  }
}
