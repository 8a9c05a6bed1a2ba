/*
 * Builds the screen table of an edition: the shared screens, with some paths replaced by pages of
 * its own. The edition is merged first, since the shared screens and the task forms both receive
 * it.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import { classicQuality, type QualityEdition } from '../edition'
import { findItemInNextGroup } from '../items/groups'
import { allKinds, type SampledKind } from '../kinds'
import { checkItems, slotItems, taskForm } from '../links'
import { qualityScreens } from '../screens'

/** Inspection screens of quondel and bremoth, whose lists also find tasks by production codes. */
export function productionInspections(differences: Partial<QualityEdition>): ScreenTable {
  // Later spreads win: `differences` can replace even the three settings made here.
  const edition: QualityEdition = {
    ...classicQuality,
    menuOf: kind => `mqr_${kind}`,
    needsDefect: () => false,
    afterLastItem: findItemInNextGroup,
    ...differences,
  }
  const items = allKinds.map(kind => [
    `${kind}/detailEdit/checkListPage`,
    screen(() => import('../items/ItemsWithRecords.vue'), { kind }, kind === 'ipqc' ? slotItems : checkItems),
  ])
  const form = (kind: SampledKind) => screen(() => import('../task/TaskFormWithEquipment.vue'), { kind, edition }, taskForm)

  // Order matters here too: the entries below `qualityScreens` replace its screens wherever the
  // paths are equal.
  return {
    ...qualityScreens(edition),
    ...Object.fromEntries(items),
    'fqc/detailEdit/index': form('fqc'),
    'fai/detailEdit/index': form('fai'),
    'scanCheck/index': screen(() => import('./ProductionTasks.vue')),
  }
}
