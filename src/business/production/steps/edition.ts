import type { ProductionTask } from '@/api/production'
import { currentUser } from '@/api/userInfo'
import { isFedAtAll, isFedIfNeeded } from '../feeding/fed'
import type { FeedingDetail, ProcessSystem } from '../records'
import { plainTasks, type TaskEdition } from '../tasks/edition'

/** What an edition does in its own way around the steps of a task. */
export interface StepsEdition extends TaskEdition {
  industry: () => Industry
  /** How the service is asked for what a task is fed with. `page`: where the batches of a material come by pages. */
  feedingAsked: (task: ProductionTask, page: number) => object
  /** How it is asked for the devices of a task. */
  devicesAsked: (task: ProductionTask) => Partial<Pick<ProductionTask, 'workShopCode' | 'orderCode' | 'productionOrderCode'>>
  /** Whether others may feed a task as soon as its work has turned to another step. */
  releasesEarly?: boolean
  /** Whether a task may be reported as far as its material goes. */
  isFed: (system: ProcessSystem, detail: FeedingDetail | null) => boolean
}

/**
 * Some industries feed and report in their own way: that of arvelin by recipe, that of quondel and bremoth with moulds. The standard
 * edition has tenants of both.
 */
export type Industry = 'recipe' | 'moulding' | 'other'
const industryBy = (codes: Record<string, Industry>) => () => codes[String(currentUser().tenantVO?.industryItem)] ?? 'other'
const industries = { 3430: 'recipe', 3330: 'moulding' } as const

/** The standard edition and arvelin. */
export const plainSteps: StepsEdition = {
  ...plainTasks,
  industry: industryBy(industries),
  feedingAsked: ({ workShopCode, productionOrderCode }) => ({ workShopCode, productionOrderCode }),
  devicesAsked: ({ workShopCode }) => ({ workShopCode }),
  isFed: isFedAtAll,
}

/** Quondel and bremoth, who work with moulds. */
export const mouldingSteps: StepsEdition = {
  ...plainSteps,
  industry: industryBy({ ...industries, 3333: 'moulding' }),
  devicesAsked: ({ workShopCode, orderCode, productionOrderCode }) => ({ workShopCode, orderCode, productionOrderCode }),
  releasesEarly: true,
  startsFromOverview: true,
  isFed: isFedIfNeeded,
}
