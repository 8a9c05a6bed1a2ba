import { isAnswer } from './answers'
import { createFactory, type Handler, type UserCall } from './factory'
import { trades } from './trades'

/** For tests: a factory of its own, and the answers that its users get from it. */
export function asUser(account = 'standard') {
  const factory = createFactory()
  const answers: Record<string, Handler> = Object.assign({}, ...trades.map(trade => trade(factory)))
  /** The data of a reply. Where it only tells something, that is its text, else its code. `by`: a colleague who asks. */
  function ask<Data = string>(path: string, data: unknown = {}, by = account, query = {}) {
    const user = factory.people.find(person => person.account === by)
    const answer = answers[path](data as never, { user, query } as UserCall)
    if (!isAnswer(answer)) return answer as Data
    const { code, msg, data: warnings } = JSON.parse(String(answer.body)) as { code: number; msg: string; data?: unknown }
    return (msg || [warnings].flat()[0] || code) as Data
  }
  return { factory, ask }
}
