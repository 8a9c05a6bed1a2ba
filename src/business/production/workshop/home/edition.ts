import type { IssueService } from '@/api/issues'
import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { FilterRow } from '@/components/lists/filterRow'
import type { Filters } from '@/components/lists/useFilters'
import type { LinkFields } from '@/kit/pages/link'
import type { workingDocuments } from '../links'
import type { WorkshopTask } from '../records'
import type { WorkshopService } from '../service'
import type { StoredDocument } from './service'

/** Filters of the task list, with nothing selected. Each edition offers some of them. */
export const noFilters = {
  processCodeList: [] as string[],
  productCode: '',
  productName: '',
  days: [] as string[],
  workShopCode: '',
  workShopCodeList: [] as string[],
  deviceName: [] as string[],
  operatorsBy: [] as string[],
}
export type TaskQuery = typeof noFilters

/** Options of an edition for the start page. */
export interface HomeEdition {
  filters(service: WorkshopService): FilterRow<TaskQuery>[]
  filterQuery(filters: Filters<TaskQuery>): object
  /** Fields of a task besides its product and its planned time. */
  fields: Fields<WorkshopTask>
  /** Title of a task. Only for lumbrisk, where it begins with the position in the order. */
  titleOf?: (task: WorkshopTask) => string
  /** Additional fields of the query for the tasks of an order. Only for lumbrisk. */
  orderQuery?: object
  /** Whether workers can finish a task themselves. Only for lumbrisk. */
  mayFinish?: boolean
  getDocuments(service: WorkshopService, of: LinkFields<typeof workingDocuments>): Promise<ApiResponse<StoredDocument[] | null>>
  /** Service to which problems are reported. */
  issues: IssueService
}
