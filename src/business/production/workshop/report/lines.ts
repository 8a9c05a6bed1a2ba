import { isSet, placesOf } from '../../common/formulas'
import { reserveDecimal } from '@/utils/decimal'
import { isGiven } from '@/utils/linkedFigures'
import { isNull, randomLenNum } from '@/utils/tool'
import type { Quantity, Worker } from '../../records'
import { palletSide, type CountedRow, type CountingRules } from '../quantities/counted'
import { recalculate } from '../quantities/recalculate'
import type { ProcessSwitches, ProductionSettings, WorkshopTask } from '../records'
import type { OutputClass, OutputMaterial } from './records'

/** What was made of a product in one class of quality, or all of it where it goes to an inspection. */
export interface ReportLine extends CountedRow {
  row_id: string
  label: string
  /** Nothing: it goes to an inspection. */
  quality?: OutputClass
  sgCode?: string
  sgName?: string
  remark: string
  /** The line in which its coefficient was typed, if that is another one. */
  coefficientFrom?: string
}

/** A product as it is reported: by all together, or by one of several workers. */
export interface ReportGroup {
  row_id: string
  material: OutputMaterial
  worker?: Worker
  lines: ReportLine[]
}

/** What the lines of a report begin with. */
export interface LineBasis {
  task: WorkshopTask
  switches: ProcessSwitches
  settings: ProductionSettings
  /** In their order. */
  classesOf: (materialCode: string) => OutputClass[]
  modeCavity: Quantity
}

/** "良品", "不良-划伤". */
export const classLabel = ({ basicTypeDesc, typeDesc }: OutputClass) =>
  [basicTypeDesc, typeDesc !== basicTypeDesc && typeDesc].filter(Boolean).join('-')

export const countingRules = ({ repMode, repPallets }: ProcessSwitches, isChecked: boolean): CountingRules => ({
  repMode,
  repPallets,
  measures: isChecked,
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

/** Some products are always reported in the same quantity. */
function fillFixed({ repFixNum }: OutputMaterial, lines: ReportLine[], rules: CountingRules) {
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
  if (basis.settings.controlFixedQuantity === '1') fillFixed(material, lines, countingRules(basis.switches, isChecked))
  return { row_id: randomLenNum(5, true), material, worker, lines }
}

/**
 * Where a product has no coefficient, one that is `typed` for a class counts for all that have none, and so does its correction. An
 * auxiliary quantity that somebody has typed stays.
 */
export function shareCoefficient({ material, lines }: ReportGroup, typed: ReportLine, rules: CountingRules) {
  const { coefficient, row_id } = typed
  if (isSet(material.coefficient) || !isSet(coefficient)) return
  for (const line of lines) {
    if (line.row_id === row_id || (isSet(line.coefficient) && line.coefficientFrom !== row_id)) continue
    Object.assign(line, { coefficient, coefficientFrom: row_id })
    if (!isGiven(line, 'secondQuantity')) recalculate(line, 'coefficient', rules)
  }
}

/** The pieces that a shot of the mounted mould makes. */
export const cavitiesOf = (task?: { modeCavity?: Quantity } | null, device?: { modeCavity?: Quantity } | null): Quantity =>
  [task, device].map(found => found?.modeCavity).find(cavities => !isNull(cavities) && isSet(cavities)) ?? 0
