import type { ArrivalLine } from '@/business/purchasing/records'
import type { Fields } from '@/components/cards/fields'

/** What is shown of the order of a line that arrives. */
export const orderedFields: Fields<ArrivalLine> = [
  ['送货单位：', 'convertArrivalUnitName'],
  ['订单剩余数量：', 'syQty'],
  ['计划到货日期：', 'planDate'],
  ['采购数量：', 'planQty'],
]
