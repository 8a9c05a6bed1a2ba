import { hideToast, shownToast, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { useTicks, type TickOptions, type Ticks } from './useTicks'

/** Clears the ticks and tells the user, who might otherwise think that earlier rows are still included. */
export function dropTicks<Row>(ticks: Ticks<Row>, text = '勾选已清空，请重新勾选') {
  if (ticks.ticked.value.length) toast(text, { duration: 2500 })
  ticks.clear()
}

/**
 * For a list that reloads each time its page is shown. Its ticks are then cleared, and the message is added below that of the
 * previous page. Returns a function that opens a page which processes the ticked rows: after a success there, the ticks are
 * cleared without a message.
 */
export function dropTicksOnShow<Row>(ticks: Ticks<Row>) {
  let areTicksUsed = false
  usePage().onShow(() => {
    if (areTicksUsed && shownToast.icon === 'success') ticks.clear()
    areTicksUsed = false
    dropTicks(ticks, shownToast.text ? `${shownToast.text}\n勾选已清空` : undefined)
  })
  return async (open: () => Promise<unknown> | void) => {
    hideToast()
    areTicksUsed = (await open()) === true
  }
}

/** Ticked rows of a paged list. Each search clears them. */
export function useListTicks<Row extends object>(
  list: PagedList<Row>,
  mayTick?: (row: Row) => boolean,
  options?: TickOptions<Row>,
): Ticks<Row> {
  const ticks = useTicks(() => list.rows, mayTick, options)
  const { reload } = list
  list.reload = () => {
    dropTicks(ticks)
    return reload()
  }
  return ticks
}
