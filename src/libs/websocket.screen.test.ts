import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, expect, onTestFinished, test } from 'vitest'
import { define } from '@/api/define'
import { websocket } from './websocket'

let release = () => {}
const connectTo = (backend = createBackend()) => (release = answerInPage(backend))
afterEach(() => {
  websocket.disconnect()
  release()
})

test('everybody shares one connection, and a closed one is never used again', async () => {
  connectTo()
  const first = await websocket.init()
  expect(await websocket.init()).toBe(first)
  websocket.disconnect()
  expect(first?.connected).toBe(false)
  const second = await websocket.init()
  expect(second).not.toBe(first)
  expect(second?.connected).toBe(true)
})

test('a connection that ends before the server takes it is refused, and the next try starts anew', async () => {
  connectTo(createBackend('another pass code'))
  await expect(websocket.init()).rejects.toThrow()
  release()

  connectTo()
  const left = websocket.init()
  websocket.disconnect()
  await expect(left).rejects.toThrow()
  expect((await websocket.init())?.connected).toBe(true)
})

test('a deployment without notices is not asked for any', async () => {
  const { wsApi } = define.baseURL
  onTestFinished(() => void (define.baseURL.wsApi = wsApi))
  define.baseURL.wsApi = ''
  expect(await websocket.init()).toBeUndefined()
})
