import { computed, watch } from 'vue'
import { useDraft } from '@/kit/draft'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload } from '@/kit/reply'
import type { InspectionTask } from './records'
import { isHandedIn, type TaskEntry } from './taskEntry'

interface ResultFormOptions<Stored, Entry> {
  ask(): Promise<Stored | null | undefined>
  /** Task that the result belongs to. */
  taskOf(stored: Stored): InspectionTask
  /** Form data of a stored result. `hasDefaults`: missing fields are filled with defaults. */
  entryOf(stored: Stored, hasDefaults: boolean): Entry
  /** Whether the page was opened to fill in the result, not only to read it. */
  isToFill: boolean
  /** Identity of a line in the form data, if lines have no ids. */
  keyOf?: (line: never) => unknown
  /** Closes the form, if it is a panel on a page. */
  close?: () => unknown
}

/**
 * Form for a result. The stored result is reloaded whenever the page is shown again, since its items may have changed. User input
 * is kept.
 */
export function useResultForm<Stored extends object, Entry extends object = TaskEntry>({
  ask,
  taskOf,
  entryOf,
  isToFill,
  keyOf,
  close,
}: ResultFormOptions<Stored, Entry>) {
  const { onPullDown } = usePage()
  // The result may be submitted in the meantime: by a colleague, or by a request whose answer was lost.
  const canFill = (storedResult: Stored) => isToFill && !isHandedIn(taskOf(storedResult))
  const { stored, draft, isUnsaved, markSaved, leave } = useDraft(
    ask,
    storedResult => entryOf(storedResult, canFill(storedResult)),
    {
      phaseOf: canFill,
      keyOf,
      closePanel: close,
    },
  )
  // A pull-down gesture reloads the page, not the panels on it.
  if (!close) onPullDown(() => loadOrReload(stored))

  const isEditable = computed(() => (stored.data ? canFill(stored.data) : isToFill))
  watch(isEditable, isEditableNow => isEditableNow || showError('该任务的结果已提交，不能再修改', { duration: 3000 }), {
    flush: 'sync',
  })

  return {
    stored,
    entry: draft,
    isEditable,
    leave,
    isUnsaved,
    markSaved,
    /** Sends a request. If it fails, the stored result is reloaded, which shows what has happened. */
    async send<Answer>(call: () => Promise<Answer>) {
      try {
        return await call()
      } catch (error) {
        await stored.reload()
        throw error
      }
    },
  }
}
