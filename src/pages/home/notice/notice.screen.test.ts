/*
 * Tests the message page and the bell with a backend that serves pages from a list in memory and
 * publishes live notices over a channel. Stored messages and live notices share that list, as a
 * notice that arrives live is also found by a later page request. Tests that expect a notice to be
 * absent, or send it just once, first prove that the channel is open.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { websocket } from '@/libs/websocket'
import { useApp } from '@/testing/app'
import { choice, message, pause, tap } from '@/testing/phone'

const app = useApp()
const address = '/pages/kzrhome/notice/index'
/**
 * Turns each UTF-8 byte into one character, the form in which live notices carry their texts. A
 * Chinese character such as 通 becomes three characters.
 */
const asBytes = (text: string) => String.fromCharCode(...new TextEncoder().encode(text))

/**
 * With ten messages a page, 25 of them fill two pages and half of a third. Only the first is
 * unread and of type 1. The title, time and text are found only inside the content.
 */
const storedMessages = Array.from({ length: 25 }, (_, index) => ({
  id: `m${index + 1}`,
  content: `title:消息${index + 1}。;type:${index ? 2 : 1};create_time:2026-07-01 12:30:00;text:请及时处理`,
  is_read: index ? '已读' : '未读',
}))
/** Messages of the service. A live notice is added at the top. */
let messages: typeof storedMessages

beforeEach(() => {
  // A copy, because send() adds to this array and the next test needs the original 25.
  messages = [...storedMessages]
  app.backend.reply('/portal/message/getPage', ({ body }: { body: unknown }) => {
    const { pageNo, pageSize } = body as { pageNo: number; pageSize: number }
    // The requested read state is ignored, so each tab receives the same rows. Tests check the
    // state in the request instead.
    return { list: messages.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: messages.length }
  })
  app.backend.reply('/portal/message/markRead', undefined)
})

/**
 * Stores the notice before publishing it, so a page request made at any later moment includes it.
 * Calling this again with the same id stores another row with that id.
 */
function send(id: string, to_user: string) {
  const content = { title: asBytes(`通知${id}`), body: asBytes('正文'), type: asBytes('1'), create_time: '2026-07-02 08:00:00' }
  messages.unshift({ id, content: `title:通知${id}`, is_read: '未读' })
  app.backend.notices.publish('system_notice', { id, to_user, content })
}

/** Sends a notice until it appears, since the channel may not be open yet. */
const sendUntilShown = (id: string) =>
  expect.poll(() => (send(id, 'user-standard'), document.body.textContent), { interval: 100 }).toContain(`通知${id}`)
/** Requests for the first page only: the second one may be loaded ahead. */
const firstPageRequests = () =>
  app.backend.sent('/portal/message/getPage').filter(query => (query as { pageNo: number }).pageNo === 1)

test('marks the ticked messages as read and shows the first page afresh', async () => {
  await app.open(address)
  const first = choice('消息1。')
  await expect.element(first).toHaveTextContent('公告消息2026-07-01 12:30:00请及时处理')
  await first.click()
  await choice('消息3。').click()
  await tap('标记为已读')
  // The second request for the first page shows that the list was reloaded after marking.
  await expect.poll(firstPageRequests).toHaveLength(2)
  // Both ticked messages go into a single request.
  expect(app.backend.sent('/portal/message/markRead')).toEqual([['m1', 'm3']])
  await expect.element(first).not.toBeChecked()

  await page.getByText('全选').click()
  await expect.element(first).toBeChecked()
  await page.getByRole('tab', { name: '未读' }).click()
  await expect.poll(firstPageRequests).toHaveLength(3)
  // Changing the tab must drop the ticks, even though the same message is listed again.
  await expect.element(first).not.toBeChecked()
  const query = { pageNo: 1, pageSize: 10, type: '1' }
  // The three requests come from opening the page, from marking as read, and from the tab 未读,
  // which alone asks for the state 0.
  expect(firstPageRequests()).toEqual(['', '', '0'].map(isRead => ({ ...query, isRead })))
})

// Each notice added on top shifts the stored rows. After one notice, the second page starts with
// message 10, which the first page already showed, so rows must be matched by id instead of by
// position.
test('live notices arrive on top, also after the page was covered, and no row is lost or shown twice', async () => {
  await app.open(address)
  await message('消息1。')
  await sendUntilShown('A')

  await openAbove('/pages/kzrhome/person/edit')
  await message('编辑资料')
  await tap('返回')
  await sendUntilShown('B')
  // Neither of these may appear or stop the channel: the first has no content to read, the second
  // is meant for another user.
  app.backend.notices.publish('system_notice', 'no JSON')
  app.backend.notices.publish('system_notice', { id: 'X', to_user: 'user-arvelin', content: { title: 'X' } })
  // Receiver 0 means everybody. Sending once is enough, since B has shown that the channel is open
  // again.
  send('C', '0')
  await message('通知C')

  const list = page.getByRole('main').element()
  // Each poll scrolls to the end again, which loads the next page until there are no more.
  await expect.poll(() => (list.scrollTo(0, list.scrollHeight), list.textContent)).toContain('没有更多了')
  const titles = Array.from(list.querySelectorAll('strong'), title => title.textContent)
  // A and B may have been sent several times, yet each takes one row.
  expect(titles.slice(0, 3)).toEqual(['通知C', '通知B', '通知A'])
  // Comparing the whole sequence finds lost, repeated and misplaced rows alike.
  expect(titles.filter(title => title.startsWith('消息'))).toEqual(storedMessages.map((_, index) => `消息${index + 1}。`))
})

test('the bell has a dot while there are unread messages, whichever way the service says that there are none', async () => {
  const dot = page.getByRole('status', { name: '有未读消息' })
  // The total may be a text, null, or absent with the entire answer. Each round first shows the
  // dot, so that its absence afterwards means something.
  for (const emptyAnswer of [{ list: [], total: '0' }, { list: [], total: null }, null]) {
    app.backend.reply('/portal/message/getPage', { list: [], total: 3 })
    await app.open('/pages/kzrhome/workbench/index')
    await expect.element(dot).toBeVisible()
    app.backend.reply('/portal/message/getPage', emptyAnswer)
    await app.open('/pages/kzrhome/workbench/index')
    await expect.element(dot).not.toBeInTheDocument()
  }
})

test('a closed channel is reopened while the page is in sight', async () => {
  // Only setInterval is faked. Twenty seconds of intervals can pass at once, while setTimeout
  // keeps real time.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  await app.open(address)
  await sendUntilShown('A')
  // Closes the channel behind the page's back, with the page still open.
  websocket.disconnect()
  vi.advanceTimersByTime(20_000)
  await sendUntilShown('B')
  send('C', '0')
  await message('通知C')
  // Sent once after the reconnection, the notice must also appear once.
  expect(document.body.textContent.match(/通知C/g)).toHaveLength(1)
})

test('a live notice is not added to the list of read messages', async () => {
  await app.open(address)
  // Proves that the channel works before the tab changes. Otherwise the missing B would prove
  // nothing.
  await sendUntilShown('A')
  await page.getByRole('tab', { name: '已读' }).click()
  await message('消息1。')
  send('B', '0')
  // There is nothing to wait for when a row should not appear, so the notice gets a fixed time to
  // arrive.
  await pause(100)
  expect(document.body.textContent).not.toContain('通知B')
})
