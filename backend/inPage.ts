/*
 * Lets a page reach an in-memory backend through its ordinary `fetch` and `WebSocket`. A request
 * whose path starts with the prefix goes to `answerRequest`, and such a socket becomes a
 * `PageSocket` wired to the notice broker; others go to the browser's own functions. Socket
 * traffic passes through `defer` in both directions, so callers see it asynchronously, as with a
 * real connection.
 */
import { answerRequest } from './exchange'
import type { Backend } from './index'
import type { NoticeBroker, NoticeConnection } from './notices'

/** A WebSocket to a broker in the same page. */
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
      send: text => this.defer(() => this.dispatch(new MessageEvent('message', { data: text }))),
      close: () => this.close(),
    })
    this.defer(() => {
      this.readyState = WebSocket.OPEN
      this.dispatch(new Event('open'))
    })
  }

  send(text: string) {
    if (this.readyState === WebSocket.CONNECTING) throw new DOMException('Still in CONNECTING state', 'InvalidStateError')
    if (this.readyState === WebSocket.OPEN) this.defer(() => this.connection.receive(text))
  }

  close() {
    if (this.readyState >= WebSocket.CLOSING) return
    this.defer(() => {
      this.readyState = WebSocket.CLOSED
      this.connection.handleClose()
      this.dispatch(new CloseEvent('close', { code: 1000, wasClean: true }))
    })
    // Set at once rather than in the deferred step, so that a second call in a row returns early.
    // Steps queued before still run, because `defer` only checks for CLOSED.
    this.readyState = WebSocket.CLOSING
  }

  /** Runs a step asynchronously, as a network would: in order, and not after the socket has closed. */
  private defer(act: () => void) {
    setTimeout(() => this.readyState !== WebSocket.CLOSED && act())
  }

  private dispatch(event: Event) {
    this.dispatchEvent(event)
    // An EventTarget does not call properties such as `onmessage` by itself, so the one that
    // matches the event type is called here.
    this[`on${event.type}` as 'onopen']?.(event)
  }
}

/**
 * Routes requests and sockets below the prefix to the backend, without a server. Returns a function that restores `fetch` and
 * `WebSocket`.
 */
export function answerInPage(backend: Backend, prefix = '/backend/') {
  const { fetch, WebSocket } = window
  const isForBackend = (address: string) => new URL(address, location.href).pathname.startsWith(prefix)

  window.fetch = async (input, init) => {
    if (!isForBackend(input instanceof Request ? input.url : String(input))) return fetch(input, init)
    const request = new Request(input, init)
    const { signal } = request
    signal.throwIfAborted()
    // Lets an abort reject the caller's promise with the signal's reason while the answer is still
    // pending.
    const aborted = new Promise<never>((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
    const response = await Promise.race([answerRequest(backend, request, prefix), aborted])
    // A native `fetch` rejects on a network failure, so an error response becomes the same kind of
    // rejection.
    if (response.type === 'error') throw new TypeError('Failed to fetch')
    return response
  }
  // Only construction is trapped, so constants such as `WebSocket.OPEN`, which `PageSocket` reads,
  // still come from the original class.
  window.WebSocket = new Proxy(WebSocket, {
    construct: (Original, [address, protocols]) =>
      isForBackend(String(address)) ? new PageSocket(backend.notices, String(address)) : new Original(address, protocols),
  })
  return () => Object.assign(window, { fetch, WebSocket })
}
