import { approvalScreens } from './approval/screens'
import { classicQuality, type QualityEdition } from './edition'
import { itemsScreens } from './items/screens'
import { listsScreens } from './lists/screens'
import { patrolScreens } from './patrol/screens'
import { taskScreens } from './task/screens'
import { totalsScreens } from './totals/screens'

/**
 * All screens of the inspections as most editions have them. A result is entered by samples (`task`, `items`), by time slots
 * (`patrol`) or as totals (`totals`). The pages in `entry` lead the inspector from item to item.
 *
 * Quondel and bremoth start from `production`, since their lists also find tasks by production codes. The newer inspections of
 * vantrel, lumbrisk and the standard edition are in `newer`, the older ones in `pages/quality`.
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
