import type { ArrivalLine } from '@/business/purchasing/records'
import type { Fields } from '@/components/cards/fields'

/** Rows with the order data of an arrival line. */
export const orderedFields: Fields<ArrivalLine> = [
  ['送货单位：', 'convertArrivalUnitName'],
  ['订单剩余数量：', 'syQty'],
  ['计划到货日期：', 'planDate'],
  ['采购数量：', 'planQty'],
]
