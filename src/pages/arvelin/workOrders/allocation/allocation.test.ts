/*
 * Checks that a chosen worker stays with the right step when steps are reordered, share a name or
 * are loaded again. `choicesFor` picks a worker for each step key, `allocate` writes the picks
 * into `userList`, and `choicesIn` reads them back as the earlier choices of the next round.
 * Searching is tested as well, since a reduced list must still lead to the same keys.
 */
import { expect, test } from 'vitest'
import { allocate, choicesFor, choicesIn, isComplete, keysOf, searchSteps } from './allocation'

const [han, deng, xu] = ['韩雪', '邓伟', '徐静'].map((repWorkName, at) => ({ repWorkName, repWorkAccount: `w${at}` }))
const press = { processId: 1, processName: '冲压', userListToShow: [han, deng] }
const weld = { processId: 2, processName: '焊接', userListToShow: [xu, deng] }
const paint = { processId: 3, processName: '喷涂', userListToShow: null }
const steps = [press, weld, paint]

test('each step keeps the worker chosen for it, whatever its position in the list', () => {
  const firstChoices = choicesFor(steps, {})
  expect(allocate(steps, firstChoices).map(({ userList }) => userList)).toEqual([[han], [xu], []])
  // The last step has no workers to choose from.
  expect(isComplete(steps, firstChoices)).toBe(true)

  // Ids from an address are texts.
  const earlierChoices = choicesIn([{ ...weld, processId: '2', userList: [deng] }])
  // Keys are made with `String`, so the choice stored under '2' is found again for the number 2.
  expect(allocate([weld, press], choicesFor(steps, earlierChoices)).map(({ userList }) => userList)).toEqual([[deng], [han]])

  // The worker's report was withdrawn, and nobody else is credited without a choice of the user.
  const newChoices = choicesFor([{ ...weld, userListToShow: [xu] }], earlierChoices)
  // `deng` is missing from the new list, so step 2 gets no entry in the choices although it offers
  // `xu`.
  expect(isComplete([{ ...weld, userListToShow: [xu] }], newChoices)).toBe(false)
})

test('steps and workers with the same name are kept apart, even if the service sends no ids or accounts', () => {
  // Without accounts, all field values form the key of a worker: '韩雪' and '韩雪,B'.
  const [one, other] = [{ repWorkName: '韩雪' }, { repWorkName: '韩雪', team: 'B' }]
  const first = { processName: '焊接', userListToShow: [one, other] }
  const second = { processName: '焊接', userListToShow: [other, deng] }
  const namesakes = [first, second]
  // The keys are '焊接' and '焊接/1', because one step of that name precedes the second.
  const [, key] = keysOf(namesakes)
  const choices = { ...choicesFor(namesakes, {}), [key]: deng }
  const allocatedSteps = allocate(namesakes, choices)
  expect(allocatedSteps.map(({ userList }) => userList)).toEqual([[one], [deng]])
  expect(choicesFor(namesakes, choicesIn([{ ...first, userList: [other] }, allocatedSteps[1]]))).toEqual({
    焊接: other,
    [key]: deng,
  })
  // A search for 邓伟 finds the second one alone.
  expect(keysOf(searchSteps(namesakes, '邓'), namesakes)).toEqual([key])
})

test('a search finds steps, and steps by their workers', () => {
  const search = (text: string) =>
    searchSteps(steps, text).map(({ processName, userListToShow }) => [processName, userListToShow?.length])
  expect(search('冲')).toEqual([['冲压', 2]])
  // No step name matches, so the lists shrink to 邓伟, and the step without workers drops out.
  expect(search('邓')).toEqual([
    ['冲压', 1],
    ['焊接', 1],
  ])
  expect(search('无')).toEqual([])
})
