/*
 * Runs the whole backend through real `Request` objects, so that body parsing, routing, the ticket
 * check and the reply envelope are tested together. `ask` turns a path and options into a request,
 * passes it to `answerRequest` and returns the parsed envelope; `signIn` uses it to get the
 * headers that later calls need. Each test starts with a new backend, so tickets, changed
 * passwords and custom replies do not carry over.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answerRequest } from './exchange'
import { accounts, createBackend, later, refuse, type Backend } from './index'

/**
 * The helpers below read this variable at the time of a call, so they reach the backend of the
 * current test.
 */
let backend: Backend
beforeEach(() => {
  backend = createBackend()
})

/**
 * `form` wins over `json` if both are given. A GET must have neither, since `Request` throws on a
 * GET with a body.
 */
interface RequestOptions {
  form?: Record<string, string>
  json?: unknown
  headers?: Record<string, string>
  method?: string
}

/** Sends a real request and reads the envelope. */
async function ask<Data = unknown>(path: string, { form, json, headers, method = 'POST' }: RequestOptions = {}) {
  // `URLSearchParams` makes `Request` set a form content type, by which `bodyOf` recognises a
  // form. A plain string gets a text type and is parsed as JSON.
  const body = form ? new URLSearchParams(form) : json === undefined ? undefined : JSON.stringify(json)
  const request = new Request(`http://factory/backend${path}`, { method, body, headers })
  // The prefix and the next segment are cut off: "/backend/gw/upc/selector" is handled as
  // "/upc/selector".
  const response = await answerRequest(backend, request, '/backend/')
  return (await response.json()) as { code: number; msg: string; data: Data }
}

/** The password "Factory-2026!" in the form in which the app sends it. */
const password = '3d4a2ac88dde7f37fc74b50103642e79'

/**
 * Signs in with two calls: the password gives a sign-in ticket, which is then exchanged for the
 * service ticket that calls carry in their `ticket` header. `path` contains the sign-in ticket and
 * is returned because a DELETE to it signs the user out.
 */
async function signIn(account: string) {
  const login = await ask<{ ticket: string; ecid: string }>('/sso/sso/v1/tickets', { form: { account, password } })
  const path = `/sso/sso/v1/tickets/${login.data.ticket}`
  const serviceTicket = await ask<{ ticket: string }>(path, { form: { service: '/backend/gw' } })
  return { ...login.data, path, headers: { ticket: serviceTicket.data.ticket } }
}

test('each edition signs in and finds links to its own screens', async () => {
  for (const { account, industry, folder } of accounts) {
    const { ecid, headers } = await signIn(account)
    const user = await ask<{ tenantVO: object }>('/gw/upc/queryUserInfo', {
      json: { userCode: account, tenantId: ecid },
      headers,
    })
    expect(user.data).toMatchObject({ account, tenantVO: { industryItem: industry } })
    const links = await ask<{ appUrl: string }[]>('/gw/upc/queryHyperlinksList', { json: { sign: '0'.repeat(32) }, headers })
    // The folder "_arvelin/kzrc" must give "_arvelin/kzrcim/stockMove/index", without "/pages/" in
    // front.
    expect(links.data.map(({ appUrl }) => appUrl)).toContain(`${folder}im/stockMove/index`)
  }
  expect(await ask('/sso/sso/v1/tickets', { form: { account: 'standard', password: '0' } })).toMatchObject({ code: 400 })
})

test('a call needs a ticket, which ends with the sign-out and with a new password', async () => {
  expect(await ask('/gw/upc/selector', { json: {} })).toMatchObject({ code: 401 })
  const first = await signIn('standard')
  // Takes the result of a sign-in, so that the same call can be repeated with a ticket that has
  // ended.
  const tree = ({ headers }: { headers: Record<string, string> }) => ask('/gw/upc/selector', { json: {}, headers })
  expect(await tree(first)).toMatchObject({ code: 200 })
  // Deletes the sign-in ticket, yet the next call sends the service ticket: ending the first must
  // end the second too.
  await ask(first.path, { method: 'DELETE' })
  expect(await tree(first)).toMatchObject({ code: 401 })

  const second = await signIn('standard')
  const change = { userId: 'user-standard', oldPassword: password, password: 'f'.repeat(32) }
  expect(await ask('/gw/upc/modifyUserPwd', { json: change, headers: second.headers })).toMatchObject({ code: 200 })
  expect(await tree(second)).toMatchObject({ code: 401 })
  // The old password must also fail at the other sign-in address, so both have to check the
  // changed one.
  expect(await ask('/api/api/oauth/Login', { form: { account: 'standard', password } })).toMatchObject({ code: 400 })
})

