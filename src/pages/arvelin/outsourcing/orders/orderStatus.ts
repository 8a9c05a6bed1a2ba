import dayjs from 'dayjs'
import { isNull } from '@/utils/tool'
import type { Figure } from '../records'

export const processTypes = [
  { value: '0', label: '正常委外' },
  { value: '2', label: '连续委外' },
]
export const processTypeName = (type: unknown) => processTypes.find(({ value }) => value === String(type))?.label

/** Status options of the filter. The orders in the list come with their own status texts. */
export const receiptStatusList = [
  { value: '1', label: '新建' },
  { value: '2', label: '已取消' },
  { value: '3', label: '待审核' },
  { value: '4', label: '待发料' },
  { value: '5', label: '发料中' },
  { value: '6', label: '待收料' },
  { value: '7', label: '部分收料' },
  { value: '8', label: '已完成' },
  { value: '999', label: '部分发料' },
]

export type OrderAction = '删 除' | '编 辑' | '取 消' | '审 核' | '发 料' | '收 料'

const actions: Record<string, OrderAction[]> = {
  1: ['删 除', '编 辑'],
  3: ['取 消', '审 核'],
  4: ['取 消', '发 料'],
  5: ['取 消'],
  6: ['收 料'],
  7: ['收 料'],
  999: ['发 料', '收 料'],
}
/** Actions that the status of an order allows. The last one is the next step. */
export const actionsOf = (status?: Figure) => actions[String(status)] ?? []

/** Returns a check whether the status of an order allows an action. A new order has no status and allows all. */
export const isOpenTo =
  (action: OrderAction) =>
  ({ receiptStatus }: { receiptStatus?: Figure }) =>
    isNull(receiptStatus) || actionsOf(receiptStatus).includes(action)

/** Whether a range is longer than the 31 days allowed in the filter, including the first and the last day. */
export const isTooLong = (startDate: string, endDate: string) => dayjs(endDate).diff(startDate, 'day') + 1 > 31
