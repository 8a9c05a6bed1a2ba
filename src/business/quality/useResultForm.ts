import { computed, reactive, watch } from 'vue'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { renew, useReply } from '@/kit/reply'
import type { InspectionTask } from './records'
import { isHandedIn, renewed, type TaskEntry } from './taskEntry'

interface ResultOf<Stored> {
  ask(): Promise<Stored | null | undefined>
  /** The task that the result belongs to. */
  taskOf(stored: Stored): InspectionTask
  /** `proposes`: what is not known yet is filled in as it will be most often. */
  entryOf(stored: Stored, proposes: boolean): TaskEntry
  /** The page was opened to fill it in, not only to read it. */
  isToFill: boolean
  /** Leaves the form, where it is only a panel on a page. */
  close?: () => unknown
}

/**
 * What an inspector says of a result. The stored one comes anew whenever the page shows again, since its items may have been worked
 * on; what was typed stays.
 */
export function useResultForm<Stored extends object>({ ask, taskOf, entryOf, isToFill, close }: ResultOf<Stored>) {
  const { onShow, onPullDown } = usePage()
  const entry = reactive({}) as TaskEntry
  let known = {} as TaskEntry

  const stored = useReply<Stored | null>(ask, null, found => {
    const now = entryOf(found, isEditable.value)
    Object.assign(entry, isEditable.value ? renewed(entry, known, now) : now)
    known = now
  })
  const load = () => renew(stored)
  onShow(load)
  // What a panel asks for is no matter of the page around it.
  if (!close) onPullDown(load)

  // A colleague may hand it in meanwhile, or a call whose answer was lost has done so.
  const isEditable = computed(() => isToFill && !(stored.data && isHandedIn(taskOf(stored.data))))
  watch(isEditable, now => now || refuse('该任务的结果已提交，不能再修改', { duration: 3000 }))

  return {
    stored,
    entry,
    isEditable,
    leave: useUnsaved(() => isEditable.value && JSON.stringify(entry) !== JSON.stringify(known), close),
    /** The service has taken what was typed. */
    wasKept: () => (known = { ...entry }),
    /** What became of a call that failed, or why it was refused, the stored result says. */
    async send<Answer>(call: () => Promise<Answer>) {
      try {
        return await call()
      } catch (error) {
        void stored.again()
        throw error
      }
    },
  }
}
