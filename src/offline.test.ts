/*
 * Runs the source of the service worker outside a browser and checks what it answers and caches
 * while builds change, uploads break off, storage fails or the network is slow. Each call of
 * worker evaluates that source anew with a fake self, cache and fetch. A test steers it through
 * the returned network and storage objects, sends install and fetch events to the captured
 * listeners, and compares the answers as text. The cached files last as long as that worker, so
 * what a step finds depends on the steps before it.
 */
import { readFileSync } from 'node:fs'
import { expect, onTestFinished, test, vi } from 'vitest'

type Listener = (event: object) => void
type FetchTarget = string | { url: string }

const urlOf = (request: FetchTarget) => new URL(typeof request === 'string' ? request : request.url, 'http://app/')
const html = (text: string, status = 200) =>
  new Response(text, { status, headers: { 'content-type': 'text/html; charset=utf-8' } })
/**
 * Names the main script because install rejects a start page that does not contain the first file
 * of its own build.
 */
const startPage = (build: string) => html(`<script src="/assets/main.js"></script> ${build}`)
type Network = (path: string, cache?: string) => Response

/** The service worker with its own cache and network. The first file of its build is `/assets/main.js`. */
function worker(build: Network) {
  // Tests replace these values between steps. The fake fetch reads them at each request, so a
  // change also reaches a worker that is already running.
  const network = { answer: build, delay: 0 }
  const cachedFiles = new Map<string, Response>()
  const storage = { isFull: false, isUnreadable: false }
  const openCache = {
    put: async (key: FetchTarget, answer: Response) => {
      if (storage.isFull) throw new DOMException('Quota exceeded', 'QuotaExceededError')
      cachedFiles.set(urlOf(key).pathname, answer)
    },
  }
  const readStorage = <Value>(value: Value) =>
    storage.isUnreadable ? Promise.reject(new Error('Unreadable')) : Promise.resolve(value)
  const caches = {
    open: () => readStorage(openCache),
    // Hands out a clone, since the body of a response can be read only once and the stored one
    // must serve later requests too.
    match: (key: FetchTarget) => readStorage(cachedFiles.get(urlOf(key).pathname)?.clone()),
  }
  const listeners: Record<string, Listener> = {}
  const self = {
    addEventListener: (name: string, listener: Listener) => (listeners[name] = listener),
    location: { origin: 'http://app' },
  }
  const startFiles = ['/assets/main.js', '/assets/login.js']
  // The sizes are those of the answers from build('old'): '/assets/a-1.js old' has 18 characters.
  // An answer of 'new' is just as long and counts as whole, while the bare '/assets/' has 8 and
  // counts as incomplete.
  const sizes = Object.fromEntries([...startFiles, '/assets/a-1.js', '/assets/gone.js'].map(path => [path, `${path} old`.length]))
  const files = JSON.stringify({ sizes, first: startFiles })
  const code = readFileSync(`${import.meta.dirname}/offline.js`, 'utf8').replace('__APP_FILES__', files)
  const fetch = async (request: FetchTarget, init?: RequestInit) => {
    if (network.delay) await new Promise(resolve => setTimeout(resolve, network.delay))
    return network.answer(urlOf(request).pathname, init?.cache)
  }
  // The parameters hide the globals of the same names, so the worker registers its listeners on
  // the fake self during this call.
  new Function('self', 'caches', 'fetch', code)(self, caches, fetch)

  /** Returns whether the installation has succeeded. */
  async function install() {
    let work: Promise<unknown> | undefined
    // The listener calls waitUntil before it returns, so work is set by the time it is used below.
    listeners.install({ waitUntil: (done: Promise<unknown>) => (work = done) })
    return work!.then(
      () => true,
      () => false,
    )
  }
  async function ask(path: string, mode = 'no-cors', cache = 'default') {
    let answer: Promise<Response> | undefined
    const backgroundWork: Promise<unknown>[] = []
    listeners.fetch({
      request: { url: `http://app${path}`, method: 'GET', mode, cache },
      respondWith: (response: Promise<Response>) => (answer = response),
      waitUntil: (work: Promise<unknown>) => backgroundWork.push(work),
    })
    // Undefined if the worker leaves the request to the browser.
    const text = answer && (await (await answer).text())
    // A picture is renewed in the background after the cached one was returned. Without this wait
    // the next request could still find the old one.
    await Promise.all(backgroundWork)
    return text
  }
  return { install, ask, network, storage }
}

const failNetwork = () => {
  throw new TypeError('Failed to fetch')
}
const build = (word: string) => (path: string) => (path === '/' ? startPage(word) : new Response(`${path} ${word}`))

