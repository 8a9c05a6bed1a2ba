/*
 * Turns the status of a request into a tag, and what else a line knows into labelled fields, where
 * a missing quantity shows as empty text.
 */
import type { Fields } from '@/components/cards/fields'
import { counted } from '../documents/counted'
import { statusOf } from '../documents/status'
import type { MaterialRequest, RequestLine } from './records'

const tagOf = statusOf({ todo: '待出库', partial: '部分出库', done: '已出库' })
/** The service has its own names for the states. */
export const statusTag = ({ status, statusName }: Pick<MaterialRequest, 'status' | 'statusName'>) => {
  const tag = tagOf(status)
  // Only the text gives way to `statusName`; the type still follows `status`, and an empty name
  // leaves the tag's own text.
  return { ...tag, text: statusName || tag.text }
}

/**
 * `counted` reads `unitName`, so without this the auxiliary quantities would carry the main unit.
 */
const auxiliary = ({ auxiliaryUnitName }: RequestLine) => ({ unitName: auxiliaryUnitName })
/** What else is known of a line. */
export const lineFacts: Fields<RequestLine> = [
  ['需求辅单位数', row => counted(row.subDemandQty, auxiliary(row))],
  ['已领辅单位数', row => counted(row.subCommitQty, auxiliary(row))],
  ['可用库存数', row => counted(row.availableQty, row)],
  ['实时库存数', row => counted(row.realtimeQty, row)],
  ['生产工单', 'orderCode'],
  ['生产任务单', 'taskId'],
  ['销售单号', 'orderSaleNo'],
  ['MRP单号', 'mrpNo'],
]
