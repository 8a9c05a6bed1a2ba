import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'

/** The form of a task that is written by hand. */
export interface ManualTask {
  materCode: string
  batchNum: number | string
  supplierCode: string
  arrivalDocNo: string
  sendOutNo: string
  workshopCode: string
  plCode: string
  inspUserNames: string | string[]
}
type Field = keyof ManualTask

const missing: Record<Field, string> = {
  materCode: '请选择 物料信息',
  batchNum: '请输入 批次数量',
  supplierCode: '请选择 供应商',
  arrivalDocNo: '请输入 到货单号',
  sendOutNo: '请输入 发货单号',
  workshopCode: '请选择 生产车间',
  plCode: '请选择 生产产线',
  inspUserNames: '请选择 预设检验员',
}

const made: Field[] = ['materCode', 'batchNum', 'workshopCode', 'plCode', 'inspUserNames']
/** What has to be filled in, in the order in which the user is told. */
export const neededFields = {
  iqc: ['materCode', 'batchNum', 'supplierCode', 'inspUserNames', 'arrivalDocNo'],
  oqc: ['materCode', 'batchNum', 'inspUserNames', 'sendOutNo'],
  pqc: made,
  fqc: made,
} satisfies Record<string, Field[]>

const quantityRules: Rule<unknown>[] = [
  [value => Number(value) <= 0, '批次数量必须大于0'],
  [value => !/^\d+(\.\d{1,4})?$/.test(String(Number(value))), '批次数量：请输入大于0的数字，且最多只保留4位小数'],
]

/** What is wrong with a field. */
export function manualTaskFault(field: Field, value: unknown): string | undefined {
  if (isNull(value)) return missing[field]
  return field === 'batchNum' ? firstFailure(quantityRules, value) : undefined
}
