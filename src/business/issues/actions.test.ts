import { expect, test } from 'vitest'
import { issueActions, standardActions, vantrelActions, wasDone, type IssueAction } from './actions'
import type { Issue } from './records'

const who: Record<string, [isSponsor: boolean, more: Partial<Issue>]> = {
  sponsor: [true, {}],
  group: [false, { isResponseGroup: 'Y' }],
  admin: [false, { isAdmin: 'Y', isResponseGroup: 'N' }],
  others: [false, { isAdmin: null as unknown as undefined }],
}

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
])('in %s everybody can do with an issue what its state and his part in it allow', (_, actions, wanted) => {
  const shownTo = (status: string, [isSponsor, more]: (typeof who)[string]) =>
    issueActions(actions, { id: 1, status, ...more }, isSponsor)
      .map(({ label }) => label)
      .join(' ')
  const shown = Object.keys(wanted).map(status => [
    status,
    Object.fromEntries(Object.entries(who).map(([name, part]) => [name, shownTo(status, part)])),
  ])
  expect(Object.fromEntries(shown)).toEqual(wanted)
})

test.each<[name: IssueAction['name'], now: Partial<Issue>, was: boolean]>([
  ['claim', { status: '3', isResponseGroup: 'Y' }, true],
  // A colleague was faster.
  ['claim', { status: '3', isResponseGroup: 'N' }, false],
  ['claim', { status: '2' }, false],
  ['handle', { status: 5 as unknown as string }, true],
  ['handle', { status: '4' }, false],
  ['assign', { status: '3', responseUser: 8 }, true],
  ['assign', { status: '3', responseUser: 9 }, false],
  ['close', { status: '7' }, true],
  ['close', { status: '6' }, false],
])('after a lost answer, "%s" counts as done where %o is found: %s', (name, now, was) => {
  const action = standardActions.find(known => known.name === name)!
  expect(wasDone(action, { id: 1, ...now }, '8')).toBe(was)
})
