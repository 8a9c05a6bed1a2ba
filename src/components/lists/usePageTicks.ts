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
  const { loadMore } = list
  list.loadsOnlyAtEnd = true
  list.loadMore = async () => {
    const canLoadMore = list.loadStatus === 'loadmore'
    await loadMore()
    if (canLoadMore && !list.hasFailed) dropTicks(ticks, '已加载更多，请重新勾选')
  }
  return ticks
}
