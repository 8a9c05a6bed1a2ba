import { ref, type Ref } from 'vue'
import { deepClone } from '@/utils/tool'
import { tellTogether } from './notices/toast'
import { ignoreRefusal } from './refused'

export interface Reply<Data> {
  data: Data
  readonly state: 'none' | 'asked' | 'answered' | 'failed'
  /** It is asked once more for what it shows, which stays in sight. */
  readonly isRenewed: boolean
  /** What is there answers the last question, even if it could not come anew since. */
  readonly isKnown: boolean
  /** A form stands over it, which stays in sight with what was typed when it could not come anew. */
  readonly holdsWork?: boolean
  /** False: nothing depends on it at the moment. */
  readonly isNeeded?: boolean
  /** Asks whether what the user sees of it still holds, before he sends something that replaces it. */
  readonly confirmSeen?: () => Promise<boolean>
  /** Asks the last question once more; what is shown stays until the answer comes. */
  again(): Promise<boolean>
  reset(): void
}

/** Ends when the answer has come. False: it failed. */
export async function untilSettled(reply: Reply<unknown>): Promise<boolean> {
  const stateNow = () => reply.state
  while (stateNow() === 'asked') await new Promise(resolve => setTimeout(resolve, 50))
  return stateNow() !== 'failed'
}

/** The same for what cannot go on without it: a question that failed is asked once more. */
export async function untilAnswered(reply: Reply<unknown>): Promise<boolean> {
  if (reply.state === 'failed') await reply.again()
  return untilSettled(reply)
}

/** The same for a button that needs it only as long as something still depends on it. */
export const neededIf = (isNeeded: () => boolean, reply: Reply<unknown>): Reply<unknown> =>
  Object.create(reply, {
    state: { get: () => (isNeeded() ? reply.state : 'answered') },
    confirmSeen: { get: () => (isNeeded() ? reply.confirmSeen : undefined) },
    isNeeded: { get: isNeeded },
  }) as Reply<unknown>

/** Asks for what a page shows. Once it is there, it stays in sight while it comes anew. */
export const renew = (reply: Reply<unknown> & { ask(): Promise<boolean> }) =>
  reply.state === 'none' ? reply.ask() : reply.again()

/**
 * Something a screen asks the backend for: a pick list, a price, a document. Only the answer to the newest question counts;
 * no data counts as `start`. `taken` is for what is done with an answer, such as filling a form. Asking says whether there was data
 * and it counted.
 */
export function useReply<Data, Question = void>(
  ask: (question: Question) => Promise<Data | null | undefined>,
  start: Data,
  taken?: (data: NonNullable<Data>, question: Question) => void,
): Reply<Data> & { ask(question: Question): Promise<boolean> } {
  const data = ref(deepClone(start)) as Ref<Data>
  const state = ref<Reply<Data>['state']>('none')
  const renews = ref(false)
  const isKnown = ref(false)
  let newest = 0
  let last: { question: Question } | undefined

  function reset() {
    newest += 1
    last = undefined
    state.value = 'none'
    isKnown.value = false
    data.value = deepClone(start)
  }

  async function send(question: Question, isRepeat: boolean): Promise<boolean> {
    const mine = ++newest
    last = { question }
    renews.value = isRepeat && (state.value === 'answered' || (state.value === 'asked' && renews.value))
    state.value = 'asked'
    isKnown.value &&= isRepeat
    try {
      const found = await ask(question)
      if (mine !== newest) return false
      data.value = found ?? deepClone(start)
      state.value = 'answered'
      isKnown.value = true
      if (found != null) taken?.(found, question)
      return found != null
    } catch (error) {
      tellTogether(error)
      if (mine !== newest) return false
      // No old figure may stand under a new heading.
      if (!isRepeat) data.value = deepClone(start)
      state.value = 'failed'
      ignoreRefusal(error)
      return false
    }
  }

  return {
    get data() {
      return data.value
    },
    set data(now) {
      data.value = now
    },
    get state() {
      return state.value
    },
    get isRenewed() {
      return state.value === 'asked' && renews.value
    },
    get isKnown() {
      return isKnown.value
    },
    reset,
    ask: question => send(question, false),
    again: async () => !!last && send(last.question, true),
  }
}

/** A list that a form can do without. */
export type SideList<Entry> = Reply<Entry[]> & { ask(): Promise<boolean> }

/**
 * Waits for a list beside all else that a form begins with. Where it does not come, the form begins without it, and `usePickList`
 * asks once more.
 */
export async function sideList<Entry>(ask: () => Promise<Entry[] | null | undefined>): Promise<SideList<Entry>> {
  const list = useReply(ask, [] as Entry[])
  await list.ask()
  return list
}

/**
 * Figures of one period, machine or place. None of another one stands among them, neither while their answer is on its way nor
 * where it leaves some out. Asked for the same once more, they stay in sight.
 */
export function useFigures<Figures extends object, Question = void>(
  ask: (question: Question) => Promise<Partial<Figures> | null | undefined>,
  start: Figures,
) {
  const reply = useReply<Figures, Question>(async question => {
    const found = await ask(question)
    if (!found) return found
    const given = Object.entries(found).filter(([, value]) => value != null && value !== '')
    return { ...start, ...(Object.fromEntries(given) as Partial<Figures>) }
  }, start)
  const { ask: send } = reply
  let last = ''
  return Object.assign(reply, {
    ask(question: Question) {
      const wanted = JSON.stringify([question])
      if (reply.state !== 'none' && wanted === last) return reply.again()
      last = wanted
      reply.reset()
      return send(question)
    },
  })
}
