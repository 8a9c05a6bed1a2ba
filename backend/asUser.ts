import { isAnswer } from './answers'
import { createFactory, type Handler, type UserCall } from './factory'
import { trades } from './trades'

/** For tests: creates a factory, and a function that calls its backend as one of its users. */
export function asUser(account = 'standard') {
  const factory = createFactory()
  const handlers: Record<string, Handler> = Object.assign({}, ...trades.map(trade => trade(factory)))
  /**
   * Returns the data of a reply. If the reply is an envelope, such as a refusal, returns its message, first warning or code.
   * `by`: account of the caller.
   */
  function ask<Data = string>(path: string, data: unknown = {}, by = account, query = {}) {
    const user = factory.people.find(person => person.account === by)
    const answer = handlers[path](data as never, { user, query } as UserCall)
    if (!isAnswer(answer)) return answer as Data
    const { code, msg, data: warnings } = JSON.parse(String(answer.body)) as { code: number; msg: string; data?: unknown }
    return (msg || [warnings].flat()[0] || code) as Data
  }
  return { factory, ask }
}
