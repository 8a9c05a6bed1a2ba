/*
 * Runs replies and submits against backends whose answers the test releases by hand, to pin down
 * what happens when answers come late, fail or overlap with a tap. `createSlowBackend` records
 * each call as it is asked, so a test can answer calls in another order than they came. The submit
 * cases count what reaches a second backend. The last group shares one list, loaded anew before
 * each case, and checks the text of the toast.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { sendAndVerify } from './booking'
import { showError, shownToast, toast } from './notices/toast'
import { ignoreReportedError, ReportedError } from './reportedError'
// Loaded here, since `useSubmit` loads it only when needed, which can take longer than a test on a slow machine.
import './news'
import { waitForReply, useFigures, useReply } from './reply'
import { useSubmit } from './submit'
import { resetTaps } from './taps'

/** A backend that answers when the test tells it to. */
function createSlowBackend<Answer>() {
  const calls: { question: unknown; answer(value: Answer): Promise<void>; refuse(): Promise<void> }[] = []
  // A timer fires after pending promise callbacks, so once `answer` or `refuse` is awaited, the
  // reply has taken the result in.
  const settle = () => new Promise<void>(resolve => setTimeout(resolve))
  const ask = (question: unknown) =>
    new Promise<Answer>((resolve, reject) =>
      calls.push({
        question,
        answer: value => (resolve(value), settle()),
        // It has to be a `ReportedError`: the reply rethrows others, which would reject the
        // promises that the tests leave unawaited.
        refuse: () => (reject(new ReportedError('no')), settle()),
      }),
    )
  return { calls, ask }
}

test('a late answer to an older question is dropped', async () => {
  const { calls, ask } = createSlowBackend<string[]>()
  const onAnswer = vi.fn()
  const warehouses = useReply(ask, [], onAnswer)
  void warehouses.ask('factory A')
  void warehouses.ask('factory B')
  await calls[1].answer(['B1'])
  await calls[0].answer(['A1'])
  expect(warehouses.data).toEqual(['B1'])
  expect(onAnswer).toHaveBeenCalledTimes(1)
})

test('data of an earlier question is removed, but a failed reload keeps the shown data', async () => {
  const { calls, ask } = createSlowBackend<number | null>()
  const stock = useReply(ask, 0)
  void stock.ask('steel')
  await calls[0].answer(12)
  void stock.reload()
  await calls[1].refuse()
  expect([stock.data, stock.state]).toEqual([12, 'failed'])
  // A new question that fails puts the start value 0 in place of 12. The question is stored before
  // the call, so `reload` can still repeat 'brass'.
  void stock.ask('brass')
  await calls[2].refuse()
  expect(stock.data).toBe(0)
  void stock.reload()
  expect(calls[3].question).toBe('brass')
  await calls[3].answer(null)
  expect([stock.data, stock.state]).toEqual([0, 'answered'])
})

test('figures are removed with their period, and stay while they are reloaded', async () => {
  const none: Record<string, unknown> = { sold: 0, paid: 0 }
  const { calls, ask } = createSlowBackend<typeof none>()
  const figures = useFigures(ask, none)
  void figures.ask('May')
  await calls[0].answer({ sold: 12, paid: 7 })
  void figures.ask('May')
  expect([figures.data, figures.isReloading]).toEqual([{ sold: 12, paid: 7 }, true])
  void figures.ask('June')
  expect([figures.data, figures.state]).toEqual([{ sold: 0, paid: 0 }, 'asked'])
  // Calls 0 and 1 are both May, call 2 is June. `paid` is filtered out here and falls back to the
  // 0 of `none`; the late 13 and 8 for May are dropped.
  await calls[2].answer({ sold: 5, paid: '' })
  await calls[1].answer({ sold: 13, paid: 8 })
  expect(figures.data).toEqual({ sold: 5, paid: 0 })
})

test('a submit sends only once, and not if data has arrived after the tap', async () => {
  const { calls, ask } = createSlowBackend<string>()
  const send = createSlowBackend<void>()
  const document = useReply(ask, '')
  const { run, busy } = useSubmit(() => send.ask('save'), [document])

  void document.ask('M1')
  const early = run()
  await calls[0].refuse()
  await early
  // `run` repeats the failed reply before it first yields, so `calls[1]` exists on the next line.
  // Its answer is new to the user, hence the message and no sending.
  const again = run()
  await calls[1].answer('the document')
  await again
  expect([calls.length, send.calls.length, shownToast.text]).toEqual([2, 0, '内容刚刚更新，请核对后再提交'])

  void run()
  void run()
  await Promise.resolve()
  expect([send.calls.length, busy.value]).toEqual([1, true])
  await send.calls[0].refuse()
  expect(busy.value).toBe(false)
  void run()
  await Promise.resolve()
  expect(send.calls.length).toBe(2)
})

