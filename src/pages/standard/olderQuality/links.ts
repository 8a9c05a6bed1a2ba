import type { Option } from '@/kit/notices/pickOne'
import { pageLink } from '@/kit/pages/link'
import type { Check } from './records'

/** Page of a record, to read it or to fill it in. */
export const recordDetail = pageLink<{ id: string; isEdit: string; performType?: string }>(
  '/pages/quality/detailEdit/detail',
  '',
  {
    id: true,
    isEdit: true,
  },
)
/** Page of a task that can be taken, or assigned to somebody. */
export const taskDetail = pageLink<{ id: string }>('/pages/quality/inspectTaskAssign/detail', '', { id: true })
/** Page for the handling of a record's bad products. */
export const badProducts = pageLink<{ id: string; isEdit: string }>('/pages/quality/components/badHandle/detail', '', {
  id: true,
  isEdit: true,
})
/**
 * Handling of bad products, opened from their list. `isComplete`: "false" to enter the handling, "true" to approve it.
 * `readonly`: "true" if the user can do neither.
 */
export const handledProducts = pageLink<{ id: string; count: number | string; isComplete: string; readonly: string }>(
  '/pages/quality/handleBad/detail',
  '',
  { id: true, count: true, isComplete: true, readonly: true },
)

/** Page that creates an inspection. */
export const newTask = pageLink<{ performType: Check; checkType?: string }>('/pages/quality/components/addTask/index', '', {
  performType: true,
})
/** Page to search for orders. `typeId`: "1" for production orders, "2" for purchase orders, any other value for sales orders. */
export const orderSearch = pageLink<{ typeId?: string }, SearchedOrders>('/pages/quality/searchPage/index', 'searchOrders')
export interface SearchedOrders {
  searchValue: string
  /** First and last day. */
  startValue: string
  endValue: string
  /** An empty value if no source was chosen. */
  dataSource: Option
  /** An empty value if no type was chosen. Undefined if the search page does not offer the types. */
  checkType?: Option
}
