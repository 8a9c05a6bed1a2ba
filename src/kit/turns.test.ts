/*
 * Plays out scans whose answers come late, in another order or not at all, and checks what reaches
 * the form. Each test builds its own form, starts several scans without awaiting them, and then
 * releases the answers one by one. Two records tell the outcome: which questions were asked at
 * all, and what was taken at which place.
 */
import { expect, test, vi } from 'vitest'
import { refuse } from './notices/toast'
import { Refused } from './refused'
import { turnsOf } from './turns'

// Vitest moves this above the imports, so the queue under test gets the mock as well.
vi.mock('./notices/toast', () => ({ refuse: vi.fn() }))

/** Each question is answered when the test says so, and whatever is taken stands on the form. */
function form() {
  const taken: string[] = []
  const asked = new Map<string, (answer: string | undefined | Error) => Promise<void>>()
  // A timer fires only after all pending promise callbacks, so whatever follows from an answer has
  // happened by then.
  const settle = () => new Promise<void>(resolve => setTimeout(resolve))
  const ask = (question: string) => () =>
    new Promise<string | undefined>((resolve, reject) =>
      asked.set(question, answer => {
        if (answer instanceof Error) reject(answer)
        else resolve(answer)
        return settle()
      }),
    )
  // Turns are kept by object, so a new one gives each form a queue of its own.
  const turns = turnsOf({})
  let place = 'W1'
  return {
    turns,
    taken,
    asked,
    settle,
    // The place is read when the batch is taken, not when it is scanned: "a of W2" proves that W2
    // was in force by then.
    batch: (name: string) => turns.add(ask(name), () => taken.push(`${name} of ${place}`)),
    /** Where another place drops what was gathered at the one before. */
    place: (name: string) =>
      turns.settle('place', ask(name), () => {
        // Called while the place is being taken, this drops only batches added before the place,
        // not those scanned after it.
        turns.leave()
        place = name
      }),
    choosePlace: (name: string) => (turns.settled('place'), (place = name)),
    material: (name: string) =>
      turns.turn('material', async leave => {
        const found = await ask(name)()
        if (found) leave()
        return !!found
      }),
    give: (question: string, answer: string | Error = question) => asked.get(question)!(answer),
    // Passing undefined to `give` would not do: its default would answer with the question itself.
    giveNothing: (question: string) => asked.get(question)!(undefined),
  }
}

test('what needs no earlier answer is asked at once, and all is taken in the order of the scans', async () => {
  const { batch, give, taken, asked } = form()
  void batch('a')
  const second = batch('b')
  void batch('c')
  await new Promise(resolve => setTimeout(resolve))
  expect([...asked.keys()]).toEqual(['a', 'b', 'c'])
  await give('c')
  await give('b', new Refused('no'))
  // The answer for "c" is there, but "a" still stands before it. The refused "b" leaves the queue
  // and holds nobody up.
  expect(taken).toEqual([])
  await give('a')
  expect(taken).toEqual(['a of W1', 'c of W1'])
  expect(await second).toBe(false)
})

test('a batch leaves from the place that was scanned before it, whatever comes first', async () => {
  const { batch, place, give, taken, asked, settle } = form()
  void place('W2')
  void batch('a')
  void place('W3')
  void batch('b')
  await settle()
  expect([...asked.keys()]).toEqual(['W2', 'W3'])
  // W3 has to wait, since batch "a" stands before it and still belongs to W2.
  await give('W3')
  await give('W2')
  await give('a')
  await give('b')
  expect(taken).toEqual(['a of W2', 'b of W3'])
})

test('what was scanned for a place that is not found is dropped, and the user is told', async () => {
  const { batch, place, choosePlace, give, giveNothing, taken, asked, settle } = form()
  void place('W2')
  void batch('a')
  await giveNothing('W2')
  expect([taken, asked.has('a')]).toEqual([[], false])
  // The mock is never cleared, so this also shows that the tests above told the user nothing.
  expect(refuse).toHaveBeenCalledOnce()
  // Nor is the next one taken from the place before: the user cannot have read the message yet.
  void batch('a')
  await settle()
  expect(asked.has('a')).toBe(false)

  // Chosen by hand, a place does not wait for its late label.
  void place('W4')
  choosePlace('W5')
  void batch('b')
  await settle()
  await give('b')
  // W4 was scanned before W5 was chosen, so its answer is too late. It does not count as a failure
  // either, or "c" would be turned away.
  await give('W4')
  void batch('c')
  await settle()
  await give('c')
  expect(taken).toEqual(['b of W5', 'c of W5'])
})

test('another material leaves behind what was scanned before it, without waiting for that', async () => {
  const { batch, material, give, giveNothing, taken, asked, settle, turns } = form()
  void batch('old')
  await settle()
  void material('M2')
  void batch('new')
  await settle()
  await give('M2')
  await give('new')
  // This batch left the queue when M2 was found, so its answer has no effect.
  await give('old')
  expect(taken).toEqual(['new of W1'])

  void batch('late')
  await settle()
  turns.leave()
  await give('late')
  void material('M3')
  void batch('lost')
  await giveNothing('M3')
  expect([taken.length, asked.has('lost')]).toEqual([1, false])
})
