import { computed, watch } from 'vue'
import { useDraft } from '@/kit/draft'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { renew } from '@/kit/reply'
import type { InspectionTask } from './records'
import { isHandedIn, type TaskEntry } from './taskEntry'

interface ResultOf<Stored, Entry> {
  ask(): Promise<Stored | null | undefined>
  /** The task that the result belongs to. */
  taskOf(stored: Stored): InspectionTask
  /** `proposes`: what is not known yet is filled in as it will be most often. */
  entryOf(stored: Stored, proposes: boolean): Entry
  /** The page was opened to fill it in, not only to read it. */
  isToFill: boolean
  /** What tells its lines apart, where their ids do not. */
  keyOf?: (line: never) => unknown
  /** Leaves the form, where it is only a panel on a page. */
  close?: () => unknown
}

/**
 * What an inspector says of a result. The stored one comes anew whenever the page shows again, since its items may have been worked
 * on; what was typed stays.
 */
export function useResultForm<Stored extends object, Entry extends object = TaskEntry>({
  ask,
  taskOf,
  entryOf,
  isToFill,
  keyOf,
  close,
}: ResultOf<Stored, Entry>) {
  const { onPullDown } = usePage()
  // A colleague may hand it in meanwhile, or a call whose answer was lost has done so.
  const isToDo = (found: Stored) => isToFill && !isHandedIn(taskOf(found))
  const { stored, draft, isUnsaved, wasKept, leave } = useDraft(ask, found => entryOf(found, isToDo(found)), {
    phaseOf: isToDo,
    keyOf,
    close,
  })
  // What a panel asks for is no matter of the page around it.
  if (!close) onPullDown(() => renew(stored))

  const isEditable = computed(() => (stored.data ? isToDo(stored.data) : isToFill))
  watch(isEditable, now => now || refuse('该任务的结果已提交，不能再修改', { duration: 3000 }), { flush: 'sync' })

  return {
    stored,
    entry: draft,
    isEditable,
    leave,
    isUnsaved,
    wasKept,
    /** What became of a call that failed, or why it was refused, the stored result says. */
    async send<Answer>(call: () => Promise<Answer>) {
      try {
        return await call()
      } catch (error) {
        await stored.again()
        throw error
      }
    },
  }
}
