import { computed, onBeforeMount, reactive, ref, watch } from 'vue'
import { deepClone } from '@/utils/tool'
import { refuse } from './notices/toast'
import { hasLooked, isNews } from './news'
import { useUnsaved, type Question } from './pages/unsaved'
import { usePage } from './pages/usePage'
import { untilSettled, useReply } from './reply'
import { touchOf } from './touched'
import { hidesChange, renewTyped, type Together } from './typed'

interface Ways<Stored, Draft> {
  /** What stands there before the record has come. */
  start?: Draft
  /** The phase in which it can be changed, such as its state; nothing: it is only read. What was typed in another phase does not count. */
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

/** All but its files: a photo that arrives after the tap is the user's own. */
function entered(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(entered).filter(entry => entry !== undefined)
  if (typeof value !== 'object' || value === null) return value
  if ('filePath' in value) return undefined
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, entered(field)]))
}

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
    besides = [],
    close,
    question,
    whenShown = usePage().onShow,
  }: Ways<Stored, Draft> = {},
) {
  const draft = reactive(start ?? {}) as Draft
  /** What the service has of it. */
  let known = {} as Draft
  const { isTouched, rest, fill } = touchOf(() => draft)
  /** What the user need not look at, such as the ids that lines get when they are stored. */
  const unseen = ['id', ...besides]
  /** That of the record which came last. */
  let phase: unknown
  /** Also before the first record has come. */
  const isOpen = ref(true)
  /** The record as it came last. `isOwn`: it says what the user himself has sent or typed, so he need not look at it. */
  let last: { record: Stored; isOwn: boolean } | undefined
  /** The page has asked for the record, such as after it has deleted a line. It is taken over even if it says the same as before. */
  let isAskedHere = false
  /** The user has sent the form, and the record has not come since: it will say what he has sent. */
  let isKept = false
  /** The user has typed 7 where a colleague has stored 5 meanwhile: the 7 stays, and he has not been told of the 5 yet. */
  let isCovered = false
  /** When the user was last told to look at what came. */
  let toldAt = -Infinity

  const reply = useReply<Stored | null>(ask, null, found => {
    if (last && !isAskedHere && !isNews(last.record, found)) return
    const wasOpen = last ? phase : isToChange
    // What is typed must not change the record that came.
    const now = deepClone(draftOf(found))
    const next = phaseOf(found)
    const wasTouched = isUnsaved()
    const [isFirst, isSent, record] = [!last, isKept, deepClone(found)]
    isAskedHere = isKept = false
    // What was typed in another phase, such as before a colleague has handed it in, gives way to what is stored.
    if (!next || next !== phase) known = deepClone(draft)
    const before = known
    renewTyped(draft, before, now, keyOf, together)
    known = deepClone(now)
    rest(wasTouched ? known : draft)
    if (wasOpen && !next && closed && !isSent) refuse(closed, { duration: 3000 })
    phase = next
    isOpen.value = !!next
    taken?.(found)
    // Where the answer to his own save was lost, the record says what he has typed.
    last = { record, isOwn: isSent || (wasTouched && !isNews(known, draft, unseen)) }
    isCovered ||= !isFirst && wasTouched && hidesChange(draft, before, known, (one, other) => !isNews(one, other, besides), keyOf)
  })

  watch(
    () => reply.state === 'answered' && !reply.data,
    isGone => {
      if (!isGone || !phase) return
      refuse('该记录已被删除', { duration: 3000 })
      last = phase = undefined
      isOpen.value = false
    },
    { flush: 'sync' },
  )

  const { ask: begin, again } = reply
  // The page's setup comes first: what is taken over may lead to any part of it.
  onBeforeMount(() => whenShown(() => void (reply.state === 'none' ? begin() : again())))

  /** Whether what stands before the user at his tap still stands there once the record has come. */
  async function confirmSeen() {
    if (reply.state === 'none') return true
    const [record, form, phaseBefore] = [last, entered(draft), phase]
    if (reply.state !== 'asked') await again()
    // What he has not been told yet, the next tap tells him.
    if (!(await untilSettled(reply))) return false
    const isSame = (one: unknown, other: unknown) => !isNews(one, other, unseen)
    const isSameRecord = last === record || last?.isOwn || (!!last && !!record && isSame(record.record, last.record))
    const isAsBefore = isSameRecord && isSame(form, entered(draft))
    // What he has typed over is told each time, and so is that it goes another way by now.
    const isSeen = !isCovered && (isAsBefore || (hasLooked(toldAt) && phase === phaseBefore))
    isCovered = false
    if (!isSeen) toldAt = Date.now()
    return isSeen
  }

  /** It may be another record, of which he was told nothing yet. */
  function askAnew() {
    last = undefined
    toldAt = -Infinity
    return begin()
  }
  function askOwn() {
    isAskedHere = true
    return again()
  }
  const stored = Object.assign(reply, { holdsWork: true, confirmSeen, ask: askAnew, again: askOwn })

  /** Takes out what was deleted on the service and then entered again, which is new: else it would go with the one that has gone. */
  function dropOld(drop: (form: Draft) => unknown) {
    fill(() => drop(draft))
    drop(known)
  }

  const isUnsaved = () => !!phase && isTouched()
  /**
   * The service has what stands there now, or what stood there when it was `sent`. To be called before the page is left, which takes
   * a moment.
   */
  function wasKept(sent: Draft = draft) {
    known = deepClone(sent)
    isKept = true
    isCovered = false
    rest(sent)
  }
  return {
    stored,
    draft,
    /** It can be changed. */
    isOpen: computed(() => isOpen.value),
    isUnsaved,
    /** The service has all that stands there, also what the page itself has filled in. */
    isStored: () => !isNews(known, draft),
    wasKept,
    /** A colleague has changed what was typed here too, and the user has not been told yet. */
    coversNews: () => isCovered,
    /** The page itself fills something in: that alone is no work that could be lost. */
    fill,
    dropOld,
    leave: useUnsaved(isUnsaved, close, question),
  }
}
