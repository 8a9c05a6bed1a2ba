import { toValue } from 'vue'
import { duringLoading } from '@/kit/notices/loading'
import { beginChoice } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'

type Listed<Entry> = Reply<Entry[]> & { ask(): Promise<unknown> }

/**
 * Gives the entries of a picker that is about to open. A list that is late or did not come is asked for once more; there is
 * nothing to pick when the user has moved on meanwhile. `list`: or where to find it, if its form has not begun yet. `whenEmpty`:
 * what happens where the list has no entries.
 */
export function usePickList<Entry>(
  list: Listed<Entry> | (() => Listed<Entry>),
  whenEmpty: () => unknown = () => refuse('暂无数据'),
) {
  const { shown } = usePage()
  return async (): Promise<Entry[]> => {
    const reply = toValue(list)
    const isAwaited = beginChoice()
    // What is about to be picked belongs to a form that is sent meanwhile.
    if (!reply.data.length) await duringLoading(reply.ask())
    if (!shown.value || !isAwaited()) return []
    if (!reply.data.length && reply.state === 'answered') void whenEmpty()
    return reply.data
  }
}
