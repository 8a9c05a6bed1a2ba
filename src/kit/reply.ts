import { ref, type Ref } from 'vue'
import { deepClone } from '@/utils/tool'
import { showWithLastSuccess } from './notices/toast'
import { ignoreReportedError } from './reportedError'

export interface Reply<Data> {
  data: Data
  readonly state: 'none' | 'asked' | 'answered' | 'failed'
  /** Whether the shown data is being reloaded. It stays in sight meanwhile. */
  readonly isReloading: boolean
  /** Whether `data` answers the last question, even if a later reload has failed. */
  readonly hasAnswer: boolean
  /** Whether a form is based on the data. It stays in sight with its input when the data cannot be reloaded. */
  readonly hasForm?: boolean
  /** False if nothing depends on the reply at the moment. */
  readonly isNeeded?: boolean
  /**
   * Called before the user sends something that replaces the data. Reloads it, and returns whether the user has seen its current
   * state.
   */
  readonly reloadAndCompare?: () => Promise<boolean>
  /** Repeats the last question. The shown data stays until the answer comes. */
  reload(): Promise<boolean>
  reset(): void
}

/** Waits for the answer. Returns false if the call failed. */
export async function waitForReply(reply: Reply<unknown>): Promise<boolean> {
  const stateNow = () => reply.state
  while (stateNow() === 'asked') await new Promise(resolve => setTimeout(resolve, 50))
  return stateNow() !== 'failed'
}

/** Like `waitForReply`, but repeats a failed call first, where the caller cannot go on without the data. */
export async function waitOrRetry(reply: Reply<unknown>): Promise<boolean> {
  if (reply.state === 'failed') await reply.reload()
  return waitForReply(reply)
}

/** Wraps a reply for a button that waits for it only while `isNeeded` returns true. */
export const replyIfNeeded = (isNeeded: () => boolean, reply: Reply<unknown>): Reply<unknown> =>
  Object.create(reply, {
    state: { get: () => (isNeeded() ? reply.state : 'answered') },
    reloadAndCompare: { get: () => (isNeeded() ? reply.reloadAndCompare : undefined) },
    isNeeded: { get: isNeeded },
  }) as Reply<unknown>

/** Loads the data of a page. If it is there already, it stays in sight while it is reloaded. */
export const loadOrReload = (reply: Reply<unknown> & { ask(): Promise<boolean> }) =>
  reply.state === 'none' ? reply.ask() : reply.reload()

/**
 * Data that a screen loads from the backend: a pick list, a price, a document. Only the answer to the latest question counts; an
 * empty one gives `start`. `onAnswer` handles an answer, such as by filling a form. `ask` returns whether there was data and it
 * counted.
 */
export function useReply<Data, Question = void>(
  load: (question: Question) => Promise<Data | null | undefined>,
  start: Data,
  onAnswer?: (data: NonNullable<Data>, question: Question) => void,
): Reply<Data> & { ask(question: Question): Promise<boolean> } {
  const data = ref(deepClone(start)) as Ref<Data>
  const state = ref<Reply<Data>['state']>('none')
  const isReload = ref(false)
  const hasAnswer = ref(false)
  let latestCall = 0
  let lastQuestion: { question: Question } | undefined

  function reset() {
    latestCall += 1
    lastQuestion = undefined
    state.value = 'none'
    hasAnswer.value = false
    data.value = deepClone(start)
  }

  async function send(question: Question, isRepeat: boolean): Promise<boolean> {
    const ownCall = ++latestCall
    lastQuestion = { question }
    isReload.value = isRepeat && (state.value === 'answered' || (state.value === 'asked' && isReload.value))
    state.value = 'asked'
    hasAnswer.value &&= isRepeat
    try {
      const answer = await load(question)
      if (ownCall !== latestCall) return false
      data.value = answer ?? deepClone(start)
      state.value = 'answered'
      hasAnswer.value = true
      if (answer != null) onAnswer?.(answer, question)
      return answer != null
    } catch (error) {
      showWithLastSuccess(error)
      if (ownCall !== latestCall) return false
      // The answer to another question must not appear under the new heading.
      if (!isRepeat) data.value = deepClone(start)
      state.value = 'failed'
      ignoreReportedError(error)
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
    get isReloading() {
      return state.value === 'asked' && isReload.value
    },
    get hasAnswer() {
      return hasAnswer.value
    },
    reset,
    ask: question => send(question, false),
    reload: async () => !!lastQuestion && send(lastQuestion.question, true),
  }
}

/** A list that a form can do without. */
export type OptionalList<Entry> = Reply<Entry[]> & { ask(): Promise<boolean> }

/** Loads a list that a form can do without, before the form opens. If that fails, `usePickList` tries again. */
export async function loadOptionalList<Entry>(load: () => Promise<Entry[] | null | undefined>): Promise<OptionalList<Entry>> {
  const list = useReply(load, [] as Entry[])
  await list.ask()
  return list
}

/**
 * Figures of one period, machine or place. Those of another one are removed at once, and where an answer leaves some out, they
 * are those of `start`. If the same question is repeated, the figures stay in sight meanwhile.
 */
export function useFigures<Figures extends object, Question = void>(
  load: (question: Question) => Promise<Partial<Figures> | null | undefined>,
  start: Figures,
) {
  const reply = useReply<Figures, Question>(async question => {
    const answer = await load(question)
    if (!answer) return answer
    const presentFields = Object.entries(answer).filter(([, value]) => value != null && value !== '')
    return { ...start, ...(Object.fromEntries(presentFields) as Partial<Figures>) }
  }, start)
  const { ask: send } = reply
  let lastKey = ''
  return Object.assign(reply, {
    ask(question: Question) {
      const questionKey = JSON.stringify([question])
      if (reply.state !== 'none' && questionKey === lastKey) return reply.reload()
      lastKey = questionKey
      reply.reset()
      return send(question)
    },
  })
}
