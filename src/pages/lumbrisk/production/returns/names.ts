import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { quantityText } from '../documents/quantityText'
import { statusOf } from '../documents/status'
import type { ProductionReturn, ReturnableMaterial, ReturnLine } from './records'

export const statusTag = statusOf({ todo: '待入库', partial: '部分入库', done: '已入库' })

/** Key of an issued material. The material number is not unique, since several documents may contain it. */
export const keyOf = ({ stockOutDetailId }: Pick<ReturnableMaterial, 'stockOutDetailId'>) => String(stockOutDetailId)

/** Storage place of a line, such as "原料仓 / A区 / --". Empty if none is known. */
export const placeOfLine = (line: ReturnLine) =>
  line.warehouseName || line.shelfAreaName || line.shelfName ? placeText(line, ' / ') : ''

/** Fields of a return in lists and details. */
export const returnFields: Fields<ProductionReturn> = [
  ['工厂', 'factoryName'],
  ['车间', 'supplyName'],
  ['单据日期', 'billDate'],
  ['备注', 'remark'],
]

/** All fields of a line. */
export const lineFacts: Fields<ReturnLine> = [
  ['物料编码', 'materialNo'],
  ['物料名称', 'modelName'],
  ['规格型号', 'modelSpec'],
  ['领料单', 'sourceBillNo'],
  ['生产工单', 'orderCode'],
  ['生产任务单', 'taskId'],
  ['可退料数量', line => quantityText(line.ableApplyQuantity, line)],
  ['申请退料数量', line => quantityText(line.applyQuantity, line)],
  ['已入库数量', line => quantityText(line.stockInQuantity, line)],
  ['退回仓库', placeOfLine],
]
