import { isNull } from '@/utils/tool'
import type { Quantity, WorkOrder, WorkOrderProcess } from './records'

/** Statuses of a work order with their tags. An order that is not released yet has the status 0. */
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

/** Status tag of an order, with the name from the service. In some lists the service sends only this name. */
export const statusOf = ({ orderStatus, orderStatusCn }: WorkOrder) => {
  const knownStatus =
    workOrderStatuses.find(({ value }) => value === Number(orderStatus)) ??
    workOrderStatuses.find(({ label }) => label === orderStatusCn)
  return { text: orderStatusCn || knownStatus?.label || '', type: knownStatus?.type ?? 'info' }
}

export const hasStatus = ({ orderStatus }: Pick<WorkOrder, 'orderStatus'>, status: number) => Number(orderStatus) === status

/** Mode in which an order is opened: for viewing it, for reporting on it, or for approving reports. */
export type Mode = 0 | 1 | 2
export const viewing: Mode = 0
export const reporting: Mode = 1
export const approving: Mode = 2

/** An action on an order: a change of its status, or another operation. */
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

/** Actions that an order has in a mode. `extraActions`: those of an edition for an order in production. */
export function workOrderActions(order: WorkOrder, mode: Mode, extraActions: OrderAction[] = []): OrderAction[] {
  if (hasStatus(order, finished) || mode === reporting) return []
  if (mode === approving) return [{ text: '审批', does: 'approve' }]
  const commonActions = isNull(order.orderStatus) ? [] : (actions[Number(order.orderStatus)] ?? [])
  return hasStatus(order, inProduction) ? [...commonActions, ...extraActions] : commonActions
}

/** Progress of a step as a fraction. */
export const shareOf = ({ processPercent, completePercent }: WorkOrderProcess) => Number(processPercent || completePercent) || 0

/** Returns "12.34%" for 0.1234. */
export const shareText = (share?: Quantity | null) => `${(Number(share) * 100 || 0).toFixed(2)}%`
