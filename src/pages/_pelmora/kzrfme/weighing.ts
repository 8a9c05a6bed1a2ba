import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Operation, OperationDetail, Quantity, ReportRecord } from './service'

/** What is reported of an operation: a barrel on the scales. */
export interface WeighingForm {
  facCode: string
  facDesc: string
  workshopCode: string
  workshopDesc: string
  plCode: string
  plDesc: string
  barrelType: string
  barrelTypeDesc: string
  quality: string
  machineNo: Quantity
  operateWeight: Quantity
  unitWeight: Quantity
  standardPieceWeight: Quantity
  operateNum: Quantity
}

const text = (value: unknown) => String(value ?? '')

export function newReport({ base, report }: OperationDetail): WeighingForm {
  const [facCode, workshopCode, plCode] = base?.workCenter ?? []
  return {
    facCode: text(facCode),
    facDesc: text(base?.facDesc),
    workshopCode: text(workshopCode),
    workshopDesc: text(base?.workshopDesc),
    plCode: text(plCode),
    plDesc: text(report?.plDesc),
    barrelType: text(report?.barrelType),
    barrelTypeDesc: text(report?.barrelTypeDesc),
    quality: text(report?.quality),
    machineNo: report?.machineNo ?? '',
    operateWeight: report?.operateWeight ?? '',
    unitWeight: report?.unitWeight ?? '',
    standardPieceWeight: report?.standardPieceWeight ?? '',
    operateNum: report?.operateNum ?? 0,
  }
}

const isAbove0 = (value: unknown) => decimal(value).gt(0)

/** Of a barrel on the scales, what is in it. Goods may also lie there without one, which then weighs nothing. */
function contentWeight({ machineNo, barrelType }: WeighingForm): Quantity {
  if (!isAbove0(machineNo) || isNull(barrelType)) return ''
  return reserveDecimal(decimal(machineNo).minus(decimal(barrelType)), 2)
}

function thousandsIn({ operateWeight, standardPieceWeight }: WeighingForm): Quantity {
  if (!isAbove0(operateWeight) || !isAbove0(standardPieceWeight)) return ''
  return reserveDecimal(decimal(operateWeight).div(decimal(standardPieceWeight)).div(1000), 2)
}

/** Takes what was entered in a field, and what follows from it. */
export function enter(form: WeighingForm, entered: Partial<WeighingForm>) {
  Object.assign(form, entered)
  const isWeighed = 'barrelType' in entered || 'machineNo' in entered
  if (isWeighed) form.operateWeight = contentWeight(form)
  if (isWeighed || 'operateWeight' in entered || 'standardPieceWeight' in entered) form.operateNum = thousandsIn(form)
}

/** Why a report is not sent, in the order in which the user is told. */
export const refusals: Rule<WeighingForm>[] = [
  [({ operateWeight }) => decimal(operateWeight).lt(0), '毛重不能小于桶型自重'],
  [({ operateNum }) => !isAbove0(operateNum), '请输入实际数量'],
]

export type Amount = Pick<ReportRecord, 'operateWeight' | 'operateNum'>

/** The same for a report that is changed. One of counted pieces has no weight. */
export const changeRefusals = (stored: Amount): Rule<Amount>[] => [
  [({ operateWeight }) => isAbove0(stored.operateWeight) && !isAbove0(operateWeight), '请填写报工重量'],
  [({ operateNum }) => !isAbove0(operateNum), '请填写报工数量'],
]

/** What was not filled in is left out. */
export function weighingReport(form: WeighingForm, { orderCode, opCode, batchCode, processCode }: Operation) {
  const workCenter = [form.facCode, form.workshopCode, form.plCode].filter(Boolean)
  return {
    workCenter: workCenter.length ? workCenter : undefined,
    facCode: form.facCode || undefined,
    workshopCode: form.workshopCode || undefined,
    plCode: form.plCode || undefined,
    barrelType: form.barrelType || undefined,
    quality: form.quality || undefined,
    machineNo: storedNumber(form.machineNo),
    operateWeight: storedNumber(form.operateWeight),
    unitWeight: storedNumber(form.unitWeight),
    standardPieceWeight: storedNumber(form.standardPieceWeight),
    operateNum: storedNumber(form.operateNum),
    orderCode,
    opCode,
    batchCode: batchCode || undefined,
    processCode: processCode || undefined,
  }
}
export type WeighingReport = ReturnType<typeof weighingReport>

/** Pieces that were counted and weighed together. */
export interface Sample {
  weightNumber: Quantity
  netWeight: Quantity
}

/** What one of them weighs; 0 as long as that cannot be said. */
export const pieceWeight = ({ weightNumber, netWeight }: Sample) =>
  reserveDecimal(decimal(netWeight).div(decimal(weightNumber)), 6)

export const sampleRefusals: Rule<Sample>[] = [
  [({ weightNumber }) => !isAbove0(weightNumber), '请填写数量'],
  // Too little to say what one of them weighs counts as nothing.
  [sample => !pieceWeight(sample), '请填写重量'],
]

export const unitWeight = (sample: Sample, { report }: OperationDetail) => ({
  opCode: report?.opCode,
  routeCode: report?.routeCode,
  itemCode: report?.itemCode,
  weightNumber: storedNumber(sample.weightNumber),
  netWeight: storedNumber(sample.netWeight),
  standardPieceWeight: pieceWeight(sample),
})
export type UnitWeight = ReturnType<typeof unitWeight>
