/*
 * Checks when an action queue sends lookups and in which order it applies their answers. Each test
 * builds a `form`, starts actions without awaiting them, lets the queue run with `settle`, and
 * then answers the open lookups in an order of its choice. `give` needs a lookup that was already
 * sent, since it calls the function stored for it.
 */
import { expect, test, vi } from 'vitest'
import { showError } from './notices/toast'
import { ReportedError } from './reportedError'
import { actionQueueOf } from './actionQueue'

vi.mock('./notices/toast', () => ({ showError: vi.fn() }))

/** A form whose lookups are answered when the test says so. All applied answers are in `appliedEntries`. */
function form() {
  const appliedEntries: string[] = []
  const openLookups = new Map<string, (answer: string | undefined | Error) => Promise<void>>()
  // A timer fires after the promise callbacks that are already pending, so the queue has moved on
  // as far as it can.
  const settle = () => new Promise<void>(resolve => setTimeout(resolve))
  // The question enters `openLookups` only when the queue calls the inner function, so the map's
  // keys show which lookups were really sent.
  const ask = (question: string) => () =>
    new Promise<string | undefined>((resolve, reject) =>
      openLookups.set(question, answer => {
        if (answer instanceof Error) reject(answer)
        else resolve(answer)
        return settle()
      }),
    )
  const queue = actionQueueOf({})
  let place = 'W1'
  return {
    queue,
    appliedEntries,
    openLookups,
    settle,
    // `place` is read when the answer is applied, not when the batch is scanned, so the text
    // records which place was in force at that moment.
    batch: (name: string) => queue.addEntry(ask(name), () => appliedEntries.push(`${name} of ${place}`)),
    /** A place whose scan drops the entries for the previous one. */
    place: (name: string) =>
      queue.lookUpBasis('place', ask(name), () => {
        queue.dropEntries()
        place = name
      }),
    choosePlace: (name: string) => (queue.chooseBasis('place'), (place = name)),
    // `leave` is called only for a known material. Without an answer the result is false, and the
    // entries waiting behind it are dropped.
    material: (name: string) =>
      queue.switchBasis('material', async leave => {
        const answer = await ask(name)()
        if (answer) leave()
        return !!answer
      }),
    give: (question: string, answer: string | Error = question) => openLookups.get(question)!(answer),
    giveNothing: (question: string) => openLookups.get(question)!(undefined),
  }
}

test('independent lookups are sent at once, and their answers are applied in the order of the scans', async () => {
  const { batch, give, appliedEntries, openLookups } = form()
  void batch('a')
  const second = batch('b')
  void batch('c')
  await new Promise(resolve => setTimeout(resolve))
  expect([...openLookups.keys()]).toEqual(['a', 'b', 'c'])
  await give('c')
  // A rejected lookup applies nothing and resolves its entry to false, but does not hold up "c"
  // behind it.
  await give('b', new ReportedError('no'))
  expect(appliedEntries).toEqual([])
  await give('a')
  expect(appliedEntries).toEqual(['a of W1', 'c of W1'])
  expect(await second).toBe(false)
})

test('a batch belongs to the place that was scanned before it, in whatever order the answers come', async () => {
  const { batch, place, give, appliedEntries, openLookups, settle } = form()
  void place('W2')
  void batch('a')
  void place('W3')
  void batch('b')
  await settle()
  // The batches are not sent yet, as each waits for the place scanned before it.
  expect([...openLookups.keys()]).toEqual(['W2', 'W3'])
  // "W3" is answered first, yet "a of W2" shows that it takes effect only after the batch of the
  // earlier place.
  await give('W3')
  await give('W2')
  await give('a')
  await give('b')
  expect(appliedEntries).toEqual(['a of W2', 'b of W3'])
})

test('entries scanned for an unknown place are dropped, and the user is told', async () => {
  const { batch, place, choosePlace, give, giveNothing, appliedEntries, openLookups, settle } = form()
  void place('W2')
  void batch('a')
  await giveNothing('W2')
  expect([appliedEntries, openLookups.has('a')]).toEqual([[], false])
  expect(showError).toHaveBeenCalledOnce()
  // The next entry is dropped, too, since the user cannot have read the message yet.
  void batch('a')
  await settle()
  expect(openLookups.has('a')).toBe(false)

  // A place chosen by hand does not wait for the answer to an earlier scan.
  void place('W4')
  choosePlace('W5')
  void batch('b')
  await settle()
  await give('b')
  // The late answer must not replace the chosen place, otherwise the next batch would be logged as
  // "c of W4".
  await give('W4')
  void batch('c')
  await settle()
  await give('c')
  expect(appliedEntries).toEqual(['b of W5', 'c of W5'])
})

test('a new material drops the entries scanned before it, without waiting for them', async () => {
  const { batch, material, give, giveNothing, appliedEntries, openLookups, settle, queue } = form()
  void batch('old')
  await settle()
  void material('M2')
  void batch('new')
  await settle()
  // "old" is still open here. "new" is applied without it, and the later answer to "old" adds
  // nothing.
  await give('M2')
  await give('new')
  await give('old')
  expect(appliedEntries).toEqual(['new of W1'])

  void batch('late')
  await settle()
  // The lookup was already sent, so this shows that dropping also discards an answer still on its
  // way: the count stays at 1.
  queue.dropEntries()
  await give('late')
  void material('M3')
  void batch('lost')
  await giveNothing('M3')
  expect([appliedEntries.length, openLookups.has('lost')]).toEqual([1, false])
})
