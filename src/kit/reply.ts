import { ref, type Ref } from 'vue'
import { deepClone } from '@/utils/tool'
import { ignoreRefusal } from './refused'

export interface Reply<Data> {
  value: Ref<Data>
  state: Ref<'none' | 'asked' | 'answered' | 'failed'>
  /** Asks the last question once more; what is shown stays until the answer comes. */
  again(): Promise<boolean>
  reset(): void
}

/** Ends when the answer has come; a question that failed is asked once more. False: it failed again. */
export async function untilAnswered({ state, again }: Reply<unknown>): Promise<boolean> {
  if (state.value === 'failed') await again()
  while (state.value === 'asked') await new Promise(resolve => setTimeout(resolve, 50))
  return state.value !== 'failed'
}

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
  const value = ref(deepClone(start)) as Ref<Data>
  const state: Reply<Data>['state'] = ref('none')
  let newest = 0
  let last: { question: Question } | undefined

  function reset() {
    newest += 1
    last = undefined
    state.value = 'none'
    value.value = deepClone(start)
  }

  async function send(question: Question, isRepeat: boolean): Promise<boolean> {
    const mine = ++newest
    last = { question }
    state.value = 'asked'
    try {
      const data = await ask(question)
      if (mine !== newest) return false
      value.value = data ?? deepClone(start)
      state.value = 'answered'
      if (data != null) taken?.(data, question)
      return data != null
    } catch (error) {
      if (mine !== newest) return false
      // No old figure may stand under a new heading.
      if (!isRepeat) value.value = deepClone(start)
      state.value = 'failed'
      ignoreRefusal(error)
      return false
    }
  }

  return { value, state, reset, ask: question => send(question, false), again: async () => !!last && send(last.question, true) }
}
