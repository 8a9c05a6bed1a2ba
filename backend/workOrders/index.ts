/*
 * Builds the work orders and their report list, fills both with starting data and returns them
 * with lookups and a way to reorder missing pieces. Orders must exist before reports, which refer
 * to their steps. Reports belong to a step by its id, so the identity of steps decides which
 * quantities count where.
 */
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import type { SalesLine } from '../sales'
import { round } from '../warehouse/quantities'
import type { Issues } from '../warehouse/issues'
import type { Receipts } from '../warehouse/receipts'
import { addFirstReports } from './firstReports'
import { firstOrders, type WorkOrder } from './orders'
import { createReports } from './reports'
import { newSteps, type Step } from './steps'

interface Dependencies {
  people: Person[]
  salesLines: SalesLine[]
  issues: Issues
  receipts: Receipts
}

/** Work orders of small factories, with the reports and wages of their workers. */
export function createWorkOrders(ids: Ids, { people, salesLines, issues, receipts }: Dependencies) {
  const orders = firstOrders(ids, salesLines)
  const reports = createReports(ids, receipts)
  addFirstReports(reports, orders, people)

  const [firstOrder, secondOrder, thirdOrder] = orders
  firstOrder.issues.push(
    issues.add(
      'producePicking',
      [
        ['M-1001', 30, 10],
        ['M-2001', 160],
      ],
      { partner: '装配车间' },
    ),
  )
  secondOrder.issues.push(issues.add('producePicking', [['M-2002', 12, 12]], { partner: '装配车间' }))
  // The document also goes into the order's own list. It is not linked to a report, so withdrawing
  // a report leaves it in place.
  secondOrder.receipts.push(receipts.add('PRODUCTION_IN', [[secondOrder.materialNo, 20, 5]], { partner: '装配车间' }))
  thirdOrder.receipts.push(receipts.add('PRODUCTION_IN', [[thirdOrder.materialNo, 4]], { partner: '总装车间' }))

  // Steps are kept per product because `newSteps` assigns new ids on each call, and reports booked
  // under the old ids would no longer be found. An unknown product gets the steps of the last
  // route.
  const productSteps = new Map<string, Step[]>()

  return {
    orders,
    reports,
    /** Process steps of a product that is made without an order. */
    stepsOf(materialNo: string) {
      const steps = productSteps.get(materialNo) ?? newSteps(ids, materialNo)
      productSteps.set(materialNo, steps)
      return steps
    },
    findOrder: (orderCode?: string) => orders.find(order => order.orderCode === orderCode),
    /** Creates a new order for the open quantity of a paused one. Undefined if nothing is open. */
    derive(order: WorkOrder) {
      // Only good pieces from the last step count as done, so defective ones are ordered again:
      // 200 ordered and 150 good leave 50. Without reports on that step the full quantity is open.
      const openQuantity = round(order.quantity - reports.goodOf(order.steps.at(-1)!))
      if (openQuantity <= 0) return undefined
      const newFields = { orderCode: ids.newNumber('WO'), status: 0, quantity: openQuantity, createTime: timeText() }
      // The spread would share the lists with the source order, so each is replaced. New steps
      // also keep the old reports from counting for the new order.
      const derivedOrder = {
        ...order,
        ...newFields,
        steps: newSteps(ids, order.materialNo),
        inspections: [],
        issues: [],
        receipts: [],
      }
      orders.unshift(derivedOrder)
      return derivedOrder
    },
  }
}
