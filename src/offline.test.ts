import { readFileSync } from 'node:fs'
import { expect, onTestFinished, test, vi } from 'vitest'

type Listener = (event: object) => void
type Asked = string | { url: string }

const urlOf = (request: Asked) => new URL(typeof request === 'string' ? request : request.url, 'http://app/')
const html = (text: string, status = 200) =>
  new Response(text, { status, headers: { 'content-type': 'text/html; charset=utf-8' } })
const startPage = (build: string) => html(`<script src="/assets/main.js"></script> ${build}`)
type Network = (path: string, cache?: string) => Response

/** The worker with a cache and a network of its own. The first file of its build is `/assets/main.js`. */
function worker(build: Network) {
  const network = { answer: build, delay: 0 }
  const kept = new Map<string, Response>()
  const storage = { isFull: false, isUnreadable: false }
  const opened = {
    put: async (key: Asked, answer: Response) => {
      if (storage.isFull) throw new DOMException('Quota exceeded', 'QuotaExceededError')
      kept.set(urlOf(key).pathname, answer)
    },
  }
  const read = <Value>(value: Value) => (storage.isUnreadable ? Promise.reject(new Error('Unreadable')) : Promise.resolve(value))
  const caches = { open: () => read(opened), match: (key: Asked) => read(kept.get(urlOf(key).pathname)?.clone()) }
  const listeners: Record<string, Listener> = {}
  const self = {
    addEventListener: (name: string, listener: Listener) => (listeners[name] = listener),
    location: { origin: 'http://app' },
  }
  const first = ['/assets/main.js', '/assets/login.js']
  const sizes = Object.fromEntries([...first, '/assets/a-1.js', '/assets/gone.js'].map(path => [path, `${path} old`.length]))
  const files = JSON.stringify({ sizes, first })
  const code = readFileSync(`${import.meta.dirname}/offline.js`, 'utf8').replace('__APP_FILES__', files)
  const fetch = async (request: Asked, init?: RequestInit) => {
    if (network.delay) await new Promise(resolve => setTimeout(resolve, network.delay))
    return network.answer(urlOf(request).pathname, init?.cache)
  }
  new Function('self', 'caches', 'fetch', code)(self, caches, fetch)

  /** Answers whether it went well. */
  async function install() {
    let work: Promise<unknown> | undefined
    listeners.install({ waitUntil: (done: Promise<unknown>) => (work = done) })
    return work!.then(
      () => true,
      () => false,
    )
  }
  async function ask(path: string, mode = 'no-cors', cache = 'default') {
    let answer: Promise<Response> | undefined
    const later: Promise<unknown>[] = []
    listeners.fetch({
      request: { url: `http://app${path}`, method: 'GET', mode, cache },
      respondWith: (response: Promise<Response>) => (answer = response),
      waitUntil: (work: Promise<unknown>) => later.push(work),
    })
    // What the worker does not answer goes to the network as if there were none.
    const text = answer && (await (await answer).text())
    await Promise.all(later)
    return text
  }
  return { install, ask, network, storage }
}

const lost = () => {
  throw new TypeError('Failed to fetch')
}
const build = (word: string) => (path: string) => (path === '/' ? startPage(word) : new Response(`${path} ${word}`))

test('a picture that was drawn anew comes with the next visit, a built file never changes', async () => {
  const { ask, network } = worker(build('old'))
  await Promise.all([ask('/static/a.png'), ask('/assets/a-1.js')])
  network.answer = build('new')
  expect([await ask('/static/a.png'), await ask('/static/a.png')]).toEqual(['/static/a.png old', '/static/a.png new'])
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
})

test('only the start page is kept as such, and never in the place of a file', async () => {
  const { ask, install, network } = worker(() => startPage('old'))
  expect(await ask('/manifest.webmanifest', 'navigate')).toBeUndefined()
  await ask('/assets/gone.js')
  network.answer = build('old')
  expect(await ask('/assets/gone.js')).toBe('/assets/gone.js old')
  await install()
  network.answer = () => new Response('{"code":500}')
  await ask('/', 'navigate')
  network.answer = lost
  expect(await ask('/', 'navigate')).toContain('old')
})

test('an update of which only the start page has come does not take the place of what starts', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  network.answer = build('new')
  expect(await ask('/', 'navigate')).toContain('new')
  network.answer = lost
  expect(await ask('/', 'navigate')).toContain('old')
})

test('a server in trouble does not keep the app from starting', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  network.answer = () => html('trouble', 503)
  expect(await ask('/', 'navigate')).toContain('old')
  network.answer = () => html('gone', 404)
  expect(await ask('/', 'navigate')).toBe('gone')
})

test('while a build is being uploaded nothing of it is kept, and afterwards all', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  const uploads: Record<string, Network> = {
    'a file is missing': path => (path === '/assets/login.js' ? new Response('', { status: 404 }) : build('new')(path)),
    'a file has come in part': path => (path === '/assets/login.js' ? new Response('/assets/') : build('new')(path)),
    'the host sends a page in its place': path => (path === '/assets/login.js' ? startPage('new') : build('new')(path)),
    'the start page is still the old one': path => (path === '/' ? html('<script src="/assets/old.js">') : build('new')(path)),
  }
  for (const [name, upload] of Object.entries(uploads)) {
    network.answer = upload
    expect(await install(), name).toBe(false)
  }
  network.answer = lost
  expect(await ask('/', 'navigate')).toContain('old')
  expect(await ask('/assets/login.js')).toBe('/assets/login.js old')

  // The browser has kept the page that came then.
  network.answer = (path, cache) => (path === '/assets/login.js' && cache !== 'reload' ? startPage('new') : build('new')(path))
  expect(await install()).toBe(true)
  network.answer = lost
  expect(await ask('/', 'navigate')).toContain('new')
  expect(await ask('/assets/login.js')).toBe('/assets/login.js new')
})

test('neither the beginning of a file is kept nor what only another build can judge', async () => {
  const { ask, network } = worker(() => new Response('/assets/'))
  const files = ['/assets/a-1.js', '/assets/of-another-build.js']
  for (const file of files) expect(await ask(file)).toBe('/assets/')
  network.answer = build('old')
  for (const file of files) expect(await ask(file)).toBe(`${file} old`)
})

test('a full or unreadable storage costs only what needs no network', async () => {
  const { ask, install, storage } = worker(build('old'))
  storage.isFull = true
  expect(await install()).toBe(false)
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
  storage.isUnreadable = true
  expect(await ask('/', 'navigate')).toContain('old')
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
  expect(await ask('/static/a.png')).toBe('/static/a.png old')
})

test('on a slow network the kept page starts soon, but whoever loads an update waits for it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { ask, install, network } = worker(build('old'))
  await install()
  network.delay = 10_000
  network.answer = build('new')
  const started = ask('/', 'navigate')
  const reloaded = ask('/', 'navigate', 'no-cache')
  await vi.advanceTimersByTimeAsync(3000)
  expect(await started).toContain('old')
  await vi.advanceTimersByTimeAsync(7000)
  expect(await reloaded).toContain('new')
})
