import { approvalScreens } from './approval/screens'
import { classicQuality, type QualityEdition } from './edition'
import { itemsScreens } from './items/screens'
import { listsScreens } from './lists/screens'
import { patrolScreens } from './patrol/screens'
import { taskScreens } from './task/screens'
import { totalsScreens } from './totals/screens'

/** All screens of the inspections as most editions have them. */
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
