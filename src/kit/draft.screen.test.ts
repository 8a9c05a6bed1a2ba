/*
 * Shows a small stock-take form built on `useDraft` and `useSubmit`, and checks what is sent when
 * the stored record changes while the user is typing. `open` returns a fake service, and a test
 * plays the colleague by changing `service.record` directly. The form learns of such a change only
 * with its next load, for example when the user taps the submit button. The tests then compare the
 * forms sent, the number of loads and merges, and the message on the screen.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { field, message, sleep, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { useDraft } from './draft'
import { toast } from './notices/toast'
import { ReportedError } from './reportedError'
import { useSubmit } from './submit'

// One test moves the clock forward by faking `Date`. Without this, the later tests would run with
// that date too.
afterEach(() => void vi.useRealTimers())

/**
 * The user edits `remark` and the counts. `link` and `state` exist only in the stored record and
 * are not part of the draft.
 */
interface StockTake {
  remark: string
  link: string
  state: string
  lines: { id: number; count: string }[]
}

/**
 * Builds a new record for each call, because the tests change it in place.
 */
const stockTake = (): StockTake => ({
  remark: '',
  link: 'a',
  state: 'open',
  lines: [
    { id: 1, count: '' },
    { id: 2, count: '' },
  ],
})

/**
 * Opens a form over a stock take that a colleague may change. `write`: changes each answer of the service; `closedMessage`:
 * message for the user once the stock take is submitted.
 */
async function open(write = (record: StockTake, _at: number): object => record, closedMessage = '盘点单已提交，不能再修改') {
  // An earlier message would be taken for the answer to what comes next.
  toast('')
  // `calls` counts the loads, including those that fail, while `mergeCount` counts the calls of
  // `onLoaded`. The difference shows whether an answer was treated as a change.
  const service = {
    record: stockTake(),
    calls: 0,
    sentForms: [] as unknown[],
    mergeCount: 0,
  }
  const form = defineComponent(() => {
    const { stored, draft, isOpen } = useDraft(
      async () => {
        // Counted before `write` runs, so the first load passes 1 to it, and a load in which
        // `write` throws is counted as well.
        service.calls += 1
        // The clone keeps later changes to `service.record` out of the form until the next load,
        // and lets `write` alter its argument freely. A deleted record is null and is returned
        // without calling `write`.
        return service.record && (write(structuredClone(service.record), service.calls) as StockTake)
      },
      ({ remark, lines }) => ({ remark, lines }),
      {
        start: { remark: '', lines: [] as StockTake['lines'] },
        // Any state other than "open" makes this false, and the tests then expect disabled fields
        // and no sending.
        phaseOf: ({ state }) => state === 'open',
        closedMessage,
        onLoaded: () => (service.mergeCount += 1),
      },
    )
    // Spreading the draft and its lines gives `structuredClone` plain objects, since it throws on
    // a proxy. The copy also keeps a form that was sent from changing with later input.
    const { run } = useSubmit(
      async () => service.sentForms.push(structuredClone({ ...draft, lines: draft.lines.map(line => ({ ...line })) })),
      [stored],
    )
    const input = (label: string, value: string, take: (typed: string) => void) =>
      h('input', {
        'aria-label': label,
        value,
        disabled: !isOpen.value,
        onInput: (event: Event) => take((event.target as HTMLInputElement).value),
      })
    return () => [
      input('备注', draft.remark, typed => (draft.remark = typed)),
      ...draft.lines.map(line => input(`数量${line.id}`, line.count, typed => (line.count = typed))),
      h('button', { onClick: () => run() }, '提交'),
    ]
  })
  await showPiece(() => h(form))
  // Waits for the first load, so that a test types into a filled form and can count on from one
  // merge.
  await expect.poll(() => service.mergeCount).toBe(1)
  return service
}

const reviewMessage = '内容刚刚更新，请核对后再提交'

