import { expect, test } from 'vitest'
import { mayCheck, mayKeepUp, personnelOf } from './executors'

const user = { id: '7', userId: '1007', businessManager: 0 }

test.each([
  ['1', undefined, true],
  ['1', '', true],
  ['1', '7', true],
  ['1', 1007, true],
  ['1', '8', false],
  ['2', '7', false],
  ['3', null, false],
])('a spot check in state %s for %j can be done: %s', (status, executorUser, may) =>
  expect(mayCheck({ status, executorUser }, user)).toBe(may),
)

test.each([
  ['2', 0, undefined, true],
  ['1', 0, undefined, false],
  ['2', 0, [], true],
  ['2', 0, ['3'], false],
  ['2', 0, ['3', '1007'], true],
  ['2', 1, ['3'], true],
  ['3', 1, [], false],
])(
  'an upkeep in state %s by a user with managing %i among %j can be done: %s',
  (maintainStatus, businessManager, personnel, may) =>
    expect(mayKeepUp({ maintainStatus }, { ...user, businessManager }, personnel)).toBe(may),
)

test('the personnel of all entries is one list', () =>
  expect(personnelOf([{ relatedPersonnel: '3,7' }, { relatedPersonnel: null }, { relatedPersonnel: 9 }])).toEqual([
    '3',
    '7',
    '9',
  ]))
