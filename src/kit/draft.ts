import { reactive } from 'vue'
import { deepClone } from '@/utils/tool'
import { useUnsaved } from './pages/unsaved'
import { useReply } from './reply'
import { touchOf } from './touched'
import { isAlike, renewTyped } from './typed'

interface Ways<Stored, Draft> {
  /** What stands there before the record has come. */
  start?: Draft
  /** As what it can be changed, such as its state; nothing: it is only read. What was typed for another state does not count. */
  openAs?: (stored: Stored) => unknown
  /** After it was taken over. */
  taken?: (stored: Stored) => unknown
  /** Leaves the form, if it is only a panel on a page. */
  close?: () => unknown
  /** What he is asked before something is lost, where the page has words of its own. */
  question?: string
}

/**
 * A form over a record that is stored elsewhere. The record may come anew at any time: what was typed stays. Before the user leaves
 * with something that stands nowhere else, he is asked.
 */
export function useDraft<Stored, Draft extends object>(
  ask: () => Promise<Stored | null | undefined>,
  draftOf: (stored: Stored) => Draft,
  { start, openAs = () => true, taken, close, question }: Ways<Stored, Draft> = {},
) {
  const draft = reactive(start ?? {}) as Draft
  /** What the service has of it. */
  let known = {} as Draft
  const { isTouched, rest, fill } = touchOf(() => draft)
  let openedAs: unknown

  const stored = useReply<Stored | null>(ask, null, found => {
    // What is typed must not change the record that came.
    const now = deepClone(draftOf(found))
    const opensAs = openAs(found)
    const wasTouched = isUnsaved()
    // In another state it counts as it is stored.
    if (!opensAs || opensAs !== openedAs) known = deepClone(draft)
    renewTyped(draft, known, now)
    known = deepClone(now)
    rest(wasTouched ? known : draft)
    openedAs = opensAs
    taken?.(found)
  })

  const isUnsaved = () => !!openedAs && isTouched()
  /**
   * The service has what stands there now, or what stood there when it was `sent`. To be called before the page is left, which takes
   * a moment.
   */
  function wasKept(sent: Draft = draft) {
    known = deepClone(sent)
    rest(sent)
  }
  return {
    stored: Object.assign(stored, { holdsWork: true }),
    draft,
    isUnsaved,
    /** The service has all that stands there, also what the page itself has filled in. */
    isStored: () => isAlike(draft, known),
    wasKept,
    /** The page itself fills something in: that alone is no work that could be lost. */
    fill,
    leave: useUnsaved(isUnsaved, close, question),
  }
}
