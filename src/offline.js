// Lets the app start without a network: this runs beside the pages and answers for the app's own files. It never keeps
// what the backend says.

/**
 * Filled in by the build: every file of the app with its size, and those without which it cannot start, first the one that starts it.
 */
const { sizes, first } = __APP_FILES__
const store = 'app'

const isOfAnotherBuild = path => path.startsWith('/assets/') && !(path in sizes)

/** While a file is being uploaded, a host may send only its beginning, or the start page in its place. */
async function isWhole(path, answer) {
  if (!answer.ok || String(answer.headers.get('content-type')).startsWith('text/html')) return false
  return !(path in sizes) || (await answer.clone().blob()).size >= sizes[path]
}

/** The browser may have kept what came during an upload. */
async function fetchFile(path, request = path) {
  const answer = await fetch(request)
  return !answer.ok || (await isWhole(path, answer)) ? answer : fetch(request, { cache: 'reload' })
}

async function fetchFirst(path) {
  const answer = await fetchFile(path)
  if (!(await isWhole(path, answer))) throw new Error(`${path} has not been uploaded yet`)
  return answer
}

/**
 * The start page is kept last, when all its files are: without them it would start nothing. What fails here the next start of the
 * app tries again.
 */
async function install() {
  const cache = await caches.open(store)
  const [page, ...files] = await Promise.all([fetch('/', { cache: 'reload' }), ...first.map(fetchFirst)])
  if (!page.ok || !(await page.clone().text()).includes(first[0])) throw new Error('The start page is that of another build')
  await Promise.all(files.map((answer, at) => cache.put(first[at], answer)))
  await cache.put('/', page)
}
self.addEventListener('install', event => event.waitUntil(install()))

/** Files of older builds go once no page uses them any more. */
async function tidy() {
  const cache = await caches.open(store)
  const old = (await cache.keys()).filter(({ url }) => isOfAnotherBuild(new URL(url).pathname))
  await Promise.all(old.map(request => cache.delete(request)))
  await self.clients.claim()
}
self.addEventListener('activate', event => event.waitUntil(tidy()))

/** What the browser cannot read is not there. */
const keptFor = request => caches.match(request).catch(() => undefined)

async function keep(request, answer) {
  const cache = await caches.open(store)
  await cache.put(request, answer)
}

/** What cannot be kept, such as on a full phone, is still shown. Whether a file of another build is whole, only that one knows. */
async function fromNetwork(request) {
  const { pathname } = new URL(request.url)
  const answer = await fetchFile(pathname, request)
  if (!isOfAnotherBuild(pathname) && (await isWhole(pathname, answer))) await keep(request, answer.clone()).catch(() => {})
  return answer
}

/** The app starts with what the network has, unless that takes too long. After an update the user loads it anew, and waits. */
async function start(request) {
  const kept = await keptFor('/')
  const fresh = fetch(request)
  if (!kept) return fresh
  const limit = request.cache === 'no-cache' ? 20_000 : 3000
  const patience = new Promise(resolve => setTimeout(() => resolve(kept), limit))
  const usable = fresh.then(
    answer => (answer.status >= 500 ? kept : answer),
    () => kept,
  )
  return Promise.race([usable, patience])
}

/** The names of built files change with their content, so a kept one is always right. */
const file = async request => (await keptFor(request)) ?? fromNetwork(request)

/** A picture keeps its name when it is drawn anew: the kept one is shown at once, and the next time the new one. */
async function picture(event) {
  const { request } = event
  const kept = await keptFor(request)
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