test('the longest matching path ending answers a call, and only whole segments match', async () => {
  backend.reply('stock/list', 'any stock')
  backend.reply('kzrim/stock/list', 'classic')
  // This ending matches "/api/v1/stock/list" too, with "list" as the id, but weighs 2001 against
  // 2002 for "stock/list". The result of `later` is itself a function, which `settle` calls in
  // turn.
  backend.reply('stock/{id}', ({ path }: { path: string }) => later(1, path))
  const answers = await Promise.all(
    ['/api/v1/stock/list', '/api/kzrim/stock/list', '/api/stock/7'].map(path => ask(`/gw${path}`)),
  )
  expect(answers.map(({ data }) => data)).toEqual(['any stock', 'classic', '/api/stock/7'])
  backend.reply('move/save', refuse(700, '确认？', { extra: 1 }))
  // `toEqual` compares the whole envelope, so the extra field must stand beside `code` and not
  // inside `data`.
  expect(await ask('/gw/stock/move/save', { json: { no: 1 } })).toEqual({ code: 700, msg: '确认？', data: null, extra: 1 })
  expect(backend.sent('move/save')).toEqual([{ no: 1 }])

  // Keeps the log quiet and records it. It is set before the sign-in, so the single line expected
  // below also proves that signing in logs nothing.
  const log = vi.spyOn(console, 'info').mockReturnValue()
  const { headers } = await signIn('standard')
  // "re-move" is one segment, so an ending "move" must not match it. A call without a handler
  // still succeeds with null, and the log names its path without service segment and query.
  expect(await ask('/gw/re-move?ticket=', { method: 'GET', headers })).toMatchObject({ code: 200, data: null })
  expect(log.mock.calls).toEqual([['No reply for GET /re-move']])
})

test('an application that was decided leaves the pending list', async () => {
  const { headers } = await signIn('quondel')
  interface Row {
    id: string
    taskId: string
    flowState: number
  }
  // Type "0" lists pending applications and "1" those already handled.
  const list = async (type: string) =>
    (
      await ask<{ list: Row[]; total: number }>('/gw/portal/workflow/queryTaskList', {
        json: { type, pageNo: 1, pageSize: 20 },
        headers,
      })
    ).data
  const [pending, handled] = [await list('0'), await list('1')]
  const [{ id, taskId }] = pending.list
  // A function, because the same task is decided twice: the second attempt must be refused.
  const pass = () => ask('/gw/portal/workflow/doTask', { json: { taskIdList: [taskId], approve: 1 }, headers })
  expect(await pass()).toMatchObject({ code: 200 })
  expect((await list('0')).list.map(row => row.id)).toEqual(pending.list.slice(1).map(row => row.id))
  // Compares totals, since the list itself holds at most 20 rows.
  expect((await list('1')).total).toBe(handled.total + 1)
  const detail = await ask('/gw/portal/workflow/queryApplyDetail', { form: { id }, headers })
  expect(detail.data).toMatchObject({ isEnded: true, nodes: [{ status: 1 }] })
  expect(await pass()).toMatchObject({ code: 400 })
})

test('the id of another kind of record is refused, and ids stay the same between calls', async () => {
  const { headers } = await signIn('standard')
  const post = (path: string, json: object) => ask<{ list: { id: string; orgcode: string }[] }>(`/gw/${path}`, { json, headers })
  const page = { pageNo: 1, pageSize: 5 }
  const rows = async () => (await post('shelf-stock/list-shelf-stock-page', { ...page, queryModel: 1 })).data.list
  const batches = await post('shelf-model/list-shelf-model-page', page)
  // Expects the id of a batch. The call with a proper id comes first, so that the later refusal
  // can only be due to the kind of id.
  const serialsOf = ({ id }: { id: string }) =>
    post('shelf-stock/list-serial-no-stock-page', { ...page, shelfModelId: id, type: 'in' })
  expect(await serialsOf(batches.data.list[0])).toMatchObject({ code: 200 })
  expect(await serialsOf({ id: (await rows())[0].orgcode })).toMatchObject({ code: 400, msg: 'shelfModelId有误' })
  // Two separate calls must give equal rows, which fails if ids are created anew for each reply.
  expect(await rows()).toEqual(await rows())
})

test('an uploaded file can be downloaded, but is never served as HTML', async () => {
  const upload = async (type: string) => {
    const body = new FormData()
    body.append('file', new File(['content'], '照片.jpg', { type }))
    // `Request` derives the multipart content type with its boundary from the `FormData`; setting
    // that header by hand would lose the boundary.
    const request = new Request('http://factory/backend/files/portal/web/uploadFile', { method: 'POST', body })
    const { data } = await (await answerRequest(backend, request, '/backend/')).json()
    // Uses the file name from the reply, encoded because it may contain characters outside ASCII.
    const path = `http://factory/backend/files/portal/web/downloadFile?fileName=${encodeURIComponent(data.fileName)}`
    return answerRequest(backend, new Request(path), '/backend/')
  }
  const picture = await upload('image/jpeg')
  expect([picture.headers.get('content-type'), await picture.text()]).toEqual(['image/jpeg', 'content'])
  // A browser would run scripts in a page served as HTML with the rights of the app's own origin,
  // so the type given at the upload must not come back.
  expect((await upload('text/html')).headers.get('content-type')).toBe('application/octet-stream')
})