// The last entry is what the form should send after the user was asked to check it; undefined
// means that the first tap sends. On the same line the typed "5" wins over the "20" of the
// colleague, but the user is still told.
test.each<[string, (record: StockTake) => void, { counts: string[]; remark?: string } | undefined]>([
  ['nothing', () => {}, undefined],
  ['the count of another line', ({ lines }) => (lines[1].count = '20'), { counts: ['5', '20'] }],
  ['the same line', ({ lines }) => (lines[0].count = '20'), { counts: ['5', ''] }],
  ['a further line', ({ lines }) => lines.push({ id: 3, count: '30' }), { counts: ['5', '', '30'] }],
  ['the remark', record => (record.remark = '缺货'), { counts: ['5', ''], remark: '缺货' }],
])('the user has counted a line while a colleague has saved %s', async (_, change, merged) => {
  const service = await open()
  await field('数量1').fill('5')
  // Comes after the typing and without a new load, so the form still shows the old record when the
  // user taps.
  change(service.record)
  await tap('提交')
  if (!merged) {
    await expect.poll(() => service.sentForms).toHaveLength(1)
    // The record was the same, so nothing was merged after the first load.
    return expect(service.mergeCount).toBe(1)
  }
  await message(reviewMessage)
  expect(service.sentForms).toEqual([])
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)
  const [{ lines, remark }] = service.sentForms as StockTake[]
  expect(lines.map(({ count }) => count)).toEqual(merged.counts)
  expect(remark).toBe(merged.remark ?? '')
})

const reversed = ({ lines, ...record }: StockTake, at: number) => ({ ...record, lines: at % 2 ? lines : lines.reverse() })
const withSignature = (record: StockTake, at: number) => ({ ...record, link: `https://files.example/a?signature=${at}` })
/**
 * The first answer has the time 10:00:11 and the second 10:00:12, both in the record and in each
 * line.
 */
const withTimes = ({ lines, ...record }: StockTake, at: number) => {
  const time = `10:00:${10 + at}`
  return { ...record, time, lines: lines.map(line => ({ ...line, time })) }
}
test.each<[string, (record: StockTake, at: number) => object]>([
  ['the lines in another order', reversed],
  ['a link that is signed', withSignature],
  ['a time in each record', withTimes],
  ['all of these', (record, at) => reversed(withSignature(withTimes(record, at) as never, at), at)],
])('each answer of the service has %s: that is no change, but what a colleague has saved is', async (_, write) => {
  const service = await open(write)
  await field('数量1').fill('5')
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)
  // The answers differed in form only, so the first tap sent without another merge.
  expect(service.mergeCount).toBe(1)

  const { mergeCount } = service
  service.record.lines[1].count = '20'
  await tap('提交')
  // A real change is still noticed among the differences that do not count.
  await expect.poll(() => service.mergeCount).toBe(mergeCount + 1)
  await message(reviewMessage)
  expect(service.sentForms).toHaveLength(1)
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(2)
  const { lines } = service.sentForms[1] as StockTake
  expect(lines.map(({ count }) => count)).toEqual(['5', '20'])
})

/**
 * `readers` is the number of the load, so the field differs in each answer, in the record as well
 * as in its lines.
 */
const withCounter = ({ lines, ...record }: StockTake, readers: number) => ({
  ...record,
  readers,
  lines: lines.map(line => ({ ...line, readers })),
})
/**
 * The list has as many entries as there were loads, so each answer adds an entry instead of
 * changing a value.
 */
const withReaderList = (record: StockTake, at: number) => ({
  ...record,
  readers: Array.from({ length: at }, (_, id) => ({ id })),
})
test.each([
  ['a figure', withCounter],
  ['a list that grows', withReaderList],
])('a service that changes an unknown field with each answer does not prevent sending: %s', async (_, write) => {
  const service = await open(write)
  await field('数量1').fill('5')
  await tap('提交')
  await message(reviewMessage)
  // This load brings yet another value of the field, but the user has just been asked to check, so
  // the form must go out.
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)

  // After a while the user no longer remembers what has changed.
  vi.useFakeTimers({ now: Date.now() + 3 * 60_000, toFake: ['Date'] })
  // The clock is now three minutes ahead, while timers and polling stay real because only `Date`
  // is faked.
  service.record.lines[1].count = '20'
  await tap('提交')
  await message(reviewMessage)
  await expect.element(field('数量2')).toHaveValue('20')
  expect(service.sentForms).toHaveLength(1)
})

