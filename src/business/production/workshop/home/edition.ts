import type { IssueService } from '@/api/issues'
import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { FilterRow } from '@/components/lists/filterRow'
import type { Filters } from '@/components/lists/useFilters'
import type { GivenTo } from '@/kit/pages/link'
import type { workingDocuments } from '../links'
import type { WorkshopTask } from '../records'
import type { WorkshopService } from '../service'
import type { StoredDocument } from './service'

/** What tasks can be narrowed by. Each edition has rows for some of it. */
export const wholeList = {
  processCodeList: [] as string[],
  productCode: '',
  productName: '',
  days: [] as string[],
  workShopCode: '',
  workShopCodeList: [] as string[],
  deviceName: [] as string[],
  operatorsBy: [] as string[],
}
export type TaskQuery = typeof wholeList

/** How people find their tasks, and what they can do about them. */
export interface HomeEdition {
  filters(service: WorkshopService): FilterRow<TaskQuery>[]
  /** What the service is told of that. */
  narrowed(filters: Filters<TaskQuery>): object
  /** What is said of a task beside its product and its time. */
  fields: Fields<WorkshopTask>
  /** Lumbrisk: its place in the order stands before its name. */
  titleOf?: (task: WorkshopTask) => string
  /** Lumbrisk: what else the service is told when it looks for the tasks of an order. */
  ofOrder?: object
  /** Lumbrisk: people say themselves that nothing more is made. */
  mayFinish?: boolean
  getDocuments(service: WorkshopService, of: GivenTo<typeof workingDocuments>): Promise<ApiResponse<StoredDocument[] | null>>
  /** Where they report what is abnormal. */
  issues: IssueService
}