test('a changed picture is shown on the next visit, while a built file never changes', async () => {
  const { ask, network } = worker(build('old'))
  await Promise.all([ask('/static/a.png'), ask('/assets/a-1.js')])
  network.answer = build('new')
  // The elements are evaluated in order: the first request returns the cached picture and stores
  // the new one, which the second then finds.
  expect([await ask('/static/a.png'), await ask('/static/a.png')]).toEqual(['/static/a.png old', '/static/a.png new'])
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
})

test('only the real start page is cached, and never in place of another file', async () => {
  const { ask, install, network } = worker(() => startPage('old'))
  expect(await ask('/manifest.webmanifest', 'navigate')).toBeUndefined()
  // The start page comes as HTML instead of the script, even on the second try, so it is passed on
  // but not stored. Otherwise the next request would get it from the cache.
  await ask('/assets/gone.js')
  network.answer = build('old')
  expect(await ask('/assets/gone.js')).toBe('/assets/gone.js old')
  await install()
  // This answer has status 200 and reaches the page, but navigation never writes to the cache. The
  // page from the installation is therefore still there when the network fails.
  network.answer = () => new Response('{"code":500}')
  await ask('/', 'navigate')
  network.answer = failNetwork
  expect(await ask('/', 'navigate')).toContain('old')
})

test('an update does not replace the cached build while only its start page has been loaded', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  network.answer = build('new')
  expect(await ask('/', 'navigate')).toContain('new')
  network.answer = failNetwork
  expect(await ask('/', 'navigate')).toContain('old')
})

test('the app starts from the cache if the server answers with an error', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  network.answer = () => html('trouble', 503)
  expect(await ask('/', 'navigate')).toContain('old')
  // Only a status from 500 on is replaced by the cached page; a 404 goes through as it is.
  network.answer = () => html('gone', 404)
  expect(await ask('/', 'navigate')).toBe('gone')
})

test('a build is cached only once it is uploaded completely', async () => {
  const { ask, install, network } = worker(build('old'))
  await install()
  // The first three make fetchFirst throw, by status, by size (8 characters instead of 20) and by
  // content type. The last fails because the page does not name '/assets/main.js'.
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
  network.answer = failNetwork
  expect(await ask('/', 'navigate')).toContain('old')
  expect(await ask('/assets/login.js')).toBe('/assets/login.js old')

  // The browser has cached the page that came instead of the file.
  network.answer = (path, cache) => (path === '/assets/login.js' && cache !== 'reload' ? startPage('new') : build('new')(path))
  // The first try gets HTML, so fetchFile asks again with the cache mode 'reload' and receives the
  // real file.
  expect(await install()).toBe(true)
  network.answer = failNetwork
  expect(await ask('/', 'navigate')).toContain('new')
  expect(await ask('/assets/login.js')).toBe('/assets/login.js new')
})

test('neither incomplete files are cached nor files of another build', async () => {
  const { ask, network } = worker(() => new Response('/assets/'))
  // The first file is too short for its known size. The second has no known size and would pass as
  // whole, but is left out because it belongs to another build.
  const files = ['/assets/a-1.js', '/assets/of-another-build.js']
  for (const file of files) expect(await ask(file)).toBe('/assets/')
  network.answer = build('old')
  for (const file of files) expect(await ask(file)).toBe(`${file} old`)
})

test('with a full or unreadable storage the app still works over the network', async () => {
  const { ask, install, storage } = worker(build('old'))
  storage.isFull = true
  expect(await install()).toBe(false)
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
  storage.isUnreadable = true
  expect(await ask('/', 'navigate')).toContain('old')
  expect(await ask('/assets/a-1.js')).toBe('/assets/a-1.js old')
  expect(await ask('/static/a.png')).toBe('/static/a.png old')
})

test('on a slow network the cached page starts soon, while a reload for an update waits for the network', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { ask, install, network } = worker(build('old'))
  // Installs before the delay is set: with fake timers its requests would otherwise wait for time
  // that nobody advances.
  await install()
  // Ten seconds lie between the two limits, 3 seconds for a normal start and 20 for a reload. Both
  // requests begin at time zero, so the first ends with the cached page and the second with the
  // network's.
  network.delay = 10_000
  network.answer = build('new')
  const started = ask('/', 'navigate')
  const reloaded = ask('/', 'navigate', 'no-cache')
  await vi.advanceTimersByTimeAsync(3000)
  expect(await started).toContain('old')
  await vi.advanceTimersByTimeAsync(7000)
  expect(await reloaded).toContain('new')
})
