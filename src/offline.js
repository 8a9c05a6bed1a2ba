// Service worker that lets the app start without a network. It caches only the files of the app, never the answers of the
// backend.

/**
 * Inserted by the build: the size of each file of the app, and the files that it needs to start, beginning with the main script.
 */
const { sizes, first } = __APP_FILES__
const cacheName = 'app'

const isOfAnotherBuild = path => path.startsWith('/assets/') && !(path in sizes)

/** Whether a file is complete. During an upload a host may send only its beginning, or the start page instead. */
async function isWhole(path, answer) {
  if (!answer.ok || String(answer.headers.get('content-type')).startsWith('text/html')) return false
  return !(path in sizes) || (await answer.clone().blob()).size >= sizes[path]
}

/** Loads a file. If the browser has cached an incomplete one during an upload, it is loaded again without that cache. */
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
 * Caches the files of the start, and the start page last: without its files it could not start the app. If anything fails, the
 * next start of the app tries again.
 */
async function install() {
  const cache = await caches.open(cacheName)
  const [page, ...files] = await Promise.all([fetch('/', { cache: 'reload' }), ...first.map(fetchFirst)])
  if (!page.ok || !(await page.clone().text()).includes(first[0])) throw new Error('The start page is that of another build')
  await Promise.all(files.map((answer, at) => cache.put(first[at], answer)))
  await cache.put('/', page)
}
self.addEventListener('install', event => event.waitUntil(install()))

/** Removes the files of older builds once no page uses them. */
async function tidy() {
  const cache = await caches.open(cacheName)
  const oldRequests = (await cache.keys()).filter(({ url }) => isOfAnotherBuild(new URL(url).pathname))
  await Promise.all(oldRequests.map(request => cache.delete(request)))
  await self.clients.claim()
}
self.addEventListener('activate', event => event.waitUntil(tidy()))

/** The cached answer to a request. A cache that cannot be read counts as empty. */
const cachedAnswer = request => caches.match(request).catch(() => undefined)

async function storeAnswer(request, answer) {
  const cache = await caches.open(cacheName)
  await cache.put(request, answer)
}

/**
 * Loads a file from the network and caches it. If caching fails, as on a full phone, the file is still used. Files of another
 * build are not cached, since only that build knows their sizes.
 */
async function fromNetwork(request) {
  const { pathname } = new URL(request.url)
  const answer = await fetchFile(pathname, request)
  if (!isOfAnotherBuild(pathname) && (await isWhole(pathname, answer))) await storeAnswer(request, answer.clone()).catch(() => {})
  return answer
}

/**
 * Answers with the start page from the network, or with the cached one if that takes too long. When the user reloads the app
 * after an update, it waits longer.
 */
async function start(request) {
  const cachedPage = await cachedAnswer('/')
  const freshPage = fetch(request)
  if (!cachedPage) return freshPage
  const timeLimit = request.cache === 'no-cache' ? 20_000 : 3000
  const timeout = new Promise(resolve => setTimeout(() => resolve(cachedPage), timeLimit))
  const usablePage = freshPage.then(
    answer => (answer.status >= 500 ? cachedPage : answer),
    () => cachedPage,
  )
  return Promise.race([usablePage, timeout])
}

/** The names of built files change with their content, so a cached one is always current. */
const file = async request => (await cachedAnswer(request)) ?? fromNetwork(request)

/** A picture keeps its name when it changes: the cached one is shown at once, and the new one the next time. */
async function picture(event) {
  const { request } = event
  const cachedPicture = await cachedAnswer(request)
  const freshPicture = fromNetwork(request)
  if (!cachedPicture) return freshPicture
  event.waitUntil(freshPicture.catch(() => {}))
  return cachedPicture
}

self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  if (request.method !== 'GET' || origin !== self.location.origin) return
  if (request.mode === 'navigate') {
    // Other pages of this host do not belong to the app.
    if (pathname === '/') event.respondWith(start(request))
  } else if (pathname.startsWith('/assets/')) event.respondWith(file(request))
  else if (pathname.startsWith('/static/') || pathname === '/manifest.webmanifest') event.respondWith(picture(event))
})
