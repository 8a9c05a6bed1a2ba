import type { Fields } from '@/components/cards/fields'
import type { WorkOrder } from './records'
import type { Mode, OrderAction } from './statuses'

/** What an edition does in its own way with work orders. */
export interface WorkOrderEdition {
  /** What a card also says of an order, and what only the one in the list of orders does. */
  cardFields?: Fields<WorkOrder>
  listFields?: Fields<WorkOrder>
  /** What can also be done with an order in production, on its card in the list of orders too. */
  actions?: OrderAction[]
  /** What a list tells the page of an order about why it is opened. */
  opensFor: (mode: Mode) => { show: Mode; isReport?: 0 | 1 }
  /** What the user is told of a code that is neither of a station nor of an order. */
  unreadable: string
  /** What the sort panel calls the planned days: "计划" or "任务". */
  planned: string
  /** How somebody's own reports are asked for: by the day of the work, or with several days by that of the report. */
  ownPeriod: 'day' | 'days'
}

export const plainWorkOrders: WorkOrderEdition = {
  opensFor: mode => ({ show: mode }),
  unreadable: '不能识别此二维码',
  planned: '计划',
  ownPeriod: 'day',
}

export const byDay = (day: string) => ({ startTime: day, endTime: day })
export const byDays = (first: string, last: string) => ({ createStartTime: first, createEndTime: last })
