import { refuse, settle, envelope, type BackendAnswer, type BackendCall } from './answers'
import { fieldsOfEnding, findByEnding } from './endings'
import { createFactory, type Handler } from './factory'
import { createNoticeBroker, type NoticeBroker } from './notices'
import { trades } from './trades'
import { announce } from './trades/messages'

export { accounts } from './accounts'
export { answerRequest } from './exchange'
export { envelope, later, lostAnswer, rawAnswer, refuse, type BackendAnswer, type BackendCall } from './answers'

export interface Backend {
  handle(call: BackendCall): Promise<BackendAnswer>
  /** All received calls, oldest first. */
  calls: BackendCall[]
  /** Bodies of the received calls whose path ends with `ending`; for GET, their queries. */
  sent(ending: string): unknown[]
  /**
   * Overrides the reply to calls whose path ends with `ending`. `answer` is the `data` of a success, an answer of one of the
   * helpers, or a function that returns either.
   */
  reply(ending: string, answer: unknown | ((call: BackendCall) => unknown)): void
  notices: NoticeBroker
  /** Sends a message to one user, or to everybody by default: as a live notice, and into the list of messages. */
  announce(title: string, text: string, toUser?: string): void
}

/** Creates a backend in memory that answers like the real services. */
export function createBackend(passCode?: string): Backend {
  const factory = createFactory()
  const handlers = new Map<string, Handler>()
  for (const trade of trades)
    for (const [ending, handler] of Object.entries(trade(factory))) {
      if (handlers.has(ending)) throw new Error(`Two trades answer "${ending}".`)
      handlers.set(ending, handler)
    }
  const notices = createNoticeBroker(passCode)
  const replies = new Map<string, unknown>()
  const calls: BackendCall[] = []

  function answerTo(call: BackendCall): unknown {
    const override = findByEnding(replies, call.path)
    if (override) return override.value
    const caller = factory.sessions.callerOf(call)
    if (caller === 'nobody') return refuse(401, '登录已过期')
    const match = findByEnding(handlers, call.path)
    if (!match) return void console.info(`No reply for ${call.method} ${call.path}`)
    const data = call.body ?? call.query
    const wrongId = factory.findWrongId(data)
    if (wrongId) return refuse(400, `${wrongId}有误`)
    const withFields = Object.keys(match.fields).length ? { ...data, ...match.fields } : data
    return match.value(withFields as never, { ...call, user: caller === 'anybody' ? factory.people[0] : caller })
  }

  return {
    calls,
    notices,
    announce: (...message) => announce(factory, notices, ...message),
    reply: (ending, answer) => void replies.set(ending, answer),
    sent: ending =>
      calls
        .filter(({ path }) => fieldsOfEnding(path, ending))
        .map(({ method, query, body }) => (method === 'GET' ? query : body)),
    async handle(call) {
      calls.push(call)
      try {
        return await settle(await answerTo(call), call)
      } catch (error) {
        console.error(`${call.method} ${call.path} failed:`, error)
        return envelope({ code: 500, msg: '服务器错误' }, 500)
      }
    },
  }
}
