import { computed, onBeforeMount, reactive, ref, watch } from 'vue'
import { deepClone } from '@/utils/tool'
import { refuse } from './notices/toast'
import { useUnsaved, type Question } from './pages/unsaved'
import { usePage } from './pages/usePage'
import { untilSettled, useReply } from './reply'
import { touchOf } from './touched'
import { isAlike, renewTyped, type Together } from './typed'

interface Ways<Stored, Draft> {
  /** What stands there before the record has come. */
  start?: Draft
  /** As what it can be changed, such as its state; nothing: it is only read. What was typed for another state does not count. */
  phaseOf?: (stored: Stored) => unknown
  /** After it was taken over. */
  taken?: (stored: Stored) => unknown
  /** What tells its lines apart, where the service gives them none or new ids each time they are stored; nothing: their ids. */
  keyOf?: (line: never) => unknown
  /** What follows from one another, such as a quantity and what it costs: it stays together once he has changed some. */
  together?: Together
  /** Fields that change by themselves, such as what lies in stock: they come anew, but the user need not look at them before he sends. */
  besides?: readonly string[]
  /** What he is told when somebody else has handed it in meanwhile, and it is only read from then on. */
  closed?: string
  /** He has come to change it: he is told also where it was handed in before he opened it, such as from an old list. */
  isToChange?: boolean
  /** Leaves the form, if it is only a panel on a page. */
  close?: () => unknown
  /** What he is asked before something is lost, where the page has words of its own. */
  question?: Question
  /** Has the record come each time the form comes into sight: with its page, if nothing else is said. */
  whenShown?: (handler: () => unknown) => unknown
}

/** So long after he was told to look at what came, the user is taken at his word: some records are written anew each time they are asked for. */
export const readingTime = 60_000

/**
 * A form over a record that is stored elsewhere. The record comes anew whenever the form comes into sight, and before it is sent: what
 * was typed stays. Before the user leaves with something that stands nowhere else, he is asked.
 */
export function useDraft<Stored, Draft extends object>(
  ask: () => Promise<Stored | null | undefined>,
  draftOf: (stored: Stored) => Draft,
  {
    start,
    phaseOf = () => true,
    taken,
    closed,
    isToChange = false,
    keyOf,
    together,
    besides,
    close,
    question,
    whenShown = usePage().onShow,
  }: Ways<Stored, Draft> = {},
) {
  const draft = reactive(start ?? {}) as Draft
  /** What the service has of it. */
  let known = {} as Draft
  const { isTouched, rest, fill } = touchOf(() => draft)
  let openedAs: unknown
  const isOpen = ref(true)
  /** As it came last, before anybody changed it here. */
  let last: { record: Stored } | undefined
  let changes = 0
  /** The page itself asked for it, and goes on once it is taken over. */
  let isAwaited = false

  const reply = useReply<Stored | null>(ask, null, found => {
    if (last && !isAwaited && isAlike(found, last.record)) return
    isAwaited = false
    const wasOpen = last ? openedAs : isToChange
    if (!last || !isAlike(found, last.record, besides)) changes += 1
    last = { record: deepClone(found) }
    // What is typed must not change the record that came.
    const now = deepClone(draftOf(found))
    const opensAs = phaseOf(found)
    const wasTouched = isUnsaved()
    // In another state it counts as it is stored.
    if (!opensAs || opensAs !== openedAs) known = deepClone(draft)
    renewTyped(draft, known, now, keyOf, together)
    known = deepClone(now)
    rest(wasTouched ? known : draft)
    if (wasOpen && !opensAs && closed) refuse(closed, { duration: 3000 })
    openedAs = opensAs
    isOpen.value = !!opensAs
    taken?.(found)
  })

  watch(
    () => reply.state === 'answered' && !reply.data,
    isGone => {
      if (!isGone || !openedAs) return
      refuse('该记录已被删除', { duration: 3000 })
      last = openedAs = undefined
      isOpen.value = false
    },
    { flush: 'sync' },
  )

  const { ask: begin, again } = reply
  // The page's setup comes first: what is taken over may lead to any part of it.
  onBeforeMount(() => whenShown(() => void (reply.state === 'none' ? begin() : again())))

  let toldAt = -Infinity
  async function confirmSeen() {
    const isRead = reply.state === 'answered' && Date.now() - toldAt < readingTime
    if (isRead || reply.state === 'none') return true
    const [before, wasThere, seen] = [changes, !!reply.data, deepClone(draft)]
    if (reply.state !== 'asked') await again()
    await untilSettled(reply)
    // Something that was scanned before the tap may have come meanwhile.
    const isSame = before === changes && wasThere === !!reply.data && isAlike(draft, seen, besides)
    if (!isSame) toldAt = Date.now()
    return isSame
  }

  const awaited =
    (call: () => Promise<boolean>): (() => Promise<boolean>) =>
    () => {
      isAwaited = true
      return call()
    }
  /** It may be another record, of which he was told nothing yet. */
  function askAnew() {
    toldAt = -Infinity
    return begin()
  }
  const stored = Object.assign(reply, { holdsWork: true, confirmSeen, ask: awaited(askAnew), again: awaited(again) })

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
    stored,
    draft,
    /** It can be changed. */
    isOpen: computed(() => isOpen.value),
    isUnsaved,
    /** The service has all that stands there, also what the page itself has filled in. */
    isStored: () => isAlike(draft, known),
    wasKept,
    /** The page itself fills something in: that alone is no work that could be lost. */
    fill,
    leave: useUnsaved(isUnsaved, close, question),
  }
}
