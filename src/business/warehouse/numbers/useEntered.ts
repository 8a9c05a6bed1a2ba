import { reactive, toRef, type Ref } from 'vue'
import { useUnsaved } from '@/kit/pages/unsaved'
import { touchOf } from '@/kit/touched'

/** What is entered on a page for the one below. Whoever leaves without "确定" is asked before it is lost. */
export function useEntered<Entry>(start: Entry[]) {
  const list = reactive({ entries: start, typed: '' })
  const { isTouched, rest, fill } = touchOf(() => list)
  useUnsaved(isTouched)
  return {
    entries: toRef(list, 'entries') as Ref<Entry[]>,
    /** A number that still stands in the field. */
    typed: toRef(list, 'typed'),
    fill,
    wasKept: () => rest(),
  }
}
