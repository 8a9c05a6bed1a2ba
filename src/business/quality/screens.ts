import { approvalScreens } from './approval/screens'
import { classicQuality, type QualityEdition } from './edition'
import { itemsScreens } from './items/screens'
import { listsScreens } from './lists/screens'
import { patrolScreens } from './patrol/screens'
import { taskScreens } from './task/screens'
import { totalsScreens } from './totals/screens'

/**
 * All screens of the inspections as most editions have them. A result is entered by its samples (`task`, `items`), by time slots
 * (`patrol`) or as totals (`totals`). Where the inspector is led from item to item, that is done by `entry`.
 *
 * Quondel and bremoth, who also find their tasks by the codes of production, begin with `production`. The newer inspections of
 * vantrel, lumbrisk and the standard edition stand in `newer`, the older ones in `pages/quality`.
 */
export function qualityScreens(differences: Partial<QualityEdition> = {}) {
  const edition = { ...classicQuality, ...differences }
  return {
    ...listsScreens(edition),
    ...taskScreens(edition),
    ...itemsScreens(edition),
    ...patrolScreens(edition),
    ...totalsScreens(edition),
    ...approvalScreens(edition),
  }
}
