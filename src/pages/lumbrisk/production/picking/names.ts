import type { Fields } from '@/components/cards/fields'
import { quantityText } from '../documents/quantityText'
import { statusOf } from '../documents/status'
import type { MaterialRequest, RequestLine } from './records'

const tagOf = statusOf({ todo: '待出库', partial: '部分出库', done: '已出库' })
/** Tag for the status of a request. The name that the service sends has priority. */
export const statusTag = ({ status, statusName }: Pick<MaterialRequest, 'status' | 'statusName'>) => {
  const tag = tagOf(status)
  return { ...tag, text: statusName || tag.text }
}

const auxiliaryUnit = ({ auxiliaryUnitName }: RequestLine) => ({ unitName: auxiliaryUnitName })
/** Further data of a line. */
export const lineFacts: Fields<RequestLine> = [
  ['需求辅单位数', row => quantityText(row.subDemandQty, auxiliaryUnit(row))],
  ['已领辅单位数', row => quantityText(row.subCommitQty, auxiliaryUnit(row))],
  ['可用库存数', row => quantityText(row.availableQty, row)],
  ['实时库存数', row => quantityText(row.realtimeQty, row)],
  ['生产工单', 'orderCode'],
  ['生产任务单', 'taskId'],
  ['销售单号', 'orderSaleNo'],
  ['MRP单号', 'mrpNo'],
]
