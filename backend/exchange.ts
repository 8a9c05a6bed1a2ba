import type { Backend, BackendAnswer } from './index'

/** Parsed request body. A form becomes a record of its fields. */
async function bodyOf(request: Request): Promise<unknown> {
  if (/form/.test(request.headers.get('content-type') ?? '')) return Object.fromEntries(await request.formData())
  const text = await request.text()
  return text ? JSON.parse(text) : undefined
}

/** Answers a range request, which video players need to seek, and some even to start. Undefined without a valid range. */
function partOf({ status, type, body }: BackendAnswer, range: string | null) {
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? []
  if (!first || status !== 200 || typeof body === 'string' || Number(first) >= body.length) return undefined
  const end = last ? Math.min(Number(last) + 1, body.length) : body.length
  const part = body.slice(Number(first), end)
  const contentRange = `bytes ${first}-${end - 1}/${body.length}`
  const headers = { 'content-type': type, 'content-range': contentRange, 'content-length': String(part.length) }
  return new Response(part as BodyInit, { status: 206, headers })
}

/** Answers a request whose path begins with the prefix, whether it reached a server or was intercepted in the page. */
export async function answerRequest(backend: Backend, request: Request, prefix: string): Promise<Response> {
  const { pathname, searchParams } = new URL(request.url)
  let body: unknown
  try {
    body = await bodyOf(request)
  } catch {
    return new Response('{"code":400,"msg":"请求格式错误"}', { status: 400, headers: { 'content-type': 'application/json' } })
  }
  const answer = await backend.handle({
    method: request.method.toUpperCase(),
    // The first segment after the prefix stands for the base address of a service. Paths are unique without it.
    path: pathname.slice(prefix.length).replace(/^[^/]*/, ''),
    query: Object.fromEntries(searchParams),
    headers: Object.fromEntries(request.headers),
    body,
  })
  if (!answer.status) return Response.error()
  const part = partOf(answer, request.headers.get('range'))
  if (part) return part
  return new Response(answer.body as BodyInit, { status: answer.status, headers: { 'content-type': answer.type } })
}
