import type { Fields } from '@/components/cards/fields'
import { isSameId } from '@/utils/tool'
import type { CheckOrder, Device, Id, RepairOrder, UpkeepOrder, WorkQuery } from '../records'

/** Code of a check ("1"), an upkeep ("2") or a repair ("3") in services and addresses. */
export type OrderKind = '1' | '2' | '3'

/** An order of any kind. Each kind has values only in its own fields. */
export type DeviceOrder = CheckOrder & UpkeepOrder & RepairOrder

/** Whether an order is still open. Without a status it counts as open. */
const isWaiting = ({ status }: { status?: string | null }) => String(status ?? '1') === '1'
const finishedBy = (person: 'checkBy' | 'upkeepBy' | 'repairBy') => (order: DeviceOrder) =>
  isWaiting(order) ? '' : order[person]

interface KindOfOrder {
  name: '点检' | '保养' | '维修'
  /** Fields of a device with its open orders of this kind, and with their number. */
  orders: 'waitCheckList' | 'waitUpkeepList' | 'waitRepairList'
  count: keyof Device & `wait${string}Num`
  code: 'checkOrderNo' | 'upkeepOrderNo' | 'repairOrderNo'
  /** Field with the time when the order was finished. */
  date: 'checkDate' | 'upkeepDate' | 'repairDate'
  fields: Fields<DeviceOrder>
}

export const orderKinds: Record<OrderKind, KindOfOrder> = {
  1: {
    name: '点检',
    orders: 'waitCheckList',
    count: 'waitCheckNum',
    code: 'checkOrderNo',
    date: 'checkDate',
    fields: [
      ['点检项：', 'checkNum'],
      ['异常项：', 'unusualNum'],
      ['点检人：', finishedBy('checkBy')],
      ['点检时间：', 'checkDate'],
    ],
  },
  2: {
    name: '保养',
    orders: 'waitUpkeepList',
    count: 'waitUpkeepNum',
    code: 'upkeepOrderNo',
    date: 'upkeepDate',
    fields: [
      ['保养项：', 'upkeepNum'],
      ['异常项：', 'unusualNum'],
      ['保养人：', finishedBy('upkeepBy')],
      ['保养时间：', 'upkeepDate'],
    ],
  },
  3: {
    name: '维修',
    orders: 'waitRepairList',
    count: 'waitRepairNum',
    code: 'repairOrderNo',
    date: 'repairDate',
    fields: [
      ['维修人：', finishedBy('repairBy')],
      ['维修时间：', 'repairDate'],
    ],
  },
}
export const kindsOfOrders = Object.keys(orderKinds) as OrderKind[]

/** Subject of a new order for `useBooking`. The plan counts only for upkeep: the query of other work may contain it from before. */
export const subjectOf = ({ id, type, infoUpkeepId }: WorkQuery) =>
  `设备${id} ${type} ${String(type) === '2' ? infoUpkeepId : ''}`

export const ordersOf = (device: Device, kind: OrderKind): DeviceOrder[] => device[orderKinds[kind].orders] ?? []
/** Returns an open order. Undefined if the device no longer lists it, since it is done. */
export const findOrder = (device: Device, kind: OrderKind, orderId?: Id) =>
  ordersOf(device, kind).find(({ id }) => isSameId(id, orderId))
/** Returns an order if it still has to be done. Some services use other codes for open orders, so one without a date is open. */
export function findDue(device: Device, kind: OrderKind, orderId?: Id) {
  const order = findOrder(device, kind, orderId)
  return order && (isWaiting(order) || !order[orderKinds[kind].date]) ? order : undefined
}
