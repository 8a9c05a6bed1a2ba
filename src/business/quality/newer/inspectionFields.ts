import type { Fields } from '@/components/cards/fields'
import { storedNumber } from '@/utils/decimal'
import type { Inspection } from './records'

const shown = (quantity: unknown) => storedNumber(quantity) ?? '--'

const made: Fields<Inspection> = [
  ['生产工单号：', 'productOrderNo'],
  ['生产任务单：', 'productTaskNo'],
  ['报工批次号：', 'productBatch'],
]
/** The documents from which an inspection comes. */
const origins: Partial<Record<string, Fields<Inspection>>> = {
  IQC: [
    ['到货单号：', 'arrivalDocNo'],
    ['批次号：', 'productBatch'],
  ],
  OQC: [['发货单号：', 'sendOutNo']],
}

export const originFields = ({ standardType = '' }: Inspection) => origins[standardType] ?? made

/** What is inspected, row by row. */
export const inspectionFields = (inspection: Inspection): Fields<Inspection> => [
  ...originFields(inspection),
  ['物料名称：', 'materName'],
  ['物料编码：', 'materCode'],
  ['规格型号：', 'materSpec'],
  ['批次数/样本数：', ({ batchNum, sampleSize }) => `${shown(batchNum)}/${shown(sampleSize)}`],
  ['供应商：', 'supplierName'],
  ['订单备注：', 'remark'],
  ['预设检验员：', 'defaultRealname'],
]

/** The same where nothing else says which inspection it is. */
export const numberedFields = (inspection: Inspection): Fields<Inspection> => [
  ['检验单号：', 'inspDocNo'],
  ...inspectionFields(inspection),
]
