import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import type { SalesLine } from '../sales'
import { round } from '../warehouse/quantities'
import type { Issues } from '../warehouse/issues'
import type { Receipts } from '../warehouse/receipts'
import { reportFirst } from './firstReports'
import { firstOrders, type WorkOrder } from './orders'
import { createReports } from './reports'
import { newSteps, type Step } from './steps'

interface Neighbours {
  people: Person[]
  salesLines: SalesLine[]
  issues: Issues
  receipts: Receipts
}

/** What small factories make, and what people report and earn with it. */
export function createWorkOrders(ids: Ids, { people, salesLines, issues, receipts }: Neighbours) {
  const orders = firstOrders(ids, salesLines)
  const reports = createReports(ids, receipts)
  reportFirst(reports, orders, people)

  const [begun, next, last] = orders
  begun.issues.push(
    issues.add(
      'producePicking',
      [
        ['M-1001', 30, 10],
        ['M-2001', 160],
      ],
      { partner: '装配车间' },
    ),
  )
  next.issues.push(issues.add('producePicking', [['M-2002', 12, 12]], { partner: '装配车间' }))
  next.receipts.push(receipts.add('PRODUCTION_IN', [[next.materialNo, 20, 5]], { partner: '装配车间' }))
  last.receipts.push(receipts.add('PRODUCTION_IN', [[last.materialNo, 4]], { partner: '总装车间' }))

  const productSteps = new Map<string, Step[]>()

  return {
    orders,
    reports,
    /** The steps of the work on a product without an order. */
    stepsOf(materialNo: string) {
      const steps = productSteps.get(materialNo) ?? newSteps(ids, materialNo)
      productSteps.set(materialNo, steps)
      return steps
    },
    find: (orderCode?: string) => orders.find(order => order.orderCode === orderCode),
    /** What is still to make of a paused order becomes a new one, if there is anything. */
    derive(order: WorkOrder) {
      const wanted = round(order.wanted - reports.goodOf(order.steps.at(-1)!))
      if (wanted <= 0) return undefined
      const own = { orderCode: ids.newNumber('WO'), status: 0, wanted, createTime: timeText() }
      const derived = { ...order, ...own, steps: newSteps(ids, order.materialNo), inspections: [], issues: [], receipts: [] }
      orders.unshift(derived)
      return derived
    },
  }
}
