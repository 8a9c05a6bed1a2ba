import type { Fields } from '@/components/cards/fields'
import { storedNumber } from '@/utils/decimal'
import type { Inspection } from './records'

const quantityText = (quantity: unknown) => storedNumber(quantity) ?? '--'

const productionOrigins: Fields<Inspection> = [
  ['生产工单号：', 'productOrderNo'],
  ['生产任务单：', 'productTaskNo'],
  ['报工批次号：', 'productBatch'],
]
/** Rows with the source documents, by type of inspection. */
const origins: Partial<Record<string, Fields<Inspection>>> = {
  IQC: [
    ['到货单号：', 'arrivalDocNo'],
    ['批次号：', 'productBatch'],
  ],
  OQC: [['发货单号：', 'sendOutNo']],
}

export const originFields = ({ standardType = '' }: Inspection) => origins[standardType] ?? productionOrigins

/** Rows with the basic data of an inspection. */
export const inspectionFields = (inspection: Inspection): Fields<Inspection> => [
  ...originFields(inspection),
  ['物料名称：', 'materName'],
  ['物料编码：', 'materCode'],
  ['规格型号：', 'materSpec'],
  ['批次数/样本数：', ({ batchNum, sampleSize }) => `${quantityText(batchNum)}/${quantityText(sampleSize)}`],
  ['供应商：', 'supplierName'],
  ['订单备注：', 'remark'],
  ['预设检验员：', 'defaultRealname'],
]

/** Rows with the number and the basic data of an inspection. */
export const numberedFields = (inspection: Inspection): Fields<Inspection> => [
  ['检验单号：', 'inspDocNo'],
  ...inspectionFields(inspection),
]
