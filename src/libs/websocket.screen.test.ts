/*
 * Runs the shared notice connection against a backend that answers within the page, to check when
 * a connection is reused, rejected, replaced or not opened at all.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, expect, onTestFinished, test } from 'vitest'
import { define } from '@/api/define'
import { websocket } from './websocket'

let stopBackend = () => {}
const connectTo = (backend = createBackend()) => (stopBackend = answerInPage(backend))
afterEach(() => {
  // The connection outlives a test, since its module holds it; without this, the next one would
  // get it again.
  websocket.disconnect()
  stopBackend()
})

test('all callers share one connection, and a closed one is never used again', async () => {
  connectTo()
  const first = await websocket.init()
  expect(await websocket.init()).toBe(first)
  websocket.disconnect()
  expect(first?.connected).toBe(false)
  const second = await websocket.init()
  expect(second).not.toBe(first)
  expect(second?.connected).toBe(true)
})

test('a connection that closes before the server accepts it is rejected, and the next call opens a new one', async () => {
  connectTo(createBackend('another pass code'))
  await expect(websocket.init()).rejects.toThrow()
  // The next `connectTo` overwrites this function, so the first backend has to be stopped before.
  stopBackend()

  connectTo()
  const closedConnection = websocket.init()
  websocket.disconnect()
  await expect(closedConnection).rejects.toThrow()
  expect((await websocket.init())?.connected).toBe(true)
})

test('a deployment without notices opens no connection', async () => {
  const { wsApi } = define.baseURL
  // The settings are shared by all tests, so the address is put back even if this one fails.
  onTestFinished(() => void (define.baseURL.wsApi = wsApi))
  define.baseURL.wsApi = ''
  expect(await websocket.init()).toBeUndefined()
})
