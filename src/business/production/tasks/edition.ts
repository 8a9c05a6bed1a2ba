import type { Fields } from '@/components/cards/fields'
import type { ProductionTask } from '@/api/production'

/** What an edition does in its own way with tasks. */
export interface TaskEdition {
  /** How the service is asked for a task by its number. */
  asked: (code: string) => object
  /** What its cards show above all else. */
  shownFirst?: Fields<ProductionTask>
  /** Where there is no other list, the work on a task starts from the overview. */
  startsFromOverview?: boolean
}

export const plainTasks: TaskEdition = { asked: productionOrderCode => ({ productionOrderCode }) }
