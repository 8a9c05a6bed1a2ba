/*
 * Books on made-up pages with calls that succeed, are refused, lose their answer or never end, and
 * then probes with `asks` whether the next booking raises a question. Each `bookingAt` makes a new
 * page, so a doubt passes from one to the next only through `storage`, which is why that is
 * cleared after each test.
 */
import { createApp } from 'vue'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { useBooking } from './booking'
import { openQuestion } from './notices/dialog'
import type { Query } from './pages/address'
import { pageKey, type PageContext } from './pages/context'
import { ignoreReportedError, ReportedError } from './reportedError'
import { storage } from './storage'

// `detectLostAnswer` counts a failure as lost only if the device was online, so otherwise `lose`
// would leave no mark.
beforeAll(() => void vi.stubGlobal('navigator', { onLine: true }))
afterEach(() => {
  vi.useRealTimers()
  storage.clear([])
})

/** The booking function of a page with this address. */
function bookingAt(query: Query, path = '/pages/kzrim/stockOut/work') {
  const app = createApp({})
  app.provide(pageKey, { page: { path, query } } as unknown as PageContext)
  return app.runWithContext(() => useBooking())
}
const lose = () => Promise.reject(new ReportedError('网络连接失败'))
const refuse = () => Promise.reject(new ReportedError('库存不足', 500))

/** Whether the user is asked before the call is sent. The test declines. */
async function asks(book: ReturnType<typeof useBooking>, subject?: string) {
  const send = vi.fn(async () => 'booked')
  // Not awaited yet: the result settles only once an open question is answered. Without a question
  // the call succeeds and clears the mark, while declining keeps it.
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
])('after a lost answer the user is asked only on the same document: %s', async (_, reopened, isAsked) => {
  await bookingAt(document)(lose).catch(ignoreReportedError)
  expect(await asks(bookingAt(reopened))).toBe(isAsked)
})

test('the user is asked only about calls that may have taken effect, by subject and within a week', async () => {
  const book = bookingAt(document)
  await book(refuse).catch(ignoreReportedError)
  expect(await asks(book)).toBe(false)

  // The mark is stored under this name, not under the page's address: the page's own bookings stay
  // free of doubt, while another page that uses the name is affected.
  await book(lose, 'MO-1 派生').catch(ignoreReportedError)
  expect(await asks(book)).toBe(false)
  const otherPage = bookingAt({}, '/pages/kzrwm/order/list')
  expect(await asks(otherPage, 'MO-1 派生')).toBe(true)
  // That the second call was refused says nothing about the first.
  const secondCall = otherPage(refuse, 'MO-1 派生').catch(ignoreReportedError)
  openQuestion.value!.answer(true)
  await secondCall
  expect(await asks(otherPage, 'MO-1 派生')).toBe(true)
  otherPage.settle('MO-1 派生')
  expect(await asks(book, 'MO-1 派生')).toBe(false)

  await book(lose).catch(ignoreReportedError)
  // Eight days exceed the limit of seven. Only `Date` is faked, so promises and timers run as
  // usual.
  vi.useFakeTimers({ now: Date.now() + 8 * 24 * 3600_000, toFake: ['Date'] })
  expect(await asks(book)).toBe(false)
})

test('all lines of a document are marked with a few reads and writes of the storage', async () => {
  const lines = Array.from({ length: 200 }, (_, at) => `line ${at}`)
  const [reads, writes] = [vi.spyOn(storage, 'get'), vi.spyOn(storage, 'set')]
  await bookingAt(document)(lose, lines).catch(ignoreReportedError)
  // `book` reads once to look for doubts, then reads and writes once to mark all 200 lines: three
  // accesses.
  expect(reads.mock.calls.length + writes.mock.calls.length).toBeLessThan(10)
  vi.restoreAllMocks()
  expect(await asks(bookingAt(document), 'line 199')).toBe(true)
})

test('a successful booking clears its subject, also if that is a numeric id', async () => {
  const book = bookingAt(document)
  // Stored names are strings: unless 77 became '77', the mark set before sending would not be
  // matched and would stay.
  await book(async () => 'booked', 77 as never)
  expect(await asks(book, '77')).toBe(false)
})

test('the user is asked also if the app ended before the answer came', async () => {
  // The mark is written before the first wait in `book`, so the second page finds it at once.
  void bookingAt(document)(() => new Promise(() => {}))
  expect(await asks(bookingAt(document))).toBe(true)
})
