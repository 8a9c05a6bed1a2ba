import { isNull } from '@/utils/tool'
import type { Quantity, WorkOrder, WorkOrderProcess } from './records'

/** What state an order is in, and how its tag looks. One that is not released yet is 0. */
export const workOrderStatuses = [
  { value: 1, label: '准备', type: 'warning' },
  { value: 2, label: '生产中', type: 'primary' },
  { value: 3, label: '临时下线', type: 'error' },
  { value: 5, label: '完工', type: 'success' },
  { value: 11, label: '物料异常', type: 'error' },
  { value: 12, label: '工艺异常', type: 'error' },
]

export const inProduction = 2
export const finished = 5

/** The service names the state itself, and in some lists gives nothing but the name. */
export const statusOf = ({ orderStatus, orderStatusCn }: WorkOrder) => {
  const known =
    workOrderStatuses.find(({ value }) => value === Number(orderStatus)) ??
    workOrderStatuses.find(({ label }) => label === orderStatusCn)
  return { text: orderStatusCn || known?.label || '', type: known?.type ?? 'info' }
}

export const hasStatus = ({ orderStatus }: Pick<WorkOrder, 'orderStatus'>, status: number) => Number(orderStatus) === status

/** Why an order is opened: to look at it, to report on it, or to approve what was reported. */
export type Mode = 0 | 1 | 2
export const looking: Mode = 0
export const reporting: Mode = 1
export const approving: Mode = 2

/** What somebody can do about an order: it gets another state, or something is done with it as it is. */
export type OrderAction = { text: string } & (
  { status: number; does?: undefined } | { does: 'inspectFirst' | 'inspectLast' | 'derive' | 'approve'; status?: undefined }
)

const actions: Record<number, OrderAction[] | undefined> = {
  0: [{ text: '发布', status: 1 }],
  1: [
    { text: '上线', status: 2 },
    { text: '撤销', status: 0 },
  ],
  2: [
    { text: '完工', status: 5 },
    { text: '暂停', status: 3 },
    { text: '首检', does: 'inspectFirst' },
    { text: '撤销', status: 1 },
  ],
  3: [
    { text: '恢复', status: 2 },
    { text: '派生', does: 'derive' },
  ],
}

/** `more`: what an edition also does with an order in production. */
export function workOrderActions(order: WorkOrder, mode: Mode, more: OrderAction[] = []): OrderAction[] {
  if (hasStatus(order, finished) || mode === reporting) return []
  if (mode === approving) return [{ text: '审批', does: 'approve' }]
  const known = isNull(order.orderStatus) ? [] : (actions[Number(order.orderStatus)] ?? [])
  return hasStatus(order, inProduction) ? [...known, ...more] : known
}

/** How much of a step is done. */
export const shareOf = ({ processPercent, completePercent }: WorkOrderProcess) => Number(processPercent || completePercent) || 0

/** 0.1234: "12.34%". */
export const shareText = (share?: Quantity | null) => `${(Number(share) * 100 || 0).toFixed(2)}%`
