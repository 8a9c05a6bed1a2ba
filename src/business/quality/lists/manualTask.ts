import type { Option } from '@/kit/notices/pickOne'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { inspectionKinds, type InspectionKind } from '../kinds'
import type { NewTaskBody } from '../service'

/** Fields of a task that is created by hand: typed, or picked from a list. */
const typedFields = { batchNum: '批次数量', arrivalDocNo: '到货单号', sendOutNo: '发货单号' }
const pickedFields = {
  materCode: '物料信息',
  supplierCode: '供应商',
  workshopCode: '生产车间',
  plCode: '生产产线',
  inspUserNames: '预设检验员',
}
export type PickedField = keyof typeof pickedFields
type Field = keyof typeof typedFields | PickedField

export const fieldNames: Record<Field, string> = { ...typedFields, ...pickedFields }
export const isPicked = (field: Field): field is PickedField => field in pickedFields

/** Form data of a task that is created by hand. Typed fields only have a value, no label. */
export type ManualTask = Record<Field, Option>
export const emptyTask = () =>
  Object.fromEntries(Object.keys(fieldNames).map(field => [field, { value: '', label: '' }])) as ManualTask

const productionFields: Field[] = ['materCode', 'batchNum', 'workshopCode', 'plCode', 'inspUserNames']
/** Required fields by kind of inspection, in the order of the form. */
export const neededFields: Record<InspectionKind, Field[]> = {
  iqc: ['materCode', 'batchNum', 'supplierCode', 'inspUserNames', 'arrivalDocNo'],
  oqc: ['materCode', 'batchNum', 'inspUserNames', 'sendOutNo'],
  fqc: productionFields,
  ipqc: productionFields,
  fai: productionFields,
}

const quantityRules: Rule<unknown>[] = [
  [value => Number(value) <= 0, '批次数量必须大于0'],
  [value => !/^\d+(\.\d{1,4})?$/.test(String(Number(value))), '批次数量：请输入大于0的数字，且最多只保留4位小数'],
]

/** Fault of a field. */
export function manualTaskFault(field: Field, value: unknown): string | undefined {
  if (isNull(value)) return `${isPicked(field) ? '请选择' : '请输入'} ${fieldNames[field]}`
  return field === 'batchNum' ? firstFailure(quantityRules, value) : undefined
}

/** Subject of the booking: the kind of inspection, the material, and the document or production line it comes from. */
export const subjectOf = (kind: InspectionKind, { materCode, arrivalDocNo, sendOutNo, plCode }: ManualTask) =>
  [kind, ...[materCode, arrivalDocNo, sendOutNo, plCode].map(({ value }) => value), '检验任务'].join(' ')

export const newTaskBody = (kind: InspectionKind, task: ManualTask) => ({
  businessScenario: inspectionKinds[kind].scenario,
  ...(Object.fromEntries(neededFields[kind].map(field => [field, task[field].value])) as unknown as NewTaskBody),
  checkoutUser: task.inspUserNames.value,
  inspUserNames: task.inspUserNames.label,
})
