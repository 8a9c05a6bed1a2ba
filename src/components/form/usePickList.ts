import { toValue } from 'vue'
import { trackCall } from '@/kit/notices/loading'
import { beginChoice } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'

type Listed<Entry> = Reply<Entry[]> & { ask(): Promise<unknown> }

/**
 * Returns a function that loads the entries for a picker that is about to open. A list that is missing is requested once more.
 * The list is empty if the user has moved on meanwhile. `list`: may be a function, if the form has no list yet. `whenEmpty`:
 * called if the list has no entries.
 */
export function usePickList<Entry>(
  list: Listed<Entry> | (() => Listed<Entry>),
  whenEmpty: () => unknown = () => showError('暂无数据'),
) {
  const { isShown } = usePage()
  return async (): Promise<Entry[]> => {
    const reply = toValue(list)
    const isAwaited = beginChoice()
    // Counts as loading, so that a form that is sent meanwhile waits for the list.
    if (!reply.data.length) await trackCall(reply.ask())
    if (!isShown.value || !isAwaited()) return []
    if (!reply.data.length && reply.state === 'answered') void whenEmpty()
    return reply.data
  }
}
