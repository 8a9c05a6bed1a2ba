/*
 * Prepares stored records for display: labelled fields of a check item, and a task under other
 * field names. In asInspection the task is spread last but for the type, so names that the service
 * has filled win.
 */
import type { Fields } from '@/components/cards/fields'
import { defectLevels, type InspectionKind } from '../../kinds'
import type { Inspection } from '../../newer/records'
import type { CheckItem, InspectionTask } from '../../records'

/**
 * Found by position, so the order must match defectLevels.
 */
const levelNames = ['严重', '一般', '轻微']
/**
 * Codes are compared as text. An unknown code gives index -1, and the raw value is shown.
 */
const levelName = ({ defectLevel }: CheckItem) =>
  levelNames[defectLevels.findIndex(({ code }) => code === String(defectLevel))] ?? defectLevel

export const itemFields: Fields<CheckItem> = [
  ['检验类型：', 'checkDetail'],
  ['规格标准：', 'standard'],
  ['检验性质：', 'checkNatureStr'],
  ['缺陷等级：', levelName],
  ['检验工具：', 'checkTool'],
  ['抽样方案：', 'sampleTypeStr'],
  ['抽样参数：', 'sampleParams'],
  ['抽样数量：', 'sampleCount'],
]

/** A task under the names of the newer inspections, which some services give it already. */
export const asInspection = (task: InspectionTask, kind: InspectionKind): Inspection => ({
  inspDocNo: task.checkoutCode,
  arrivalDocNo: task.arrivalBillNo,
  sendOutNo: task.omDeliverOrder,
  productOrderNo: task.productionWorkNo,
  materName: task.materialCodeStr,
  materCode: task.materialCode,
  materSpec: task.materialSpec,
  sampleSize: task.sampleNum,
  supplierName: task.supplierCodeStr,
  defaultRealname: task.checkoutUserStr,
  ...task,
  standardType: kind.toUpperCase(),
})
