/*
 * Defines the work order and generates 46 starting orders by cycling through short lists of
 * products, lines, statuses and quantities. Each order gets its own steps and empty lists, which
 * reports and warehouse documents fill later. Dates are relative to the current day.
 */
import dayjs from 'dayjs'
import type { Ids } from '../ids'
import { prodLines } from '../production/machines'
import type { Task } from '../quality/tasks'
import { timeText } from '../records'
import type { SalesLine } from '../sales'
import type { Issue } from '../warehouse/issues'
import type { Receipt } from '../warehouse/receipts'
import { madeProducts, newSteps, type Step } from './steps'

/** A production order of a small factory. */
export interface WorkOrder {
  orderCode: string
  /** 0 not released, 1 ready, 2 in production, 3 paused, 5 finished, 11 material problem, 12 process problem. */
  status: number
  materialNo: string
  quantity: number
  start: string
  end: string
  createTime: string
  workshopCode: string
  lineCode: string
  /**
   * The first sales line with the same product. Orders of one product share this object, and it is
   * undefined if no line matches.
   */
  salesLine?: SalesLine
  remark: string
  steps: Step[]
  inspections: Task[]
  /** Material issues and receipts of the warehouse for this order. */
  issues: Issue[]
  receipts: Receipt[]
}

export const inProduction = 2
export const paused = 3
export const finished = 5

/**
 * The cycle of 12 is a multiple of the four products, so a position always gets the same product:
 * the finished orders, at 6, 18, 30 and 42, are all for M-3001.
 */
const firstStatuses = [2, 2, 2, 2, 3, 2, 5, 1, 0, 11, 2, 12]
/**
 * Negative values lie in the past. The order at 11 starts today (-3 + 3) and ends in 4 days (-1 +
 * 3 + 2), so an end is always 2 to 4 days after its start.
 */
const dayFrom = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')

/** Orders in all states, several of each. */
export const firstOrders = (ids: Ids, salesLines: SalesLine[]) =>
  Array.from({ length: 46 }, (_, at): WorkOrder => {
    const materialNo = madeProducts[at % madeProducts.length]
    const { workshopCode, plCode } = prodLines[at % prodLines.length]
    return {
      orderCode: ids.newNumber('WO'),
      status: firstStatuses[at % firstStatuses.length],
      materialNo,
      quantity: 40 + (at % 5) * 40,
      start: dayFrom(-3 + (at % 4)),
      end: dayFrom(-1 + (at % 4) + (at % 3)),
      createTime: timeText(at * 7 + 100),
      workshopCode,
      lineCode: plCode,
      salesLine: salesLines.find(({ omProductmodel }) => omProductmodel === materialNo),
      remark: at % 3 ? '' : '首批试装，请优先安排',
      steps: newSteps(ids, materialNo),
      inspections: [],
      issues: [],
      receipts: [],
    }
  })
