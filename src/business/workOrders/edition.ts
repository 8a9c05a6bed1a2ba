import type { Fields } from '@/components/cards/fields'
import type { WorkOrder } from './records'
import type { Mode, OrderAction } from './statuses'

/** What differs between the editions of the work order screens. */
export interface WorkOrderEdition {
  /** Additional fields on all order cards, and on those of the order list alone. */
  cardFields?: Fields<WorkOrder>
  listFields?: Fields<WorkOrder>
  /** Additional actions for an order in production. "inspectLast" also has a button in the order list. */
  actions?: OrderAction[]
  /** Query fields with which a list opens an order in a mode. */
  modeQuery: (mode: Mode) => { show: Mode; isReport?: 0 | 1 }
  /** Message for a scanned code that is neither a station nor an order. */
  unreadableText: string
  /** Word for "planned" in the sort panel: "计划" or "任务". */
  plannedWord: string
  /** Filter for the user's own reports: one "day" on which the work was done, or several "days" on which it was reported. */
  ownPeriod: 'day' | 'days'
}

export const plainWorkOrders: WorkOrderEdition = {
  modeQuery: mode => ({ show: mode }),
  unreadableText: '不能识别此二维码',
  plannedWord: '计划',
  ownPeriod: 'day',
}

export const byDay = (day: string) => ({ startTime: day, endTime: day })
export const byDays = (first: string, last: string) => ({ createStartTime: first, createEndTime: last })
