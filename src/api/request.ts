import { trackCall } from '@/kit/notices/loading'
import { showError } from '@/kit/notices/toast'
import { ReportedError } from '@/kit/reportedError'
import { storage } from '@/kit/storage'
import { define, joinUrl } from './define'
import { openSession } from './session'

export interface ApiResponse<Data = unknown> {
  code: number
  msg: string
  data: Data
  /** Additional data of some warnings. */
  extra?: unknown
}

export interface RequestOptions {
  url: string
  /** Upper or lower case. Default: GET. */
  method?: string
  data?: unknown
  /** Query fields beside the data. */
  params?: object
  header?: Record<string, string>
  serverCenter?: 'gatewayApi' | 'proxySSOApi'
  /**
   * `silent`: the user has not triggered the call, and is not told if it fails. `failure`: message for the user if the service
   * refuses without giving a reason.
   */
  options?: { load?: boolean; silent?: boolean; failure?: string }
  /** With `specialResCode`: codes that the caller handles itself. */
  specialRes?: boolean
  specialResCode?: number | number[]
}

const formType = 'application/x-www-form-urlencoded'
const defaultTimeout = 30_000

/** Encodes fields for a query or a form. Missing values are left out; an empty text stays, since it means "all" in filters. */
function fieldsOf(data: unknown) {
  const fields = new URLSearchParams()
  for (const [name, value] of Object.entries(data ?? {}))
    if (value !== undefined && value !== null)
      fields.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  return fields.toString()
}

/** The address of a call and its credentials. Other hosts get none. */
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

function buildRequest(options: RequestOptions) {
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
 * Sends a request with a time limit and reads the whole answer. If none comes, the user is told. If the answer is an error, the
 * caller creates the exception with `failure`. Nothing is sent again automatically, since it could book twice. `createError`:
 * creates all these exceptions, by default with a message to the user.
 */
export async function exchange<Body>(
  address: string,
  init: RequestInit,
  read: (response: Response) => Promise<Body>,
  limit = defaultTimeout,
  createError = reportedError,
) {
  const session = openSession()
  const abortController = new AbortController()
  const timeout = setTimeout(() => abortController.abort(), limit)
  let answer: { response: Response; body: Body }
  try {
    const response = await fetch(address, { ...init, signal: abortController.signal })
    answer = { response, body: await read(response) }
  } catch {
    session.check()
    throw createError(abortController.signal.aborted ? '请求超时，请稍后重试' : '网络连接失败，请检查网络')
  } finally {
    clearTimeout(timeout)
  }
  session.check()
  const failure = (text: string, code?: number) => {
    if (code !== 401 && answer.response.status !== 401) return createError(text, code)
    return session.end() ? new ReportedError('登录已过期，请重新登录', 401) : createError('操作失败，请重试', 401)
  }
  return { ...answer, failure }
}

/** Shows an error message, and returns the exception for the caller's promise. */
export function reportedError(text: string, code?: number) {
  showError(text, { duration: 2500 })
  return new ReportedError(text, code)
}

/** Parses a JSON object or list. Undefined if the text is none. */
export function readJson<Value>(text: string): Value | undefined {
  try {
    const value = JSON.parse(text)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined
  }
}

/**
 * Parses the answer of a service. The quality services use `message` and `result` instead of `msg` and `data`. Undefined if the
 * answer is no JSON object.
 */
export function readReply<Data>(text: string) {
  const reply = readJson<Partial<ApiResponse<Data>> & { message?: string; result?: Data }>(text)
  return reply && { ...reply, msg: reply.msg || reply.message || '', data: reply.data ?? reply.result }
}

/** A sign-in has its own credentials. If it is refused, that says nothing about the session. */
const isSignIn = ({ url, header }: RequestOptions) =>
  /\/sso\/v1\/tickets|\/api\/oauth\/Login|\/api\/Saas\//.test(url) || !!header?.ticket

async function send<Data>(options: RequestOptions): Promise<ApiResponse<Data>> {
  const { address, init } = buildRequest(options)
  const createError = options.options?.silent ? (text: string, code?: number) => new ReportedError(text, code) : reportedError
  const { response, body, failure } = await exchange(address, init, answer => answer.text(), defaultTimeout, createError)
  const reply = readReply<Data>(body)
  const code = Number(reply?.code ?? (response.ok ? undefined : response.status))
  const acceptedCodes = options.specialRes ? ([] as unknown[]).concat(options.specialResCode) : []
  if (response.ok && (code === 200 || acceptedCodes.includes(code))) return { ...reply, code } as ApiResponse<Data>
  // If a gateway cannot reach its service, nothing is known about the call, as with a broken network.
  const isAnswered = reply?.code != null || (response.status >= 400 && response.status < 500)
  // Without an answer the call may have taken effect.
  const defaultMessage = isAnswered ? options.options?.failure || '操作失败' : '没有收到服务的回复'
  throw (isSignIn(options) ? createError : failure)(reply?.msg || defaultMessage, isAnswered ? code : undefined)
}

/**
 * Sends a call to the backend. Resolves with an answer of code 200 or of a code that the caller has declared. Otherwise the promise
 * is rejected after the user has been told, unless the call is `silent`.
 */
export function request<Data = unknown>(options: RequestOptions): Promise<ApiResponse<Data>> {
  const answer = send<Data>(options)
  return options.options?.load === false ? answer : trackCall(answer)
}

type Method = 'get' | 'post' | 'put' | 'delete'
/** Options of a call in the background, which the user has not triggered. */
export const backgroundCall = { load: false, silent: true }
export type Endpoint = <Payload = void, Data = unknown>(
  path: string,
  more?: Partial<RequestOptions>,
) => (
  ...data: undefined extends Payload ? [Payload?, how?: typeof backgroundCall] : [Payload, how?: typeof backgroundCall]
) => Promise<ApiResponse<Data>>

/**
 * Creates the functions of a service with a common base path. "{code}" in a path is replaced by that field of the data, which a
 * GET then leaves out of its query.
 */
export function endpoints(base: string, serverCenter?: 'gatewayApi'): Record<Method, Endpoint> {
  const of =
    (method: Method): Endpoint =>
    (path, more) =>
    (...[body, callOptions]) => {
      const data = (method === 'get' ? { ...body } : body) as Record<string, unknown> | undefined
      const url = (base + path).replace(/\{(\w+)\}/g, (_, name: string) => {
        const value = data?.[name] ?? ''
        if (method === 'get') delete data![name]
        return encodeURIComponent(String(value))
      })
      return request({ url, method, data, serverCenter, ...more, ...(callOptions && { options: callOptions }) })
    }
  return { get: of('get'), post: of('post'), put: of('put'), delete: of('delete') }
}
