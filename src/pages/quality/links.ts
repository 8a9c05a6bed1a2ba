import type { Option } from '@/kit/notices/pickOne'
import { pageLink } from '@/kit/pages/link'
import type { Check } from './records'

/** A record, to be read or filled in. */
export const recordDetail = pageLink<{ id: string; isEdit: string; performType?: string }>(
  '/pages/quality/detailEdit/detail',
  '',
  {
    id: true,
    isEdit: true,
  },
)
/** A task that somebody is to take, or to give to somebody. */
export const taskDetail = pageLink<{ id: string }>('/pages/quality/inspectTaskAssign/detail', '', { id: true })
/** What becomes of the bad products of a record. */
export const badProducts = pageLink<{ id: string; isEdit: string }>('/pages/quality/components/badHandle/detail', '', {
  id: true,
  isEdit: true,
})
/** The same from their list. `isComplete`: the user is to approve it, or only to look at it. */
export const handledProducts = pageLink<{ id: string; count: number | string; isComplete: string; readonly: string }>(
  '/pages/quality/handleBad/detail',
  '',
  { id: true, count: true, isComplete: true, readonly: true },
)

/** A new inspection of one kind. */
export const newTask = pageLink<{ performType: Check; checkType?: string }>('/pages/quality/components/addTask/index', '', {
  performType: true,
})
/** `typeId`: what orders are looked for, "1" in production, "2" in purchasing, any other in sales. */
export const orderSearch = pageLink<{ typeId?: string }, SearchedOrders>('/pages/quality/searchPage/index', 'searchOrders')
export interface SearchedOrders {
  searchValue: string
  /** From one day to another. */
  startValue: string
  endValue: string
  /** Without a value where none was chosen. */
  dataSource: Option
  /** The same; nothing where the search does not offer it. */
  checkType?: Option
}
