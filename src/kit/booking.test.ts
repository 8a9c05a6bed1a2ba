import { createApp } from 'vue'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { useBooking } from './booking'
import { openQuestion } from './notices/dialog'
import type { Query } from './pages/address'
import { pageKey, type PageContext } from './pages/context'
import { ignoreRefusal, Refused } from './refused'
import { storage } from './storage'

beforeAll(() => void vi.stubGlobal('navigator', { onLine: true }))
afterEach(() => {
  vi.useRealTimers()
  storage.clear([])
})

/** Opens a page with that address, and books there. */
function bookingAt(query: Query, path = '/pages/kzrim/stockOut/work') {
  const app = createApp({})
  app.provide(pageKey, { page: { path, query } } as unknown as PageContext)
  return app.runWithContext(() => useBooking())
}
const lose = () => Promise.reject(new Refused('网络连接失败'))
const refuse = () => Promise.reject(new Refused('库存不足', 500))

/** Whether the user is asked before it is sent, which he declines. */
async function asks(book: ReturnType<typeof useBooking>, subject?: string) {
  const send = vi.fn(async () => 'booked')
  const result = book(send, subject)
  const isAsked = !!openQuestion.value
  openQuestion.value?.answer(false)
  expect(await result).toBe(isAsked ? undefined : 'booked')
  expect(send).toHaveBeenCalledTimes(isAsked ? 0 : 1)
  return isAsked
}

const document = { item: { id: 7, status: 'open', quantity: 20 }, type: '2' }

test.each<[string, Query, boolean]>([
  ['the document, which the booking has changed', { ...document, item: { id: 7, status: 'partly', quantity: 10 } }, true],
  ['another document', { ...document, item: { ...document.item, id: 8 } }, false],
  ['a new document', {}, false],
])('whoever left after a lost answer, and opens %s', async (_, reopened, isAsked) => {
  await bookingAt(document)(lose).catch(ignoreRefusal)
  expect(await asks(bookingAt(reopened))).toBe(isAsked)
})

test('only what may have taken effect is asked about, under the name of what is booked, and not for ever', async () => {
  const book = bookingAt(document)
  await book(refuse).catch(ignoreRefusal)
  expect(await asks(book)).toBe(false)

  await book(lose, 'MO-1 派生').catch(ignoreRefusal)
  expect(await asks(book)).toBe(false)
  const elsewhere = bookingAt({}, '/pages/kzrwm/order/list')
  expect(await asks(elsewhere, 'MO-1 派生')).toBe(true)
  // A refusal of the second says nothing of the first.
  const again = elsewhere(refuse, 'MO-1 派生').catch(ignoreRefusal)
  openQuestion.value!.answer(true)
  await again
  expect(await asks(elsewhere, 'MO-1 派生')).toBe(true)
  elsewhere.settle('MO-1 派生')
  expect(await asks(book, 'MO-1 派生')).toBe(false)

  await book(lose).catch(ignoreRefusal)
  vi.useFakeTimers({ now: Date.now() + 8 * 24 * 3600_000, toFake: ['Date'] })
  expect(await asks(book)).toBe(false)
})

test('the store of a slow phone is read and written once for all lines of a document', async () => {
  const lines = Array.from({ length: 200 }, (_, at) => `line ${at}`)
  const [read, written] = [vi.spyOn(storage, 'get'), vi.spyOn(storage, 'set')]
  await bookingAt(document)(lose, lines).catch(ignoreRefusal)
  expect(read.mock.calls.length + written.mock.calls.length).toBeLessThan(10)
  vi.restoreAllMocks()
  expect(await asks(bookingAt(document), 'line 199')).toBe(true)
})

test('what was booked under an id that came as a number is in doubt no more', async () => {
  const book = bookingAt(document)
  await book(async () => 'booked', 77 as never)
  expect(await asks(book, '77')).toBe(false)
})

test('an app that ended before the answer came asks, too', async () => {
  void bookingAt(document)(() => new Promise(() => {}))
  expect(await asks(bookingAt(document))).toBe(true)
})
