/*
 * Checks who may carry out a spot check or an upkeep, given its state, its assigned people and the
 * current user. The tables pair an open state with different users and closed states with users
 * who would otherwise be allowed.
 */
import { expect, test } from 'vitest'
import { canCheck, canDoUpkeep, personnelOf } from './executors'

/**
 * The two ids differ, so the cases show that a match with either one is enough.
 */
const user = { id: '7', userId: '1007', businessManager: 0 }

// Without a status, an existing result closes the check, as in the last case.
test.each([
  [{ status: '1' }, undefined, true],
  [{ status: '1' }, '', true],
  [{ status: '1' }, '7', true],
  [{ status: '1' }, 1007, true],
  [{ status: '1' }, '8', false],
  [{ status: '2' }, '7', false],
  [{ status: '3' }, null, false],
  [{}, '7', true],
  [{ executorResult: '2' }, '7', false],
])('a spot check with %j for %j can be done: %s', (state, executorUser, isAllowed) =>
  expect(canCheck({ ...state, executorUser }, user)).toBe(isAllowed),
)

// An absent or empty personnel list restricts nobody. A manager need not be listed, but cannot
// reopen state "3".
test.each([
  ['2', 0, undefined, true],
  ['1', 0, undefined, false],
  ['2', 0, [], true],
  ['2', 0, ['3'], false],
  ['2', 0, ['3', '1007'], true],
  ['2', 1, ['3'], true],
  ['3', 1, [], false],
  [undefined, 0, undefined, true],
])(
  'an upkeep in state %s can be done by a user with businessManager %i and the personnel %j: %s',
  (maintainStatus, businessManager, personnel, isAllowed) =>
    expect(canDoUpkeep({ maintainStatus }, { ...user, businessManager }, personnel)).toBe(isAllowed),
)

test('an upkeep without a state is open until it has a result', () =>
  expect([null, '1'].map(maintainResult => canDoUpkeep({ maintainResult }, user))).toEqual([true, false]))

// Numbers become strings and null adds nothing.
test('the personnel of all entries is one list', () =>
  expect(personnelOf([{ relatedPersonnel: '3,7' }, { relatedPersonnel: null }, { relatedPersonnel: 9 }])).toEqual([
    '3',
    '7',
    '9',
  ]))
