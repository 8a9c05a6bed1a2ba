import type { PagedList } from '@/kit/pagedList'
import { dropTicks, useListTicks } from './useListTicks'
import type { TickOptions } from './useTicks'

/** Ticked rows for an action on several rows at once. Loading the next page clears them, too. */
export function usePageTicks<Row extends object>(
  list: PagedList<Row>,
  mayTick?: (row: Row) => boolean,
  options?: TickOptions<Row>,
) {
  const ticks = useListTicks(list, mayTick, options)
  const { more } = list
  list.loadsAtEnd = true
  list.more = async () => {
    const isAwaited = list.loadStatus === 'loadmore'
    await more()
    if (isAwaited && !list.failed) dropTicks(ticks, '已加载更多，请重新勾选')
  }
  return ticks
}
