import { readFileSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { fileURLToPath } from 'node:url'
import { parseEnv } from 'node:util'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { WebSocketServer, type WebSocket } from 'ws'
import { accounts } from '../../backend/accounts.ts'
import type { Backend } from '../../backend/index.ts'
import { compress } from './compress.ts'

const folder = fileURLToPath(new URL('../../backend/', import.meta.url))
const prefix = '/backend/'
/** Paths that the backend answers. Vite serves the sources of the backend below the same prefix. */
const services = /^\/backend\/(api|gw|sso|files)\//

async function load(passCode?: string) {
  const { module } = await runnerImport<typeof import('../../backend/index.ts')>(`${folder}index.ts`)
  const backend = module.createBackend(passCode)
  return { backend, answer: (request: Request) => module.answerRequest(backend, request, prefix) }
}

async function answer(
  { backend, answer: ask }: Awaited<ReturnType<typeof load>>,
  incoming: IncomingMessage,
  outgoing: ServerResponse,
) {
  // A page that was closed has aborted its requests.
  if (incoming.destroyed) return
  const { method = 'GET', headers, url = '' } = incoming
  const body = method === 'GET' || method === 'HEAD' ? undefined : (Readable.toWeb(incoming) as ReadableStream)
  const init = { method, headers: headers as Record<string, string>, body, duplex: 'half' }
  const response = await ask(new Request(new URL(url, 'http://backend'), init))
  // The recorded calls are only needed in tests, and would fill the memory of a long-running server.
  backend.calls.splice(0)
  outgoing.writeHead(response.status, { ...Object.fromEntries(response.headers), 'x-content-type-options': 'nosniff' })
  outgoing.end(new Uint8Array(await response.arrayBuffer()))
}

/** Connects a socket to the notice channel. Each subscriber gets a sample notice after a while. */
function connectNotices(backend: Backend, socket: WebSocket) {
  const connection = backend.notices.accept(socket)
  let demonstration: NodeJS.Timeout | undefined
  const demonstrate = () => backend.announce('到货通知', '供应商送货已到一号门，请安排收货。')
  socket.on('message', data => {
    const text = String(data)
    connection.receive(text)
    if (text.startsWith('SUBSCRIBE')) demonstration = setTimeout(demonstrate, 20_000)
  })
  socket.on('error', error => console.error('Notice channel:', error.message))
  socket.on('close', () => {
    clearTimeout(demonstration)
    connection.handleClose()
  })
}

/** Adds the backend to a server. Returns a function that loads it before the first call. */
function mount(server: ViteDevServer | PreviewServer): () => Promise<unknown> {
  let loading: ReturnType<typeof load> | undefined
  const backend = () => (loading ??= load(server.config.env.VITE_NOTICE_PASS_CODE))
  if ('watcher' in server) server.watcher.on('change', file => file.startsWith(folder) && (loading = undefined))

  server.middlewares.use((incoming, outgoing, next) => {
    if (!services.test(incoming.url ?? '')) return next()
    backend()
      .then(loadedBackend => answer(loadedBackend, incoming, outgoing))
      .catch(next)
  })

  const sockets = new WebSocketServer({ noServer: true, maxPayload: 65_536 })
  server.httpServer?.on('upgrade', (incoming: IncomingMessage, socket, head) => {
    if (!incoming.url?.startsWith(`${prefix}ws`)) return
    backend()
      .then(loadedBackend =>
        sockets.handleUpgrade(incoming, socket, head, socketOfClient => connectNotices(loadedBackend.backend, socketOfClient)),
      )
      .catch(error => socket.destroy(error))
  })

  const { printUrls } = server
  server.printUrls = () => {
    printUrls()
    console.log(`  Accounts: ${accounts.map(({ account }) => account).join(', ')}; password: ${accounts[0].password}`)
  }
  return backend
}

/** Serves the backend in memory together with the app. The mode `embedded` builds the app for it, in a folder of its own. */
export function embeddedBackend(): Plugin {
  return {
    name: 'embedded-backend',
    config: ({ build }, { mode }) =>
      mode === 'embedded' ? { build: { outDir: build?.outDir ?? '.cache/embedded' } } : undefined,
    configResolved({ command, mode, env, envDir }) {
      if (command !== 'build' || mode === 'embedded') return
      const faults = Object.entries(parseEnv(readFileSync(`${envDir}/.env.embedded`, 'utf8'))).flatMap(([name, embedded]) => {
        if (!(name in env)) return name
        // A setting is an address if the embedded backend has a path for it.
        const isValid = !embedded!.startsWith('/') || /^(\/|\w+:\/\/|$)/.test(env[name])
        return isValid ? [] : `${name} (begins neither with a scheme, such as https://, nor with "/")`
      })
      if (faults.length) throw new Error(`These settings are missing or wrong, README.md says more: ${faults.join(', ')}`)
    },
    // The backend is loaded with the first call, since most development servers run for tests that never need it.
    configureServer: server => void mount(server),
    // The backend is loaded at the start, since on a slow machine that takes longer than the app waits for the sign-in.
    async configurePreviewServer(server) {
      await mount(server)()
      server.middlewares.use(compress(server.config))
    },
  }
}
