import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import { WebSocketServer, type WebSocket } from 'ws'
import { answerRequest } from '../../backend/exchange'
import { accounts, createBackend, type Backend } from '../../backend/index'
import { compress } from './compress'

const prefix = '/backend/'

async function answer(backend: Backend, incoming: IncomingMessage, outgoing: ServerResponse) {
  const { method = 'GET', headers, url = '' } = incoming
  const body = method === 'GET' || method === 'HEAD' ? undefined : (Readable.toWeb(incoming) as ReadableStream)
  const init = { method, headers: headers as Record<string, string>, body, duplex: 'half' }
  const response = await answerRequest(backend, new Request(new URL(url, 'http://backend'), init), prefix)
  // Nobody reads them here, and a long-running server would fill its memory.
  backend.calls.splice(0)
  outgoing.writeHead(response.status, { ...Object.fromEntries(response.headers), 'x-content-type-options': 'nosniff' })
  outgoing.end(new Uint8Array(await response.arrayBuffer()))
}

/** Whoever listens for notices gets one after a while, to see what that looks like. */
function join(backend: Backend, socket: WebSocket) {
  const connection = backend.notices.accept(socket)
  let demonstration: NodeJS.Timeout | undefined
  socket.on('message', data => {
    const text = String(data)
    connection.receive(text)
    if (text.startsWith('SUBSCRIBE'))
      demonstration = setTimeout(() => backend.announce('到货通知', '供应商送货已到一号门，请安排收货。'), 20_000)
  })
  socket.on('error', error => console.error('Notice channel:', error.message))
  socket.on('close', () => {
    clearTimeout(demonstration)
    connection.closed()
  })
}

function mount(server: ViteDevServer | PreviewServer) {
  const backend = createBackend(server.config.env.VITE_NOTICE_PASS_CODE)
  server.middlewares.use((incoming, outgoing, next) => {
    if (incoming.url?.startsWith(prefix)) answer(backend, incoming, outgoing).catch(next)
    else next()
  })
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 65_536 })
  server.httpServer?.on('upgrade', (incoming: IncomingMessage, socket, head) => {
    if (incoming.url?.startsWith(`${prefix}ws`)) sockets.handleUpgrade(incoming, socket, head, opened => join(backend, opened))
  })
  const { printUrls } = server
  server.printUrls = () => {
    printUrls()
    console.log(`  Accounts: ${accounts.map(({ account }) => account).join(', ')}; password: ${accounts[0].password}`)
  }
}

/** Serves the backend in memory beside the app. */
export function embeddedBackend(): Plugin {
  return {
    name: 'embedded-backend',
    configureServer: mount,
    configurePreviewServer(server) {
      mount(server)
      server.middlewares.use(compress(server.config))
    },
  }
}
