import type { ProductionTask } from '@/api/production'
import { endpoints } from '@/api/request'

const { get } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

export const taskSearch = {
  /** The tasks to which a code leads. `code` 301: none of them may be worked on, and the reply says why. */
  // unconfirmed
  findTasks: get<{ orderCode: string; code: string }, { code?: number | string; detailList?: ProductionTask[] | null } | null>(
    '/searchProcessList',
  ),
}
