import type { Ids } from '../ids'
import type { Person } from '../people'
import { reportFirst } from './firstReports'
import { createGroups } from './groups'
import { createOrders, type Order, type Station, type Step } from './orders'
import { createReports } from './reports'
import { staffOf } from './staff'

/** A user has chosen to work at a station, on one step of an order. */
export interface Binding {
  account: string
  order: Order
  step: Step
  station: Station
}

/** What people report at their stations, what their leaders confirm, and how they share their wages. */
export function createWorkReports(ids: Ids, people: Person[]) {
  const staff = staffOf(people)
  const orders = createOrders(ids)
  const reports = createReports(ids)
  reportFirst(reports, orders, people)

  return {
    staff,
    isStaff: (account: string) => staff.some(person => person.account === account),
    nameOf: (account: string) => staff.find(person => person.account === account)?.realName ?? account,
    orders,
    find: (orderCode?: string) => orders.find(order => order.orderCode === orderCode),
    /** A step with its order. */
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
