/*
 * Creates the parts of production in the order in which they need each other, and gives running
 * tasks their first material and reports. All parts work on the same tasks, stock and machines, so
 * a change made through one is seen by the others.
 */
import type { Ids } from '../ids'
import type { Inspections } from '../quality'
import type { Issues } from '../warehouse/issues'
import type { Receipts } from '../warehouse/receipts'
import type { Stock } from '../warehouse/stock'
import { createFeeding } from './feeding'
import { createMachines } from './machines'
import { createMoulds } from './moulds'
import { createProductionOrders } from './orders'
import { createParameters } from './parameters'
import { createReports } from './reports'
import { createRequests } from './requests'
import { createTasks } from './tasks'

/** Production: orders, tasks, materials, machines and moulds. */
export function createProduction(ids: Ids, stock: Stock, issues: Issues, receipts: Receipts, inspections: Inspections) {
  const orders = createProductionOrders()
  // Tasks and requests need each other. The arrow function looks `requests` up only when called,
  // so `createTasks` must not call it while it is still running: the constant has no value until
  // the next statement.
  const tasks = createTasks(ids, orders, inspections, (...args) => requests.issuedFor(...args))
  const requests = createRequests(ids, issues, receipts, tasks.byCode)
  const feeding = createFeeding(ids, stock)
  const reports = createReports(ids, stock)
  // Tasks without reported pieces start with no material.
  for (const task of tasks.all.filter(({ reportedQuantity }) => reportedQuantity)) {
    feeding.addInitial(task)
    reports.addInitial(task)
  }
  const machines = createMachines()
  const parameters = createParameters(ids, tasks.all)
  return { orders, tasks, requests, feeding, reports, machines, moulds: createMoulds(machines), parameters }
}
