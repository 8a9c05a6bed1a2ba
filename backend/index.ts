import { refuse, settle, envelope, type BackendAnswer, type BackendCall } from './answers'
import { fieldsOfEnding, findByEnding } from './endings'
import { createFactory, type Handler } from './factory'
import { createNoticeBroker, type NoticeBroker } from './notices'
import { trades } from './trades'
import { announce } from './trades/messages'

export { accounts } from './accounts'
export { answerRequest } from './exchange'
export { envelope, later, lost, raw, refuse, type BackendAnswer, type BackendCall } from './answers'

export interface Backend {
  handle(call: BackendCall): Promise<BackendAnswer>
  /** Everything that was sent, oldest first. */
  calls: BackendCall[]
  /** The bodies (of a GET: the queries) of the calls whose path ends so. */
  sent(ending: string): unknown[]
  /** A reply of one's own, before the built-in ones: the `data` of a success, one of the helpers, or a function that gives either. */
  reply(ending: string, answer: unknown | ((call: BackendCall) => unknown)): void
  notices: NoticeBroker
  /** Sends a message to one user, or to everybody: as a live notice and into the list of messages. */
  announce(title: string, text: string, toUser?: string): void
}

/** A small factory in memory that answers like the real services. */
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
    const own = findByEnding(replies, call.path)
    if (own) return own.value
    const caller = factory.sessions.callerOf(call)
    if (caller === 'nobody') return refuse(401, '登录已过期')
    const known = findByEnding(handlers, call.path)
    if (!known) return void console.info(`No reply for ${call.method} ${call.path}`)
    const data = call.body ?? call.query
    const wrongId = factory.mixedUp(data)
    if (wrongId) return refuse(400, `${wrongId}有误`)
    const withFields = Object.keys(known.fields).length ? { ...data, ...known.fields } : data
    return known.value(withFields as never, { ...call, user: caller === 'anybody' ? factory.people[0] : caller })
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
