import { pageLink } from '@/kit/pages/link'
import type { BasicInfo, ItemStatistics } from './statistics'

/** As seen from the page on which the item is entered. */
export const itemStatistics = pageLink<{ displayParam: ItemStatistics; basicInfo: BasicInfo }>('../normalGraph/index', '', {
  displayParam: true,
  basicInfo: true,
})
