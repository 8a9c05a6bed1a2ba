import type { Fields } from '@/components/cards/fields'
import { isSameId } from '@/utils/tool'
import type { CheckOrder, Device, Id, RepairOrder, UpkeepOrder, WorkQuery } from '../records'

/** A check, an upkeep or a repair, as services and addresses name them. */
export type OrderKind = '1' | '2' | '3'

/** An order of any kind: each has the fields of its own. */
export type DeviceOrder = CheckOrder & UpkeepOrder & RepairOrder

/** Nobody has done it yet, as far as is known. */
const isWaiting = ({ status }: { status?: string | null }) => String(status ?? '1') === '1'
const doneBy = (person: 'checkBy' | 'upkeepBy' | 'repairBy') => (order: DeviceOrder) => (isWaiting(order) ? '' : order[person])

interface KindOfOrder {
  name: '点检' | '保养' | '维修'
  /** Where a device has such orders, and how many of them wait. */
  orders: 'waitCheckList' | 'waitUpkeepList' | 'waitRepairList'
  count: keyof Device & `wait${string}Num`
  code: 'checkOrderNo' | 'upkeepOrderNo' | 'repairOrderNo'
  /** When it was done. */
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
      ['点检人：', doneBy('checkBy')],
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
      ['保养人：', doneBy('upkeepBy')],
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
      ['维修人：', doneBy('repairBy')],
      ['维修时间：', 'repairDate'],
    ],
  },
}
export const kindsOfOrders = Object.keys(orderKinds) as OrderKind[]

/** What a new one is booked as. Its plan counts for upkeep alone: it also comes along with whatever is begun later. */
export const subjectOf = ({ id, type, infoUpkeepId }: WorkQuery) =>
  `设备${id} ${type} ${String(type) === '2' ? infoUpkeepId : ''}`

export const ordersOf = (device: Device, kind: OrderKind): DeviceOrder[] => device[orderKinds[kind].orders] ?? []
/** Nothing: the device does not list it any more, since it is done. */
export const findOrder = (device: Device, kind: OrderKind, orderId?: Id) =>
  ordersOf(device, kind).find(({ id }) => isSameId(id, orderId))
/** The same if it still has to be done. Some services give a new order another state; once it is done, it has a date too. */
export function findDue(device: Device, kind: OrderKind, orderId?: Id) {
  const order = findOrder(device, kind, orderId)
  return order && (isWaiting(order) || !order[orderKinds[kind].date]) ? order : undefined
}
