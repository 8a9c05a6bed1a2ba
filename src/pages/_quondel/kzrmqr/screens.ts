/*
 * Fits the shared inspection screens with the state colours, scans and uploads of this edition,
 * and adds pages for entering items and for their statistics. The toTaskItems given as entry and
 * the taskItems of the entry page come from the same module of links.
 */
import { taskItems, toTaskItems } from '@/business/quality/production/entry/links'
import { productionInspections } from '@/business/quality/production/screens'
import { itemStatistics } from '@/business/quality/production/statistics/links'
import { screen } from '@/kit/pages/screens'
import { launchFiles } from './files'
import { scans } from './scans'
import { statusTypes } from './statusTypes'

/**
 * The two pages follow the spread, so they replace shared ones with the same key.
 */
export default {
  ...productionInspections({
    statusTypes,
    scans,
    picksOneDefect: true,
    launchFiles,
    entry: toTaskItems,
    // Inspectors may submit any result without an approval.
    waysToHandIn: () => [
      { label: '提交审批', asksForApproval: true },
      { label: '提交', asksForApproval: false },
    ],
  }),
  'components/checkItem/index': screen(() => import('./ItemEntry.vue'), {}, taskItems),
  'components/normalGraph/index': screen(
    () => import('@/business/quality/production/statistics/ItemStatistics.vue'),
    {},
    itemStatistics,
  ),
}
