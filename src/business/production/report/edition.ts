import { currentUser } from '@/api/userInfo'
import type { ProductionTask } from '@/api/production'
import { isFedAtAll, isFedIfNeeded } from '../feeding/fed'
import type { FeedingDetail, ProcessSystem } from '../records'
import { plainTasks, type TaskEdition } from '../tasks/edition'

/** What an edition does in its own way around the steps of a task. */
export interface ReportEdition extends TaskEdition {
  tag: () => IndustryTag
  /** How the service is asked for what a task is fed with. `page`: where the batches of a material come by pages. */
  feedingAsked: (task: ProductionTask, page: number) => object
  /** How it is asked for the devices of a task. */
  devicesAsked: (task: ProductionTask) => Partial<Pick<ProductionTask, 'workShopCode' | 'orderCode' | 'productionOrderCode'>>
  /** Whether others may feed a task as soon as its work has turned to another step. */
  releasesEarly?: boolean
  /** Whether a task may be reported as far as its material goes. */
  isFed: (system: ProcessSystem, detail: FeedingDetail | null) => boolean
}

/** Tenants of some industries work in their own ways within an edition. */
export type IndustryTag = '' | 'rv' | 'tk'
const tagBy = (tags: Record<string, IndustryTag>) => () => tags[String(currentUser().tenantVO?.industryItem)] ?? ''
const tags = { 3430: 'rv', 3330: 'tk' } as const

/** The standard edition and arvelin. */
export const plainReport: ReportEdition = {
  ...plainTasks,
  tag: tagBy(tags),
  feedingAsked: ({ workShopCode, productionOrderCode }) => ({ workShopCode, productionOrderCode }),
  devicesAsked: ({ workShopCode }) => ({ workShopCode }),
  isFed: isFedAtAll,
}

/** Quondel and bremoth, who work with moulds. */
export const mouldingReport: ReportEdition = {
  ...plainReport,
  tag: tagBy({ ...tags, 3333: 'tk' }),
  devicesAsked: ({ workShopCode, orderCode, productionOrderCode }) => ({ workShopCode, orderCode, productionOrderCode }),
  releasesEarly: true,
  startsFromOverview: true,
  isFed: isFedIfNeeded,
}
