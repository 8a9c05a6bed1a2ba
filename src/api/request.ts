import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { Refused } from '@/kit/refused'
import { storage } from '@/kit/storage'
import { define, joinUrl } from './define'
import { openSession } from './session'

export interface ApiResponse<Data = unknown> {
  code: number
  msg: string
  data: Data
  /** Further payload of some warnings. */
  extra?: unknown
}

export interface RequestOptions {
  url: string
  /** In any case; GET when absent. */
  method?: string
  data?: unknown
  /** Query fields beside the data. */
  params?: object
  header?: Record<string, string>
  serverCenter?: 'gatewayApi' | 'proxySSOApi'
  /**
   * `silent`: the user did not ask for it, and is not told when it fails. `failure`: what he is told where the service refuses
   * without saying why.
   */
  options?: { load?: boolean; silent?: boolean; failure?: string }
  /** With `specialResCode`: the codes that the caller answers itself. */
  specialRes?: boolean
  specialResCode?: number | number[]
}

const formType = 'application/x-www-form-urlencoded'
const patience = 30_000

/** Fields without a value are left out; an empty text stays, since filters say "all" with it. */
function fieldsOf(data: unknown) {
  const fields = new URLSearchParams()
  for (const [name, value] of Object.entries(data ?? {}))
    if (value !== undefined && value !== null)
      fields.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  return fields.toString()
}

/** Where a call goes and with which credentials: never to a host that is not ours. */
function destination({ url, serverCenter }: RequestOptions): { address: string; credentials: Record<string, string> } {
  if (/^[a-z][\w+.-]*:/i.test(url)) return { address: url, credentials: {} }
  if (serverCenter === 'proxySSOApi') return { address: joinUrl(define.baseURL.sso, url), credentials: {} }
  if (serverCenter === 'gatewayApi') {
    const ticket = storage.get<string>('st-flag')
    const dversion = storage.get<string>('dversion')
    return {
      address: joinUrl(define.baseURL.gatewayApi, url),
      credentials: { ...(ticket && { ticket }), ...(dversion && { dversion }) },
    }
  }
  const token = storage.get<string>('token')
  return { address: joinUrl(define.baseURL.api, url), credentials: token ? { Authorization: `Bearer ${token}` } : {} }
}

function prepare(options: RequestOptions) {
  const { data, params, header = {} } = options
  const method = (options.method ?? 'get').toUpperCase()
  const { address, credentials } = destination(options)
  const query = [method === 'GET' ? fieldsOf(data) : '', fieldsOf(params)].filter(Boolean).join('&')
  const headers: Record<string, string> = { ...credentials, ...header }
  let body: string | undefined
  if (method !== 'GET' && data !== undefined) {
    const isForm = header['Content-Type'] === formType
    body = isForm ? fieldsOf(data) : JSON.stringify(data)
    if (!isForm) headers['Content-Type'] = 'application/json'
  }
  return { address: query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address, init: { method, headers, body } }
}

/**
 * Sends within a time limit and reads the whole answer. A failure is told to the user; what the answer says of one, the caller
 * tells with `failure`. Nothing is ever sent twice: it could book twice. `refused`: what becomes of a failure, if not that.
 */
export async function exchange<Body>(
  address: string,
  init: RequestInit,
  read: (response: Response) => Promise<Body>,
  limit = patience,
  refused = refusal,
) {
  const session = openSession()
  const timer = new AbortController()
  const end = setTimeout(() => timer.abort(), limit)
  let answer: { response: Response; body: Body }
  try {
    const response = await fetch(address, { ...init, signal: timer.signal })
    answer = { response, body: await read(response) }
  } catch {
    session.check()
    throw refused(timer.signal.aborted ? '请求超时，请稍后重试' : '网络连接失败，请检查网络')
  } finally {
    clearTimeout(end)
  }
  session.check()
  const failure = (text: string, code?: number) => {
    if (code !== 401 && answer.response.status !== 401) return refused(text, code)
    return session.end() ? new Refused('登录已过期，请重新登录', 401) : refused('操作失败，请重试', 401)
  }
  return { ...answer, failure }
}

