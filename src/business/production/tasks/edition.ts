import type { Fields } from '@/components/cards/fields'
import type { ProductionTask } from '@/api/production'

/** Options of an edition for the task screens. */
export interface TaskEdition {
  /** Query that finds a task by its number. */
  taskQuery: (code: string) => object
  /** Fields shown first on a task card. */
  firstFields?: Fields<ProductionTask>
  /** Whether work on a task starts from the overview, since the edition has no other task list. */
  startsFromOverview?: boolean
}

export const plainTasks: TaskEdition = { taskQuery: productionOrderCode => ({ productionOrderCode }) }
