import { reactive, toRef, type Ref } from 'vue'
import { useUnsaved } from '@/kit/pages/unsaved'
import { trackChanges } from '@/kit/trackChanges'

/** Entries that a page returns to the previous one. If the user leaves without confirming, a question prevents their loss. */
export function useEntryList<Entry>(start: Entry[]) {
  const list = reactive({ entries: start, inputText: '' })
  const { isTouched, markUnchanged, fillSilently } = trackChanges(() => list)
  useUnsaved(isTouched)
  return {
    entries: toRef(list, 'entries') as Ref<Entry[]>,
    inputText: toRef(list, 'inputText'),
    fill: fillSilently,
    markSaved: () => markUnchanged(),
  }
}
