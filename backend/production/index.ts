import type { Ids } from '../ids'
import type { Inspections } from '../quality'
import { createMachines } from './machines'
import { createMoulds } from './moulds'
import { createProductionOrders } from './orders'
import { createTasks } from './tasks'

/** What the factory makes, and with what. */
export function createProduction(ids: Ids, inspections: Inspections) {
  const orders = createProductionOrders()
  return { orders, tasks: createTasks(ids, orders, inspections), machines: createMachines(), moulds: createMoulds() }
}
