/*
 * Checks which actions an issue offers and how a lost answer to an action is judged. The first
 * test builds a table of labels for each state and role and compares it as a whole, so an action
 * too many is noticed as well as a missing one. The second test compares stored issues with the
 * action that was sent.
 */
import { expect, test } from 'vitest'
import { hasTakenEffect, issueActions, standardActions, vantrelActions, type IssueAction } from './actions'
import type { Issue } from './records'

/**
 * Missing fields, 'N' and null all have to count as not having the role.
 */
const users: Record<string, [isSponsor: boolean, more: Partial<Issue>]> = {
  sponsor: [true, {}],
  group: [false, { isResponseGroup: 'Y' }],
  admin: [false, { isAdmin: 'Y', isResponseGroup: 'N' }],
  others: [false, { isAdmin: null as unknown as undefined }],
}

/**
 * Labels are joined in the order of the action list, and an empty text means no action. In state 2
 * the sponsor gets '认领', open to everybody, and '撤销', which gives '认领 撤销'.
 */
const standard = {
  1: { sponsor: '发起', group: '', admin: '', others: '' },
  2: { sponsor: '认领 撤销', group: '认领', admin: '认领 指派/变更', others: '认领' },
  3: { sponsor: '撤销', group: '响应', admin: '指派/变更', others: '' },
  4: { sponsor: '', group: '处理', admin: '指派/变更', others: '' },
  5: { sponsor: '', group: '处理', admin: '', others: '' },
  6: { sponsor: '关闭 退回', group: '', admin: '', others: '' },
  7: { sponsor: '', group: '', admin: '', others: '' },
}
const vantrel = {
  ...standard,
  3: { sponsor: '撤销', group: '处理', admin: '指派/变更', others: '' },
  4: { sponsor: '', group: '', admin: '', others: '' },
}

test.each([
  ['the standard edition', standardActions, standard],
  ['vantrel', vantrelActions, vantrel],
])('in %s the actions on an issue depend on its state and on the role of the user', (_, actions, expectedLabels) => {
  const labelsFor = (status: string, [isSponsor, fields]: (typeof users)[string]) =>
    issueActions(actions, { id: 1, status, ...fields }, isSponsor)
      .map(({ label }) => label)
      .join(' ')
  const actualLabels = Object.keys(expectedLabels).map(status => [
    status,
    Object.fromEntries(Object.entries(users).map(([userName, user]) => [userName, labelsFor(status, user)])),
  ])
  expect(Object.fromEntries(actualLabels)).toEqual(expectedLabels)
})

// Handling is possible in states 4 and 5, so leaving these states cannot prove it; state 5 itself
// does, even as a number.
test.each<[name: IssueAction['name'], storedFields: Partial<Issue>, isDone: boolean]>([
  ['claim', { status: '3', isResponseGroup: 'Y' }, true],
  // A colleague has claimed the issue first.
  ['claim', { status: '3', isResponseGroup: 'N' }, false],
  ['claim', { status: '2' }, false],
  ['handle', { status: 5 as unknown as string }, true],
  ['handle', { status: '4' }, false],
  ['assign', { status: '3', responseUser: 8 }, true],
  ['assign', { status: '3', responseUser: 9 }, false],
  ['close', { status: '7' }, true],
  ['close', { status: '6' }, false],
])('after a lost answer, "%s" has taken effect if the stored issue is %o: %s', (name, storedFields, isDone) => {
  const action = standardActions.find(candidate => candidate.name === name)!
  // The responder '8' is passed for every action but matters only for an assignment, where it must
  // match the stored number 8.
  expect(hasTakenEffect(action, { id: 1, ...storedFields }, '8')).toBe(isDone)
})
