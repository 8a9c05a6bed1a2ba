/*
 * Sets up the screens for production inspections of bremoth and decides which page opens for a
 * task. Kinds other than `ipqc` go straight to the entry of items, while a patrol reaches it
 * through its form and `slotEntry`.
 */
import { fromForm, taskForm } from '@/business/quality/links'
import { taskItems, itemEntryPage } from '@/business/quality/production/entry/links'
import { productionInspections } from '@/business/quality/production/screens'
import { isOn } from '@/business/quality/resultEntry'
import { screen } from '@/kit/pages/screens'
import { scans } from './scans'

export default {
  ...productionInspections({
    scans,
    templateChoice: ({ isSyncTemplate }) => isOn(isSyncTemplate),
    // A patrol opens its own page first, where the user selects a time slot.
    entry: (kind, id) =>
      kind === 'ipqc' ? { address: taskForm.address, query: { id, isEdit: 'true' } } : itemEntryPage(kind, id),
    // Needs the task and the slot, since `taskSubId` tells its slots apart.
    slotEntry: (id, taskSubId) => ({ address: fromForm(taskItems).address, query: { id, type: 'IPQC', taskSubId } }),
  }),
  'components/checkItem/index': screen(() => import('./ItemEntry.vue'), {}, taskItems),
  'components/normalGraph/index': screen(() => import('@/business/quality/production/statistics/NormalCurve.vue')),
}
