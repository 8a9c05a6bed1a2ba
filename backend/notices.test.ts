/*
 * Tests the notice broker on two levels. The first tests hand raw STOMP frames to a broker with a
 * fake socket and compare what it sends back; the last one runs the real client library against a
 * WebSocket server, which covers the handshake and the text encoding as well.
 */
import type { AddressInfo } from 'node:net'
import { Client, type IStompSocket } from '@stomp/stompjs'
import { expect, test } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { createBackend } from './index'
import { createNoticeBroker } from './notices'

/**
 * `frames` records sent texts and the closing in one list, so tests can check their order too.
 * Entry 0 is the answer to the first frame.
 */
function connect(connectFrame: string) {
  const broker = createNoticeBroker('secret')
  const frames: string[] = []
  const connection = broker.accept({ send: text => frames.push(text), close: () => frames.push('closed') })
  connection.receive(connectFrame)
  return { broker, connection, frames }
}
const connectFrameWith = (passCode: string) => `CONNECT\naccept-version:1.1,1.2\nlogin:dezazov\npassCode:${passCode}\n\n\0`

test('a subscriber gets what is published until it leaves', () => {
  const { broker, connection, frames } = connect(connectFrameWith('secret'))
  expect(frames[0]).toMatch(/^CONNECTED\nversion:1\.2\n/)
  connection.receive('SUBSCRIBE\nid:sub-0\ndestination:system_notice\n\n\0')
  broker.publish('other', 'not for us')
  broker.publish('system_notice', { id: '7' })
  expect(frames.slice(1)).toEqual([expect.stringMatching(/^MESSAGE\n(.+\n)*subscription:sub-0\n(.+\n)*\n\{"id":"7"\}\0$/)])
  // Two frames in one text, with line breaks before and between them, which the broker has to
  // skip.
  connection.receive('\nUNSUBSCRIBE\nid:sub-0\n\n\0\nDISCONNECT\nreceipt:bye\n\n\0')
  broker.publish('system_notice', { id: '8' })
  // Entries 0 and 1 are CONNECTED and the first message. Only the receipt may follow, so notice 8
  // was not delivered.
  expect(frames.slice(2)).toEqual([expect.stringMatching(/^RECEIPT\nreceipt-id:bye\n/)])
})

test.each([
  ['a wrong pass code', connectFrameWith('guess')],
  ['a frame before CONNECT', 'SUBSCRIBE\nid:1\ndestination:system_notice\n\n\0'],
])('%s is refused', (_, frame) => {
  expect(connect(frame).frames).toEqual([expect.stringMatching(/^ERROR\n/), 'closed'])
})

test('the client library hears an announcement over a real socket', async () => {
  const backend = createBackend()
  // Port 0 lets the system choose a free port, which is read back below.
  const server = new WebSocketServer({ port: 0 })
  server.on('connection', socket => {
    const connection = backend.notices.accept(socket)
    socket.on('message', data => connection.receive(String(data)))
  })
  const { port } = server.address() as AddressInfo
  // A delay of 0 turns reconnecting off, so a failed connection is not retried.
  const client = new Client({ connectHeaders: { login: 'dezazov', passCode: '123456' }, reconnectDelay: 0 })
  client.webSocketFactory = () => new WebSocket(`ws://localhost:${port}`, client.stompVersions.protocolVersions()) as IStompSocket
  const body = await new Promise<string>((resolve, reject) => {
    client.onStompError = ({ headers }) => reject(new Error(headers.message))
    client.onConnect = () => {
      client.subscribe('system_notice', message => resolve(message.body), { receipt: 'heard' })
      // The announcement waits for the receipt of the subscription. Sent earlier, it could reach
      // the broker before the subscription and be lost.
      client.watchForReceipt('heard', () => backend.announce('停线：三号线', '请停线'))
    }
    client.activate()
  })
  await client.deactivate()
  server.close()
  const { title } = JSON.parse(body).content
  // Each character of the title stands for one byte of UTF-8, so the bytes are collected before
  // decoding.
  expect(new TextDecoder().decode(Uint8Array.from(title as string, sign => sign.charCodeAt(0)))).toBe('停线：三号线')
})
