import type { ProductionTask } from '@/api/production'
import type { Fields } from '@/components/cards/fields'
import { shortenNumbers } from '@/utils/decimal'

const joined = (...texts: unknown[]) => texts.filter(Boolean).join(' ')

/** Fields of a task card in the full list. */
export const listFields: Fields<ProductionTask> = [
  ['工序', 'processName'],
  ['产品', ({ productName, productSpec }) => joined(productName, productSpec)],
  ['排产数量', 'productionNumber'],
  ['已报工入库', ({ confirmNumber }) => shortenNumbers(confirmNumber)],
  ['任务开始：', 'planStartTime'],
]

/** Fields of a task card among the tasks found by a scan. */
export const scannedFields: Fields<ProductionTask> = [
  ['工序', 'processName'],
  ['产品', ({ productCode, productName, productSpec }) => joined(productCode, productName, productSpec)],
  ['任务排产', ({ needNumber }) => shortenNumbers(needNumber)],
  ['已投数量', 'feedingNum'],
  ['已报数量', 'recordNum'],
  ['生产设备', 'productionEquipName'],
]
