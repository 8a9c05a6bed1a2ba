import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Operation, OperationDetail, Quantity, ReportRecord } from './service'

/** Form for a report by weight, mostly of a barrel on the scales. */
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

/** Net weight of a barrel on the scales. For goods without a barrel, its weight is 0. Empty if a weight is missing. */
function contentWeight({ machineNo, barrelType }: WeighingForm): Quantity {
  if (!isAbove0(machineNo) || isNull(barrelType)) return ''
  return reserveDecimal(decimal(machineNo).minus(decimal(barrelType)), 2)
}

function thousandsIn({ operateWeight, standardPieceWeight }: WeighingForm): Quantity {
  if (!isAbove0(operateWeight) || !isAbove0(standardPieceWeight)) return ''
  return reserveDecimal(decimal(operateWeight).div(decimal(standardPieceWeight)).div(1000), 2)
}

/** Writes input into the form, and recalculates the fields that depend on it. */
export function applyInput(form: WeighingForm, input: Partial<WeighingForm>) {
  Object.assign(form, input)
  const hasNewWeight = 'barrelType' in input || 'machineNo' in input
  if (hasNewWeight) form.operateWeight = contentWeight(form)
  if (hasNewWeight || 'operateWeight' in input || 'standardPieceWeight' in input) form.operateNum = thousandsIn(form)
}

/** Rules for a new report, in the order of their messages. */
export const reportRules: Rule<WeighingForm>[] = [
  [({ operateWeight }) => decimal(operateWeight).lt(0), '毛重不能小于桶型自重'],
  [({ operateNum }) => !isAbove0(operateNum), '请输入实际数量'],
]

export type Amount = Pick<ReportRecord, 'operateWeight' | 'operateNum'>

/** Rules for a changed report. A report of counted pieces needs no weight. */
export const changeRules = (storedAmount: Amount): Rule<Amount>[] => [
  [({ operateWeight }) => isAbove0(storedAmount.operateWeight) && !isAbove0(operateWeight), '请填写报工重量'],
  [({ operateNum }) => !isAbove0(operateNum), '请填写报工数量'],
]

/** Request body of a new report. Empty fields are left out. */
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

/** Weight of one piece of a sample. 0 if the sample is incomplete. */
export const pieceWeight = ({ weightNumber, netWeight }: Sample) =>
  reserveDecimal(decimal(netWeight).div(decimal(weightNumber)), 6)

export const sampleRules: Rule<Sample>[] = [
  [({ weightNumber }) => !isAbove0(weightNumber), '请填写数量'],
  // The weight may also be too small for the number of pieces.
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
