// Lets the app start without a network: this runs beside the pages and answers for the app's own files. It never keeps
// what the backend says.

/** Filled in by the build: every file of the app, and those that the first screen needs. */
const { all, first } = __APP_FILES__
const store = 'app'

self.addEventListener('install', event => event.waitUntil(caches.open(store).then(cache => cache.addAll(['/', ...first]))))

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

async function fromNetwork(request, key) {
  const answer = await fetch(request)
  if (answer.ok) await (await caches.open(store)).put(key, answer.clone())
  return answer
}

/** A page takes what the network has, unless that takes too long. */
async function page(request) {
  const kept = await caches.match('/')
  const fresh = fromNetwork(request, '/')
  if (!kept) return fresh
  const patience = new Promise(resolve => setTimeout(() => resolve(kept), 3000))
  const usable = fresh.then(
    answer => (answer.status >= 500 ? kept : answer),
    () => kept,
  )
  return Promise.race([usable, patience])
}

/** The names of built files change with their content, so a kept one is always right. */
const file = async request => (await caches.match(request)) ?? fromNetwork(request, request)

/** A picture keeps its name when it is drawn anew: the kept one is shown at once, and the next time the new one. */
async function picture(event) {
  const { request } = event
  const kept = await caches.match(request)
  const fresh = fromNetwork(request, request)
  if (!kept) return fresh
  event.waitUntil(fresh.catch(() => {}))
  return kept
}

self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  if (request.method !== 'GET' || origin !== self.location.origin) return
  if (request.mode === 'navigate') event.respondWith(page(request))
  else if (pathname.startsWith('/assets/')) event.respondWith(file(request))
  else if (pathname.startsWith('/static/') || pathname === '/manifest.webmanifest') event.respondWith(picture(event))
})
