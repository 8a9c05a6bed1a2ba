import { Client } from '@stomp/stompjs'
import { define } from '@/api/define'

let connection: Promise<Client> | undefined
let closeConnection = () => {}

/** The setting may be a path on the host of the app, which older browsers do not accept as the address of a socket. */
const brokerAddress = () => new URL(define.baseURL.wsApi, location.href).href.replace(/^http/, 'ws')

function connect() {
  const { login, passCode } = define.notice
  const client = new Client({ brokerURL: brokerAddress(), connectHeaders: { login, passCode } })
  return new Promise<Client>((resolve, reject) => {
    closeConnection = () => {
      connection = undefined
      // Without `force` it waits for an answer that never comes if the network is lost.
      void client.deactivate({ force: true })
      reject(new Error('The notice channel is closed'))
    }
    client.onConnect = () => resolve(client)
    client.onWebSocketClose = closeConnection
    client.activate()
  })
}

/** The notice channel: a single connection for the whole app. Once closed, it stays closed until `init` is called again. */
export const websocket = {
  /**
   * Resolves when the server has accepted the connection, and rejects if it closes before. Undefined if the deployment has no
   * notices.
   */
  init: () => (define.baseURL.wsApi ? (connection ??= connect()) : undefined),
  disconnect: () => closeConnection(),
}
