import { toRef, type Ref } from 'vue'
import { useDraft } from '@/kit/draft'

/** What is entered on a page for the one below. Whoever leaves without "确定" is asked before it is lost. */
export function useEntered<Entry>(start: Entry[]) {
  const { stored, draft, fill, wasKept } = useDraft(
    async () => ({ entries: start, typed: '' }),
    list => list,
    { start: { entries: [] as Entry[], typed: '' } },
  )
  void stored.ask()
  return {
    entries: toRef(draft, 'entries') as Ref<Entry[]>,
    /** A number that still stands in the field. */
    typed: toRef(draft, 'typed'),
    fill,
    wasKept,
  }
}
