import { toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { useTicks } from './useTicks'

/** Ticks for what is done with several rows at once. They count for what is loaded: with the next page they begin anew. */
export function usePageTicks<Row extends object>(
  list: PagedList<Row>,
  mayTick?: (row: Row) => boolean,
  atOnce?: (row: Row) => boolean,
) {
  const ticks = useTicks(() => list.rows, mayTick, { atOnce })
  const { more } = list
  list.loadsAtEnd = true
  list.more = async () => {
    const isAwaited = list.loadStatus === 'loadmore'
    await more()
    if (!isAwaited || list.failed || !ticks.ticked.value.length) return
    ticks.clear()
    toast('已加载更多，请重新勾选', { duration: 2500 })
  }
  return ticks
}
