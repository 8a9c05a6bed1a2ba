import { endToast, shownToast, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { useTicks, type TickOptions, type Ticks } from './useTicks'

/** Whoever ticks rows one after the other would take those of before for included: he is told that they are not. */
export function dropTicks<Row>(ticks: Ticks<Row>, text = '勾选已清空，请重新勾选') {
  if (ticks.ticked.value.length) toast(text, { duration: 2500 })
  ticks.clear()
}

/**
 * For a list that comes anew each time its page shows. Its ticks go then, and the user reads so below what the other page has just told
 * him. Gives what opens the page that works on the ticked rows, such as one that sends them to the inspection: after a success there,
 * nobody misses them, and they go without a word.
 */
export function dropTicksOnShow<Row>(ticks: Ticks<Row>) {
  let areUsed = false
  usePage().onShow(() => {
    if (areUsed && shownToast.icon === 'success') ticks.clear()
    areUsed = false
    dropTicks(ticks, shownToast.text ? `${shownToast.text}\n勾选已清空` : undefined)
  })
  return async (open: () => Promise<unknown> | void) => {
    endToast()
    areUsed = (await open()) === true
  }
}

/** The ticked rows of a list by pages. With each search they begin anew. */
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
