import { isSet, placesOf } from '../../common/formulas'
import { reserveDecimal } from '@/utils/decimal'
import { hasOwnValue } from '@/utils/linkedFigures'
import { isNull, randomLenNum } from '@/utils/tool'
import type { Quantity, Worker } from '../../records'
import { palletSide, type CountedRow, type CountingRules } from '../quantities/countingRules'
import { recalculate } from '../quantities/recalculate'
import type { ProcessSwitches, ProductionSettings, WorkshopTask } from '../records'
import type { OutputClass, OutputMaterial } from './records'

/** Quantity of a product in one quality class, or all of it before an inspection. */
export interface ReportLine extends CountedRow {
  row_id: string
  label: string
  /** Undefined before an inspection. */
  quality?: OutputClass
  sgCode?: string
  sgName?: string
  remark: string
  /** `row_id` of the line from which the coefficient was copied. */
  coefficientFrom?: string
}

/** A product with its lines, for all reporters together or for one of them. */
export interface ReportGroup {
  row_id: string
  material: OutputMaterial
  worker?: Worker
  lines: ReportLine[]
}

/** Data from which new lines are created. */
export interface LineBasis {
  task: WorkshopTask
  switches: ProcessSwitches
  settings: ProductionSettings
  /** Quality classes of a product, in their order. */
  classesOf: (materialCode: string) => OutputClass[]
  modeCavity: Quantity
}

/** Name of a quality class, such as "良品" or "不良-划伤". */
export const classLabel = ({ basicTypeDesc, typeDesc }: OutputClass) =>
  [basicTypeDesc, typeDesc !== basicTypeDesc && typeDesc].filter(Boolean).join('-')

export const countingRules = ({ repMode, repPallets }: ProcessSwitches, isChecked: boolean): CountingRules => ({
  repMode,
  repPallets,
  canCalculateCoefficient: isChecked,
})

function figuresOf(material: OutputMaterial, { task, switches, modeCavity }: LineBasis): CountedRow {
  const { coefficient, fixedUnit, mainUnitMeasure, unitMeasure, modeWeight } = material
  return {
    coefficient,
    fixedUnit,
    mainUnitMeasure,
    unitMeasure,
    modeWeight,
    modeCavity,
    mainQuantity: '',
    secondQuantity: '',
    palletsPerNum: palletSide(switches) ? (isSet(task.cartonNum) ? task.cartonNum : '') : material.palletsPerNum,
    palletsNum: '',
    surplusPalletsNum: '',
    modeNum: '',
  }
}

/** Fills in the fixed quantity of a product, if it has one. */
function fillFixedQuantity({ repFixNum }: OutputMaterial, lines: ReportLine[], rules: CountingRules) {
  const line = lines.find(({ quality }) => !quality || (quality.basicTypeCode === '1' && quality.basicTypeDesc === '良品'))
  if (!line || !isSet(repFixNum)) return
  line.mainQuantity = reserveDecimal(repFixNum, placesOf(line.mainUnitMeasure))
  recalculate(line, 'mainQuantity', rules)
}

export function reportGroup(material: OutputMaterial, basis: LineBasis, isChecked: boolean, worker?: Worker): ReportGroup {
  const lineOf = (label: string, quality?: OutputClass): ReportLine => ({
    ...figuresOf(material, basis),
    row_id: randomLenNum(5, true),
    label,
    quality,
    sgCode: quality?.sgCode,
    sgName: quality?.sgName,
    remark: '',
  })
  const lines = isChecked
    ? [lineOf('报工')]
    : basis.classesOf(material.matCode).map(quality => lineOf(classLabel(quality), quality))
  if (basis.settings.controlFixedQuantity === '1') fillFixedQuantity(material, lines, countingRules(basis.switches, isChecked))
  return { row_id: randomLenNum(5, true), material, worker, lines }
}

/**
 * If the product has no coefficient, copies the one of `typedLine` to all lines without their own, and also its later
 * corrections. Typed auxiliary quantities stay.
 */
export function shareCoefficient({ material, lines }: ReportGroup, typedLine: ReportLine, rules: CountingRules) {
  const { coefficient, row_id } = typedLine
  if (isSet(material.coefficient) || !isSet(coefficient)) return
  for (const line of lines) {
    if (line.row_id === row_id || (isSet(line.coefficient) && line.coefficientFrom !== row_id)) continue
    Object.assign(line, { coefficient, coefficientFrom: row_id })
    if (!hasOwnValue(line, 'secondQuantity')) recalculate(line, 'coefficient', rules)
  }
}

/** Pieces per shot of the mounted mould. */
export const cavitiesOf = (task?: { modeCavity?: Quantity } | null, device?: { modeCavity?: Quantity } | null): Quantity =>
  [task, device].map(source => source?.modeCavity).find(cavities => !isNull(cavities) && isSet(cavities)) ?? 0