/** Tells the user why something failed, and gives what the caller's promise is rejected with. */
export function refusal(text: string, code?: number) {
  refuse(text, { duration: 2500 })
  return new Refused(text, code)
}

/** The record in a text, or nothing when it holds none. */
export function readJson<Value>(text: string): Value | undefined {
  try {
    const value = JSON.parse(text)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined
  }
}

/** What a service has answered. Those of quality write `message` and `result` for `msg` and `data`. Nothing: it is no record. */
export function readReply<Data>(text: string) {
  const reply = readJson<Partial<ApiResponse<Data>> & { message?: string; result?: Data }>(text)
  return reply && { ...reply, msg: reply.msg || reply.message || '', data: reply.data ?? reply.result }
}

/** A sign-in brings its own proof of who calls, so a refused one says nothing about the session. */
const isSignIn = ({ url, header }: RequestOptions) =>
  /\/sso\/v1\/tickets|\/api\/oauth\/Login|\/api\/Saas\//.test(url) || !!header?.ticket

async function send<Data>(options: RequestOptions): Promise<ApiResponse<Data>> {
  const { address, init } = prepare(options)
  const refused = options.options?.silent ? (text: string, code?: number) => new Refused(text, code) : refusal
  const { response, body, failure } = await exchange(address, init, answer => answer.text(), patience, refused)
  const reply = readReply<Data>(body)
  const code = Number(reply?.code ?? (response.ok ? undefined : response.status))
  const declared = options.specialRes ? ([] as unknown[]).concat(options.specialResCode) : []
  if (response.ok && (code === 200 || declared.includes(code))) return { ...reply, code } as ApiResponse<Data>
  // A gateway that has lost its service knows no more of the call than a broken network does.
  const isAnswered = reply?.code != null || (response.status >= 400 && response.status < 500)
  // Then it may have taken effect.
  const failed = isAnswered ? options.options?.failure || '操作失败' : '没有收到服务的回复'
  throw (isSignIn(options) ? refused : failure)(reply?.msg || failed, isAnswered ? code : undefined)
}

/**
 * The one way to the backend. Resolves with a reply of code 200 or of a code that the caller declared; any other failure
 * has been told to the user when the promise is rejected.
 */
export function request<Data = unknown>(options: RequestOptions): Promise<ApiResponse<Data>> {
  const sent = send<Data>(options)
  return options.options?.load === false ? sent : duringLoading(sent)
}

type Method = 'get' | 'post' | 'put' | 'delete'
/** For a look that the user did not ask for. */
export const aside = { load: false, silent: true }
export type Endpoint = <Sent = void, Data = unknown>(
  path: string,
  more?: Partial<RequestOptions>,
) => (...data: undefined extends Sent ? [Sent?, how?: typeof aside] : [Sent, how?: typeof aside]) => Promise<ApiResponse<Data>>

/** The functions of a service on its base path. "{code}" in a path is filled from the data, and not sent twice by a GET. */
export function endpoints(base: string, serverCenter?: 'gatewayApi'): Record<Method, Endpoint> {
  const of =
    (method: Method): Endpoint =>
    (path, more) =>
    (...[sent, how]) => {
      const data = (method === 'get' ? { ...sent } : sent) as Record<string, unknown> | undefined
      const url = (base + path).replace(/\{(\w+)\}/g, (_, name: string) => {
        const value = data?.[name] ?? ''
        if (method === 'get') delete data![name]
        return encodeURIComponent(String(value))
      })
      return request({ url, method, data, serverCenter, ...more, ...(how && { options: how }) })
    }
  return { get: of('get'), post: of('post'), put: of('put'), delete: of('delete') }
}
