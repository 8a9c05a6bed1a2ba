/** The part of a socket that the broker uses. */
export interface NoticeSocket {
  send(text: string): void
  close(): void
}

export interface NoticeConnection {
  /** Handles a message from the client. */
  receive(text: string): void
  /** Must be called when the socket is closed. */
  handleClose(): void
}

export interface NoticeBroker {
  accept(socket: NoticeSocket): NoticeConnection
  /** Sends a text, or a record as JSON, to all subscribers of the destination. */
  publish(destination: string, body: unknown): void
}

interface Frame {
  command: string
  headers: Record<string, string>
}

const escapes: Record<string, string> = { '\\n': '\n', '\\r': '\r', '\\c': ':', '\\\\': '\\' }
/**
 * Replaces in a single pass, so an escaped backslash followed by the letter n yields a backslash
 * and an n, not a line break.
 */
const unescape = (text: string) => text.replace(/\\[nrc\\]/g, mark => escapes[mark])
/**
 * Looks the table up in reverse. The pattern matches just the four signs that are values in it, so
 * a mark is found for each.
 */
const escape = (text: string) => text.replace(/[\n\r:\\]/g, sign => Object.keys(escapes).find(mark => escapes[mark] === sign)!)

/** Parses a frame without its body, which clients do not use. If a header is repeated, its first value counts. */
function readFrame(text: string): Frame {
  // Line breaks before the command are dropped, since clients may send them between frames or as
  // heart-beats.
  const [command, ...lines] = text.replace(/\r\n/g, '\n').replace(/^\n+/, '').split('\n')
  // STOMP does not escape the headers of connecting frames, so a backslash in a pass code must
  // stay as it is.
  const decode = command === 'CONNECT' || command === 'STOMP' ? (value: string) => value : unescape
  const headers: Record<string, string> = {}
  for (const line of lines.slice(0, lines.indexOf(''))) {
    // Only the first colon separates: `a:b:c` gives the name `a` and the value `b:c`.
    const colon = line.indexOf(':')
    const name = decode(line.slice(0, colon))
    headers[name] ??= decode(line.slice(colon + 1))
  }
  return { command, headers }
}

function writeFrame(command: string, headers: Record<string, string>, body = '') {
  // The length counts UTF-8 bytes, not characters: '模' counts as 3.
  const lines = Object.entries({ ...headers, 'content-length': String(new TextEncoder().encode(body).length) })
  return `${command}\n${lines.map(line => line.map(escape).join(':')).join('\n')}\n\n${body}\0`
}

/** The server side of STOMP, over any socket. */
export function createNoticeBroker(passCode = '123456', login = 'dezazov'): NoticeBroker {
  // Destinations by subscription id, for each connected socket. A socket without an entry counts
  // as not connected.
  const connections = new Map<NoticeSocket, Map<string, string>>()
  let messageCount = 0

  function refuse(socket: NoticeSocket, message: string) {
    connections.delete(socket)
    socket.send(writeFrame('ERROR', { message }))
    socket.close()
  }

  function connect(socket: NoticeSocket, { headers }: Frame) {
    if (headers.login !== login || headers.passCode !== passCode) return refuse(socket, 'Access refused')
    // Prefers 1.2 if the client offers both versions.
    const version = ['1.2', '1.1'].find(supported => headers['accept-version']?.split(',').includes(supported))
    if (!version) return refuse(socket, 'Supported protocol versions are 1.1 and 1.2')
    // Connecting again on the same socket starts with no subscriptions.
    connections.set(socket, new Map())
    socket.send(writeFrame('CONNECTED', { version, 'heart-beat': '0,0' }))
  }

  function handleFrame(socket: NoticeSocket, frame: Frame) {
    const { command, headers } = frame
    if (command === 'CONNECT' || command === 'STOMP') return connect(socket, frame)
    const subscriptions = connections.get(socket)
    if (!subscriptions) return refuse(socket, 'Not connected')
    // Subscribing again with the same id replaces the earlier destination.
    if (command === 'SUBSCRIBE') subscriptions.set(headers.id, headers.destination)
    else if (command === 'UNSUBSCRIBE') subscriptions.delete(headers.id)
    else if (command === 'DISCONNECT') connections.delete(socket)
    else return refuse(socket, `Unknown command ${command}`)
    // Comes after the change, so a receipt tells the client that its subscription is in place.
    // Refused and connecting frames return earlier and get none.
    if (headers.receipt) socket.send(writeFrame('RECEIPT', { 'receipt-id': headers.receipt }))
  }

  return {
    // Accepting a socket does not register it yet; its CONNECT frame does. One text may hold
    // several frames, each ended by a NUL, and blank remains are ignored.
    accept: socket => ({
      receive: text =>
        text
          .split('\0')
          .filter(part => part.trim())
          .forEach(part => handleFrame(socket, readFrame(part))),
      handleClose: () => void connections.delete(socket),
    }),
    publish(destination, body) {
      const text = typeof body === 'string' ? body : JSON.stringify(body)
      for (const [socket, subscriptions] of connections)
        for (const [subscription, subscribedTo] of subscriptions) {
          // The count also rises for subscriptions to other destinations, so message ids are
          // unique but may have gaps.
          const headers = { subscription, destination, 'message-id': String(++messageCount), 'content-type': 'application/json' }
          if (subscribedTo === destination) socket.send(writeFrame('MESSAGE', headers, text))
        }
    },
  }
}
