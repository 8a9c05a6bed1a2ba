import type { PagedList } from '@/kit/pagedList'
import { dropTicks, useListTicks } from './useListTicks'
import type { TickOptions } from './useTicks'

/** Ticks for what is done with several rows at once. They count for what is loaded: with the next page, too, they begin anew. */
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
