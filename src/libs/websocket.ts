import { Client } from '@stomp/stompjs'
import { define } from '@/api/define'

let connected: Promise<Client> | undefined
let end = () => {}

/** The setting may be a path on the app's own host, which older browsers refuse to open. */
const address = () => new URL(define.baseURL.wsApi, location.href).href.replace(/^http/, 'ws')

function connect() {
  const { login, passCode } = define.notice
  const client = new Client({ brokerURL: address(), connectHeaders: { login, passCode } })
  return new Promise<Client>((resolve, reject) => {
    end = () => {
      connected = undefined
      // Without force it waits for an answer that a lost network never brings.
      void client.deactivate({ force: true })
      reject(new Error('The notice channel is closed'))
    }
    client.onConnect = () => resolve(client)
    client.onWebSocketClose = end
    client.activate()
  })
}

/** The notice channel: one connection for the whole app. Once closed, it stays so until somebody asks for it again. */
export const websocket = {
  /** Answers when the server has taken the connection; rejects when it closes before. Nothing: the deployment has no notices. */
  init: () => (define.baseURL.wsApi ? (connected ??= connect()) : undefined),
  disconnect: () => end(),
}
