import type { Ids } from '../ids'
import type { Person } from '../people'
import { addFirstReports } from './firstReports'
import { createGroups } from './groups'
import { createOrders, type Order, type Station, type Step } from './orders'
import { createReports } from './reports'
import { staffOf } from './staff'

/** The station and the order step at which a user works. */
export interface Binding {
  account: string
  order: Order
  step: Step
  station: Station
}

/** Reports of workers at their stations, the confirmations of their leaders, and the wages of groups. */
export function createWorkReports(ids: Ids, people: Person[]) {
  const staff = staffOf(people)
  const orders = createOrders(ids)
  const reports = createReports(ids)
  addFirstReports(reports, orders, people)

  return {
    staff,
    isStaff: (account: string) => staff.some(person => person.account === account),
    nameOf: (account: string) => staff.find(person => person.account === account)?.realName ?? account,
    orders,
    findOrder: (orderCode?: string) => orders.find(order => order.orderCode === orderCode),
    /** An order step with its order. Undefined if the id is unknown. */
    stepOf(id?: string) {
      const order = orders.find(({ steps }) => steps.some(step => step.id === id))
      return order && { order, step: order.steps.find(step => step.id === id)! }
    },
    reports,
    bindings: [] as Binding[],
    groups: createGroups(ids, staff),
  }
}

export type WorkReports = ReturnType<typeof createWorkReports>
