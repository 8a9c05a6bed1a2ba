import { reactive, toRef, type Ref } from 'vue'
import { useUnsaved } from '@/kit/pages/unsaved'
import { touchOf } from '@/kit/touched'

/** Entries that a page returns to the previous one. If the user leaves without confirming, a question prevents their loss. */
export function useEntered<Entry>(start: Entry[]) {
  const list = reactive({ entries: start, typed: '' })
  const { isTouched, rest, fill } = touchOf(() => list)
  useUnsaved(isTouched)
  return {
    entries: toRef(list, 'entries') as Ref<Entry[]>,
    /** Text in the input field. */
    typed: toRef(list, 'typed'),
    fill,
    wasKept: () => rest(),
  }
}