test('a conflict is reported each time, however soon the user taps again', async () => {
  const service = await open()
  // In the last round the user keeps "11" and only the colleague changes the count, from "13" to
  // "14". That must be reported too.
  for (const [count, ofColleague] of [
    ['10', '12'],
    ['11', '13'],
    ['11', '14'],
  ]) {
    await field('数量1').fill(count)
    service.record.lines[0].count = ofColleague
    await tap('提交')
    await message(reviewMessage)
  }
  expect(service.sentForms).toEqual([])
  // Nothing has changed since the last message, so this tap sends.
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)
})

test('a conflict that could not be reported for lack of a network is reported on the next tap', async () => {
  const service = await open((record, at) => {
    // Load 1 opens the form, load 2 follows the sleep, and load 3 is the one that the first tap
    // starts.
    if (at === 3) throw new ReportedError('网络连接失败，请检查网络')
    return record
  })
  await field('数量1').fill('10')
  await sleep(() => (service.record.lines[0].count = '12'))
  // The second load must be finished before the tap; otherwise the failure would hit a different
  // load.
  await expect.poll(() => service.mergeCount).toBe(2)
  await tap('提交')
  // Makes sure that the failed attempt has happened before the next tap.
  await expect.poll(() => service.calls).toBe(3)
  await tap('提交')
  await message(reviewMessage)
  expect(service.sentForms).toEqual([])
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)
})

test('a record that a colleague has submitted is not sent, however soon the user taps again', async () => {
  // Without a message for closed records, the user is expected to see the request to check the
  // form instead.
  const service = await open(undefined, '')
  await field('数量1').fill('5')
  service.record.lines[1].count = '20'
  await tap('提交')
  await message(reviewMessage)
  // Changed between the two taps: the confirmation that follows a request to check must not send a
  // record that is no longer open.
  service.record.state = 'counted'
  await tap('提交')
  await message(reviewMessage)
  expect(service.sentForms).toEqual([])
})

test('after a phone slept the form shows the changes of colleagues, and is read-only once one has submitted it', async () => {
  const service = await open()
  await field('数量1').fill('5')
  service.record.lines[1].count = '20'
  await sleep()
  await expect.element(field('数量2')).toHaveValue('20')
  await expect.element(field('数量1')).toHaveValue('5')
  // The change is visible already, so the form is sent at once.
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(1)

  // A colleague has counted the same line: the typed value hides that count.
  await sleep(() => (service.record.lines[0].count = '6'))
  // One merge on opening and one after each sleep. Waiting for it ensures that the tap meets the
  // new count.
  await expect.poll(() => service.mergeCount).toBe(3)
  await expect.element(field('数量1')).toHaveValue('5')
  await tap('提交')
  await message(reviewMessage)
  await tap('提交')
  await expect.poll(() => service.sentForms).toHaveLength(2)

  // Only the state changes here, and no count, yet the form must close.
  service.record.state = 'counted'
  await tap('提交')
  await message('盘点单已提交，不能再修改')
  await expect.element(page.getByLabelText('数量1')).toBeDisabled()
  expect(service.sentForms).toHaveLength(2)
})

test('a record that a colleague has deleted is not sent', async () => {
  const service = await open()
  await field('数量1').fill('5')
  // The loader now returns null, which the form has to treat as deleted, not as an empty record.
  service.record = null as never
  await tap('提交')
  await message('该记录已被删除')
  await expect.element(page.getByLabelText('数量1')).toBeDisabled()
  expect(service.sentForms).toEqual([])
})
