// Lets the app start without a network: this runs beside the pages and answers for the app's own files. It never keeps
// what the backend says.

/** Filled in by the build: every file of the app, and those without which it cannot start. */
const { all, first } = __APP_FILES__
const store = 'app'

/** The start page is kept together with its files, and only here: one whose files are missing would start nothing. */
async function install() {
  const cache = await caches.open(store)
  await cache.addAll([new Request('/', { cache: 'reload' }), ...first])
}
self.addEventListener('install', event => event.waitUntil(install()))

/** Files of older builds go once no page uses them any more. */
async function tidy() {
  const cache = await caches.open(store)
  const old = (await cache.keys()).filter(({ url }) => {
    const { pathname } = new URL(url)
    return pathname.startsWith('/assets/') && !all.includes(pathname)
  })
  await Promise.all(old.map(request => cache.delete(request)))
  await self.clients.claim()
}
self.addEventListener('activate', event => event.waitUntil(tidy()))

/** Some hosts send a page where a file is missing: it may not be kept. */
async function fromNetwork(request) {
  const answer = await fetch(request)
  const isPage = String(answer.headers.get('content-type')).startsWith('text/html')
  if (answer.ok && !isPage) await (await caches.open(store)).put(request, answer.clone())
  return answer
}

/** The app starts with what the network has, unless that takes too long. */
async function start(request) {
  const kept = await caches.match('/')
  const fresh = fetch(request)
  if (!kept) return fresh
  const patience = new Promise(resolve => setTimeout(() => resolve(kept), 3000))
  const usable = fresh.then(
    answer => (answer.status >= 500 ? kept : answer),
    () => kept,
  )
  return Promise.race([usable, patience])
}

/** The names of built files change with their content, so a kept one is always right. */
const file = async request => (await caches.match(request)) ?? fromNetwork(request)

/** A picture keeps its name when it is drawn anew: the kept one is shown at once, and the next time the new one. */
async function picture(event) {
  const { request } = event
  const kept = await caches.match(request)
  const fresh = fromNetwork(request)
  if (!kept) return fresh
  event.waitUntil(fresh.catch(() => {}))
  return kept
}

self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  if (request.method !== 'GET' || origin !== self.location.origin) return
  if (request.mode === 'navigate') {
    // Whatever else of this host is opened as a page is none of the app.
    if (pathname === '/') event.respondWith(start(request))
  } else if (pathname.startsWith('/assets/')) event.respondWith(file(request))
  else if (pathname.startsWith('/static/') || pathname === '/manifest.webmanifest') event.respondWith(picture(event))
})
