import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

type Listener = (event: object) => void

/** The installed worker with a cache and a network of its own. */
async function worker(network: (url: string) => Response) {
  const kept = new Map<string, Response>()
  const keyOf = (request: string | { url: string }) =>
    new URL(typeof request === 'string' ? request : request.url, 'http://app/').pathname
  const fetch = async (request: { url: string }) => network(request.url)
  const cache = {
    put: async (key: string | { url: string }, answer: Response) => void kept.set(keyOf(key), answer),
    addAll: async (requests: { url: string }[]) => {
      for (const request of requests) await cache.put(request, await fetch(request))
    },
  }
  const caches = { open: async () => cache, match: async (key: string | { url: string }) => kept.get(keyOf(key))?.clone() }
  const listeners: Record<string, Listener> = {}
  const self = {
    addEventListener: (name: string, listener: Listener) => (listeners[name] = listener),
    location: { origin: 'http://app' },
  }
  const code = readFileSync(`${import.meta.dirname}/offline.js`, 'utf8').replace('__APP_FILES__', '{ all: [], first: [] }')
  const Request = function request(this: { url: string }, path: string) {
    this.url = `http://app${path}`
  }
  new Function('self', 'caches', 'fetch', 'Request', code)(self, caches, fetch, Request)
  await new Promise(resolve => listeners.install({ waitUntil: resolve }))

  return async (path: string, mode = 'no-cors') => {
    let answer: Promise<Response> | undefined
    const later: Promise<unknown>[] = []
    listeners.fetch({
      request: { url: `http://app${path}`, method: 'GET', mode },
      respondWith: (response: Promise<Response>) => (answer = response),
      waitUntil: (work: Promise<unknown>) => later.push(work),
    })
    // What the worker does not answer goes to the network as if there were none.
    const text = answer && (await (await answer).text())
    await Promise.all(later)
    return text
  }
}

test('a picture that was drawn anew comes with the next visit, a built file never changes', async () => {
  let version = 1
  const ask = await worker(() => new Response(`version ${version}`))
  await Promise.all([ask('/static/image/a.png'), ask('/assets/a-1.js')])
  version = 2
  expect([await ask('/static/image/a.png'), await ask('/static/image/a.png')]).toEqual(['version 1', 'version 2'])
  expect(await ask('/assets/a-1.js')).toBe('version 1')
})

const html = (text: string, status = 200) =>
  new Response(text, { status, headers: { 'content-type': 'text/html; charset=utf-8' } })

test('only the start page is kept as such, and never in the place of a file', async () => {
  let isOnline = true
  const network = { '/': html('start page'), '/assets/gone.js': html('start page') } as Record<string, Response>
  const ask = await worker(url => {
    if (!isOnline) throw new TypeError('Failed to fetch')
    return network[new URL(url).pathname].clone()
  })
  expect(await ask('/', 'navigate')).toBe('start page')
  expect(await ask('/manifest.webmanifest', 'navigate')).toBeUndefined()
  await ask('/assets/gone.js')
  network['/assets/gone.js'] = new Response('code')
  expect(await ask('/assets/gone.js')).toBe('code')
  network['/'] = new Response('{"code":500}')
  await ask('/', 'navigate')
  isOnline = false
  expect(await ask('/', 'navigate')).toBe('start page')
})

test('an update of which only the start page has come does not take the place of what starts', async () => {
  let network = () => html('start page')
  const ask = await worker(() => network())
  network = () => html('start page of the update')
  expect(await ask('/', 'navigate')).toBe('start page of the update')
  network = () => {
    throw new TypeError('Failed to fetch')
  }
  expect(await ask('/', 'navigate')).toBe('start page')
})

test('a server in trouble does not keep the app from starting', async () => {
  let status = 200
  const ask = await worker(() => html(`start page ${status}`, status))
  expect(await ask('/', 'navigate')).toBe('start page 200')
  status = 503
  expect(await ask('/', 'navigate')).toBe('start page 200')
  status = 404
  expect(await ask('/', 'navigate')).toBe('start page 404')
})
