import type { ProductionTask } from '@/api/production'
import { currentUser } from '@/api/userInfo'
import { isFedAtAll, isFedIfNeeded } from '../feeding/fed'
import type { FeedingDetail, ProcessSystem } from '../records'
import { plainTasks, type TaskEdition } from '../tasks/edition'

/** Options of an edition for the steps of a task. */
export interface StepsEdition extends TaskEdition {
  industry: () => Industry
  /** Query for the material fed to a task. `page`: for services that return the batches of a material page by page. */
  feedingQuery: (task: ProductionTask, page: number) => object
  /** Query for the devices of a task. */
  devicesQuery: (task: ProductionTask) => Partial<Pick<ProductionTask, 'workShopCode' | 'orderCode' | 'productionOrderCode'>>
  /** Whether a task is released for others to feed as soon as the user turns to another step. */
  releasesEarly?: boolean
  /** Whether enough was fed to report the task. */
  isFed: (system: ProcessSystem, detail: FeedingDetail | null) => boolean
}

/**
 * Industry of the tenant, which decides how tasks are fed and reported: arvelin works by recipe, quondel and bremoth work with
 * moulds. The standard edition has tenants of both.
 */
export type Industry = 'recipe' | 'moulding' | 'other'
const industryBy = (codes: Record<string, Industry>) => () => codes[String(currentUser().tenantVO?.industryItem)] ?? 'other'
const industries = { 3430: 'recipe', 3330: 'moulding' } as const

/** Steps of the standard edition and arvelin. */
export const plainSteps: StepsEdition = {
  ...plainTasks,
  industry: industryBy(industries),
  feedingQuery: ({ workShopCode, productionOrderCode }) => ({ workShopCode, productionOrderCode }),
  devicesQuery: ({ workShopCode }) => ({ workShopCode }),
  isFed: isFedAtAll,
}

/** Steps of quondel and bremoth, which work with moulds. */
export const mouldingSteps: StepsEdition = {
  ...plainSteps,
  industry: industryBy({ ...industries, 3333: 'moulding' }),
  devicesQuery: ({ workShopCode, orderCode, productionOrderCode }) => ({ workShopCode, orderCode, productionOrderCode }),
  releasesEarly: true,
  startsFromOverview: true,
  isFed: isFedIfNeeded,
}
