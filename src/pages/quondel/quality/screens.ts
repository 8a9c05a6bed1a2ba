/*
 * Assembles the inspection pages of quondel from the shared production set, giving it the scans,
 * status types and file store of this folder. The two pages after the spread are added last, so
 * they win over shared ones of the same path, if there are any.
 */
import { taskItems, itemEntryPage } from '@/business/quality/production/entry/links'
import { productionInspections } from '@/business/quality/production/screens'
import { itemStatistics } from '@/business/quality/production/statistics/links'
import { screen } from '@/kit/pages/screens'
import { launchFiles } from './files'
import { scans } from './scans'
import { statusTypes } from './statusTypes'

export default {
  ...productionInspections({
    statusTypes,
    scans,
    picksOneDefect: true,
    launchFiles,
    entry: itemEntryPage,
    // Inspectors may submit any result without an approval.
    submitOptionsFor: () => [
      { label: '提交审批', isForApproval: true },
      { label: '提交', isForApproval: false },
    ],
  }),
  'components/checkItem/index': screen(() => import('./ItemEntry.vue'), {}, taskItems),
  'components/normalGraph/index': screen(
    () => import('@/business/quality/production/statistics/ItemStatistics.vue'),
    {},
    itemStatistics,
  ),
}