test.each([
  { changed: 'nothing', step: 'S1', reports: '12', sent: 1 },
  { changed: 'the step', step: 'S2', reports: '12', sent: 0 },
  { changed: 'only what was asked because of it', step: 'S1', reports: '13', sent: 0 },
])(
  'a submit that waits for a reload is sent only if nothing has changed: $changed',
  async ({ step, reports, sent }) => {
    const send = createSlowBackend<void>()
    const answers = { step: 'S1', reports: '12' }
    const openReports = useReply(async () => answers.reports, '')
    const place = useReply(
      async () => answers.step,
      '',
      () => void (openReports.state === 'none' ? openReports.ask() : openReports.reload()),
    )
    const { run } = useSubmit(() => send.ask('save'), [place, openReports])
    await place.ask()
    // `place` asks for the open reports in its `onAnswer`, so they may still be pending here.
    // Their first answer must not arrive after the tap, or it would count as a change.
    await waitForReply(openReports)

    toast('')
    Object.assign(answers, { step, reports })
    // The reload starts before the tap, which takes its snapshot of S1 and 12 and then waits. In
    // the last row the step comes back as S1, but its handler reloads the reports to 13, so
    // nothing is sent.
    void place.reload()
    void run()
    await expect.poll(() => send.calls.length + Number(!!shownToast.text), { timeout: 10_000 }).toBe(1)
    expect(send.calls.length).toBe(sent)
  },
  20_000,
)

test('a message that a form shows for an answer stays, if a submit has waited for that answer', async () => {
  const { calls, ask } = createSlowBackend<string>()
  const people = useReply(ask, '', () => showError('韩雪已移除'))
  const { run } = useSubmit(async () => {}, [people])
  void people.ask('W1')
  const early = run()
  // The handler's message raises the count of shown errors during the wait, so the submit holds
  // back its own request to review.
  await calls[0].answer('邓伟')
  await early
  expect(shownToast.text).toBe('韩雪已移除')
})

test('a submit repeats a failed optional reply once, and is then sent without it', async () => {
  const { calls, ask } = createSlowBackend<string>()
  const send = createSlowBackend<void>()
  const places = useReply(ask, '')
  const { run } = useSubmit(() => send.ask('save'), [], [places])

  void places.ask('W1')
  const early = run()
  // The reply was only pending at this tap, so its failure does not make it skipped yet. The next
  // tap finds it failed, repeats it and then skips it; the third sends without a further call.
  await calls[0].refuse()
  await early
  const again = run()
  await calls[1].refuse()
  await again
  expect(send.calls.length).toBe(0)
  void run()
  await Promise.resolve()
  expect([calls.length, send.calls.length]).toEqual([2, 1])
})

describe('when a list cannot be reloaded', () => {
  const offline = '网络连接失败'
  let isOffline = false
  const load = async () => {
    // The delay lets `meanwhile` start before the reload fails.
    await new Promise<void>(resolve => setTimeout(resolve))
    if (!isOffline) return ['a']
    showError(offline)
    throw new ReportedError(offline)
  }
  const list = useReply<unknown>(load, [])
  beforeEach(async () => {
    isOffline = false
    resetTaps()
    await list.ask()
    isOffline = true
  })

  test.each<[string, string, () => unknown]>([
    ['stands beside that', `删除成功\n${offline}`, () => {}],
    [
      'does so also where several calls fail',
      `删除成功\n${offline}`,
      () => useReply<unknown>(() => Promise.all([load(), load()]), []).ask(),
    ],
    ['is over once the user has scanned something', offline, resetTaps],
    ['hides nothing else that was refused', `删除成功\n库存不足\n${offline}`, () => showError('库存不足')],
  ])('the earlier success message %s', async (_, expectedText, meanwhile) => {
    toast('删除成功')
    const renewed = list.reload()
    await meanwhile()
    await renewed
    await new Promise<void>(resolve => setTimeout(resolve, 5))
    expect(shownToast.text).toBe(expectedText)
  })

  test('a success that only the list would have shown gets a message, unless something else was sent after it', async () => {
    vi.stubGlobal('navigator', { onLine: true })
    const book = (send: () => Promise<unknown>) => sendAndVerify(send, list.reload).catch(ignoreReportedError)
    await book(async () => 'taken')
    await list.reload()
    expect(shownToast.text).toBe(`操作成功\n${offline}`)
    // Now the sending itself fails, and the earlier 操作成功 no longer stands beside the error.
    await book(load)
    expect(shownToast.text).toBe(offline)
  })
})
