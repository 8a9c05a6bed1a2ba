/*
 * Runs the request layer and the transfers against a faked `fetch`, which records each call in
 * `requests` and replies with whatever `answer` gives at that moment. A test picks the reply,
 * makes its calls, and then looks at the recorded address, headers and body, at the rejection or
 * at the toast text. The credentials come from the storage, so the setup fills it, and it also
 * clears the recorded calls and the toast before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownToast } from '@/kit/notices/toast'
import { ReportedError } from '@/kit/reportedError'
import { storage } from '@/kit/storage'
import { endpoints, request, type RequestOptions } from './request'
import { whenSessionEnds, whenUserChanges } from './session'
import { fetchFile, sendPrintJob, uploadFiles } from './transfer'

let requests: { address: string; init: RequestInit }[]
let answer: () => Promise<Response>
const reply = (body: object | string, status = 200) => {
  // The body of a Response can be read only once, so every call gets a new one.
  answer = async () => new Response(typeof body === 'string' ? body : JSON.stringify(body), { status })
}

beforeEach(() => {
  requests = []
  reply({ code: 200, data: 'done', msg: '' })
  // The call is recorded before `answer` runs, so an answer may look at its own request, as the
  // one that waits for the abort signal does.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => (requests.push({ address, init }), answer()))
  storage.set('st-flag', 'ST-1')
  storage.set('dversion', '7')
  storage.set('token', 'T-1')
  shownToast.text = ''
})
afterEach(() => {
  vi.unstubAllGlobals()
  // The test of the time limit leaves its fake timers on; they are taken back here even if it
  // fails.
  vi.useRealTimers()
})

const jsonHeaders = { 'Content-Type': 'application/json' }
const formHeaders = { 'Content-Type': 'application/x-www-form-urlencoded' }
const gatewayHeaders = { ticket: 'ST-1', dversion: '7' }
const olderHeaders = { Authorization: 'Bearer T-1' }

// Each case lists the options, the method with the address, the exact headers and the body. Where
// the body is left out, none may be sent. In the second case the address already has a "?", so the
// fields follow with "&"; the null is dropped and the empty text stays.
test.each<[string, RequestOptions, string, object, string?]>([
  ['a plain call', { url: '/api/a' }, 'GET /backend/api/api/a', olderHeaders],
  [
    'query fields, "" for all',
    { url: '/a?x=1', method: 'GET', data: { no: 'A&1', all: '', none: null }, serverCenter: 'gatewayApi' },
    'GET /backend/gw/a?x=1&no=A%261&all=',
    gatewayHeaders,
  ],
  [
    'a JSON body',
    { url: '/a', method: 'post', data: [1], params: { id: 5 }, serverCenter: 'gatewayApi' },
    'POST /backend/gw/a?id=5',
    { ...gatewayHeaders, ...jsonHeaders },
    '[1]',
  ],
  [
    'a form',
    { url: '/a', method: 'POST', data: { id: '中' }, header: formHeaders },
    'POST /backend/api/a',
    { ...olderHeaders, ...formHeaders },
    'id=%E4%B8%AD',
  ],
  ['the sign-in service, without credentials', { url: '/t', serverCenter: 'proxySSOApi' }, 'GET /backend/sso/t', {}],
  ['another host, without credentials', { url: 'https://sms.example/a' }, 'GET https://sms.example/a', {}],
])('%s goes where it belongs', async (_, options, address, headers, body) => {
  await request(options)
  expect(`${requests[0].init.method} ${requests[0].address}`).toBe(address)
  expect(requests[0].init.headers).toEqual(headers)
  expect(requests[0].init.body).toBe(body)
})

test('an endpoint fills the placeholders of its path from the data', async () => {
  const { get, put } = endpoints('/om', 'gatewayApi')
  await get<{ id: string; all: number }>('/{id}/lines')({ id: 'A/1', all: 1 })
  await put<{ id: string }>('/{id}')({ id: '7' })
  // The slash in "A/1" is encoded, so it can't split the path. The GET uses up `id` in the path
  // and only `all` reaches the query, while the PUT keeps `id` in its body.
  expect(requests.map(call => call.address)).toEqual(['/backend/gw/om/A%2F1/lines?all=1', '/backend/gw/om/7'])
  expect(requests[1].init.body).toBe('{"id":"7"}')
})

test.each([{}, { data: null, msg: null }])(
  'replies of the quality services read like the others, with %o beside them',
  async unused => {
    // `unused` is spread last, so null really takes the place of `data` and `msg`, and the reader
    // must still fall back to `result` and `message`.
    reply({ code: 200, result: [1], message: 'ok', ...unused })
    expect(await request({ url: '/qr/a' })).toMatchObject({ data: [1], msg: 'ok' })
  },
)

test('a declared code is the caller’s, any other failure is told once and rejected', async () => {
  reply({ code: 700, data: 'stock is short', msg: 'no' })
  const declared = { specialRes: true, specialResCode: [700, 200] }
  // The same reply is used twice: declared, code 700 resolves without a toast; undeclared, it
  // rejects with the server's text.
  expect(await request({ url: '/a', ...declared })).toMatchObject({ code: 700, data: 'stock is short' })
  expect(shownToast.text).toBe('')
  await expect(request({ url: '/a' })).rejects.toEqual(new ReportedError('no', 700))
  expect(shownToast.text).toBe('no')
})

test.each([
  ['no JSON', () => reply('<html>'), '没有收到服务的回复'],
  ['a gateway without its sign-in service', () => reply('<html>', 502), '没有收到服务的回复', '/sso/v1/tickets'],
  ['an error without text', () => reply({ code: 500 }, 500), '操作失败'],
  ['no network', () => (answer = () => Promise.reject(new TypeError('Failed to fetch'))), '网络连接失败，请检查网络'],
])('%s gives a clear message', async (_, happens, text, url = '/a') => {
  happens()
  await expect(request({ url })).rejects.toBeInstanceOf(ReportedError)
  expect(shownToast.text).toBe(text)
  // A second entry would mean that the call was repeated.
  expect(requests.length).toBe(1)
})

// A code on the exception means that the call was answered. The 404 counts as an answer even
// without JSON and gives its status as the code; the 504 and the empty body leave the code
// undefined, so the outcome is unknown.
test.each([
  ['a service that has refused it', () => reply({ code: 500, msg: 'no' }, 500), 500],
  ['a gateway that knows no such call', () => reply('<html>', 404), 404],
  ['a gateway that has lost its service', () => reply('<html>', 504), undefined],
  ['an answer that broke off', () => reply(''), undefined],
])('%s says whether the call may have taken effect', async (_, happens, code) => {
  happens()
  await expect(request({ url: '/a' })).rejects.toMatchObject({ code })
})

test('the user is not told of a silent call that fails, unless it finds that the session has ended', async () => {
  const ended = vi.fn()
  whenSessionEnds(ended)
  const expectSilentFailure = () =>
    expect(request({ url: '/a', options: { silent: true } })).rejects.toBeInstanceOf(ReportedError)
  reply({ code: 500, msg: 'no' })
  await expectSilentFailure()
  answer = () => Promise.reject(new TypeError('Failed to fetch'))
  await expectSilentFailure()
  expect(ended).not.toHaveBeenCalled()
  // Here 401 stands only in the body, under HTTP status 200, and that is enough to end the
  // session.
  reply({ code: 401 })
  await expectSilentFailure()
  expect(ended).toHaveBeenCalledOnce()
  expect(shownToast.text).toBe('')
})

test('a call that takes too long ends', async () => {
  vi.useFakeTimers()
  // Like a real `fetch`, this one settles only when its signal is aborted.
  answer = () =>
    new Promise((_, reject) =>
      requests[0].init.signal!.addEventListener('abort', () => reject(new DOMException('', 'AbortError'))),
    )
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const call = expect(request({ url: '/a' })).rejects.toBeInstanceOf(ReportedError)
  await vi.advanceTimersByTimeAsync(30_000)
  await call
  expect(shownToast.text).toBe('请求超时，请稍后重试')
})

test('only calls within a session end it', async () => {
  const ended = vi.fn()
  whenSessionEnds(ended)
  reply({ code: 401, msg: 'wrong password' })
  await expect(request({ url: '/sso/v1/tickets', serverCenter: 'proxySSOApi' })).rejects.toThrow('wrong password')
  expect(ended).not.toHaveBeenCalled()
  reply({ code: 401, msg: 'no such ticket' }, 401)
  // Functions instead of promises, so that each call starts in its turn and the count can be
  // checked after each one.
  const calls = [
    () => request({ url: '/api/a' }),
    () => uploadFiles('/files', new Blob()),
    () => fetchFile('/files'),
    () => sendPrintJob('/printer', {}),
  ]
  for (const [index, call] of calls.entries()) {
    await expect(call()).rejects.toBeInstanceOf(ReportedError)
    expect(ended).toHaveBeenCalledTimes(index + 1)
  }
  // Still the text of the refused sign-in: the four calls that ended the session showed no error
  // of their own.
  expect(shownToast.text).toBe('wrong password')

  // Another window has noticed it first.
  const late = request({ url: '/api/a' })
  // The call has already gone out with the ticket when it disappears. Its 401 and the removal
  // together may add only one more end, five in all.
  storage.remove('st-flag')
  await expect(late).rejects.toBeInstanceOf(ReportedError)
  expect(ended).toHaveBeenCalledTimes(calls.length + 1)
})

test('once another window has changed the user, nothing more is sent, and open calls get no answer', async () => {
  const changed = vi.fn()
  whenUserChanges(changed)
  const late = request({ url: '/api/a' })
  // The setup stores no `userInfo`, so this counts as a change of user while the first call is
  // still open.
  storage.set('userInfo', { userId: 'somebody else' })
  await expect(late).rejects.toBeInstanceOf(ReportedError)
  await expect(request({ url: '/api/b' })).rejects.toBeInstanceOf(ReportedError)
  storage.remove('userInfo')
  expect(changed).toHaveBeenCalledTimes(2)
  // The second call is rejected before it reaches `fetch`, so only the first address is recorded.
  expect(requests.map(({ address }) => address)).toEqual(['/backend/api/api/a'])
  expect(shownToast.text).toBe('')
})
