/*
 * Checks how workers are assigned to steps, by running proposals, earlier choices and searches
 * through the functions of `./allocation`. The cases share three steps and do not change them;
 * variants are spread copies.
 */
import { expect, test } from 'vitest'
import { allocate, choicesFor, choicesIn, isComplete, keysOf, matching } from './allocation'

/**
 * The index gives the accounts w0 to w2. `deng` stands in two steps, so a choice has to be tied to
 * its step.
 */
const [han, deng, xu] = ['韩雪', '邓伟', '徐静'].map((repWorkName, at) => ({ repWorkName, repWorkAccount: `w${at}` }))
const press = { processId: 1, processName: '冲压', userListToShow: [han, deng] }
const weld = { processId: 2, processName: '焊接', userListToShow: [xu, deng] }
const paint = { processId: 3, processName: '喷涂', userListToShow: null }
const steps = [press, weld, paint]

test('each step has the one who was chosen for it, whatever its place in the list', () => {
  const first = choicesFor(steps, {})
  expect(allocate(steps, first).map(({ userList }) => userList)).toEqual([[han], [xu], []])
  // Nobody can be chosen for the last one.
  expect(isComplete(steps, first)).toBe(true)

  // Ids come out of an address as texts.
  const earlier = choicesIn([{ ...weld, processId: '2', userList: [deng] }])
  // `keysOf` makes texts of ids, so 2 and '2' meet under one key. The steps are passed in reverse
  // to show that position does not count.
  expect(allocate([weld, press], choicesFor(steps, earlier)).map(({ userList }) => userList)).toEqual([[deng], [han]])

  // His report was withdrawn, and nobody else may get his pieces unasked.
  const gone = choicesFor([{ ...weld, userListToShow: [xu] }], earlier)
  // `deng` was chosen but only `xu` is left, so `choicesFor` enters nobody, and a step with
  // workers but without a choice is incomplete.
  expect(isComplete([{ ...weld, userListToShow: [xu] }], gone)).toBe(false)
})

// The second step of a name gets the key 焊接/1, and workers without an account are told apart by
// their joined values, 韩雪 and "韩雪,B".
test('steps and workers of one name stay two, though the service gives neither ids nor accounts', () => {
  const [one, other] = [{ repWorkName: '韩雪' }, { repWorkName: '韩雪', team: 'B' }]
  const first = { processName: '焊接', userListToShow: [one, other] }
  const second = { processName: '焊接', userListToShow: [other, deng] }
  const twice = [first, second]
  const [, key] = keysOf(twice)
  const chosen = { ...choicesFor(twice, {}), [key]: deng }
  const allocated = allocate(twice, chosen)
  expect(allocated.map(({ userList }) => userList)).toEqual([[one], [deng]])
  expect(choicesFor(twice, choicesIn([{ ...first, userList: [other] }, allocated[1]]))).toEqual({ 焊接: other, [key]: deng })
  // A search for 邓伟 finds the second one alone.
  expect(keysOf(matching(twice, '邓'), twice)).toEqual([key])
})

test('a search finds steps, and steps by their workers', () => {
  const found = (text: string) =>
    matching(steps, text).map(({ processName, userListToShow }) => [processName, userListToShow?.length])
  expect(found('冲')).toEqual([['冲压', 2]])
  // No step has this text in its name, so each is cut down to its matching worker, and the one
  // without workers drops out.
  expect(found('邓')).toEqual([
    ['冲压', 1],
    ['焊接', 1],
  ])
  expect(found('无')).toEqual([])
})
