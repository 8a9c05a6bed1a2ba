import { answerRequest } from './exchange'
import type { Backend } from './index'
import type { NoticeBroker, NoticeConnection } from './notices'

/** A WebSocket whose other end stands in the same page. */
class PageSocket extends EventTarget {
  readyState: number = WebSocket.CONNECTING
  binaryType = 'blob'
  onopen?: (event: Event) => void
  onmessage?: (event: Event) => void
  onclose?: (event: Event) => void
  onerror?: (event: Event) => void
  private connection: NoticeConnection

  constructor(
    broker: NoticeBroker,
    readonly url: string,
  ) {
    super()
    this.connection = broker.accept({
      send: text => this.soon(() => this.tell(new MessageEvent('message', { data: text }))),
      close: () => this.close(),
    })
    this.soon(() => {
      this.readyState = WebSocket.OPEN
      this.tell(new Event('open'))
    })
  }

  send(text: string) {
    if (this.readyState === WebSocket.CONNECTING) throw new DOMException('Still in CONNECTING state', 'InvalidStateError')
    if (this.readyState === WebSocket.OPEN) this.soon(() => this.connection.receive(text))
  }

  close() {
    if (this.readyState >= WebSocket.CLOSING) return
    this.soon(() => {
      this.readyState = WebSocket.CLOSED
      this.connection.closed()
      this.tell(new CloseEvent('close', { code: 1000, wasClean: true }))
    })
    this.readyState = WebSocket.CLOSING
  }

  /** Like a network: later, in order, and not after the end. */
  private soon(act: () => void) {
    setTimeout(() => this.readyState !== WebSocket.CLOSED && act())
  }

  private tell(event: Event) {
    this.dispatchEvent(event)
    this[`on${event.type}` as 'onopen']?.(event)
  }
}

/** Lets calls below the prefix reach the backend without any server. Gives a function that puts things back. */
export function answerInPage(backend: Backend, prefix = '/backend/') {
  const { fetch, WebSocket } = window
  const isOurs = (address: string) => new URL(address, location.href).pathname.startsWith(prefix)

  window.fetch = async (input, init) => {
    if (!isOurs(input instanceof Request ? input.url : String(input))) return fetch(input, init)
    const request = new Request(input, init)
    const { signal } = request
    signal.throwIfAborted()
    const aborted = new Promise<never>((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
    const response = await Promise.race([answerRequest(backend, request, prefix), aborted])
    if (response.type === 'error') throw new TypeError('Failed to fetch')
    return response
  }
  window.WebSocket = new Proxy(WebSocket, {
    construct: (Original, [address, protocols]) =>
      isOurs(String(address)) ? new PageSocket(backend.notices, String(address)) : new Original(address, protocols),
  })
  return () => Object.assign(window, { fetch, WebSocket })
}
