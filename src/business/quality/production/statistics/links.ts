import { pageLink } from '@/kit/pages/link'
import type { BasicInfo, ItemStatistics } from './statistics'

/** Statistics of an item, with an address relative to the item entry page. */
export const itemStatistics = pageLink<{ displayParam: ItemStatistics; basicInfo: BasicInfo }>('../normalGraph/index', '', {
  displayParam: true,
  basicInfo: true,
})
