import type { Ids } from '../ids'
import type { Inspections } from '../quality'
import type { Stock } from '../warehouse/stock'
import { createFeeding } from './feeding'
import { createMachines } from './machines'
import { createMoulds } from './moulds'
import { createProductionOrders } from './orders'
import { createReports } from './reports'
import { createTasks } from './tasks'

/** What the factory makes, of what, and with what. */
export function createProduction(ids: Ids, stock: Stock, inspections: Inspections) {
  const orders = createProductionOrders()
  const tasks = createTasks(ids, orders, inspections)
  const feeding = createFeeding(ids, stock)
  const reports = createReports(ids, stock)
  for (const task of tasks.all.filter(({ reported }) => reported)) {
    feeding.begin(task)
    reports.begin(task)
  }
  return { orders, tasks, feeding, reports, machines: createMachines(), moulds: createMoulds() }
}
