/*
 * Checks, without a screen, the rules that decide which actions a task offers, who may change it,
 * and which batch quantities a form accepts. The user is number 7 throughout.
 */
import { expect, test } from 'vitest'
import type { ListedTask } from '../records'
import { manualTaskFault } from './manualTask'
import { isReadOnly, mayAssign, nextActions } from './taskActions'

const fillActions = ['提交审批', '简单填报', '检验填报']

// With inspectors "other,7" user 7 is one of two and may edit; with "other" alone the task is
// read-only. A task without inspectors is open to this user. The numeric status 5 shows that codes
// are compared as text.
test.each<[task: Partial<ListedTask>, steps: string[], readOnly: boolean, assignable: boolean]>([
  [{ status: '1' }, fillActions, false, false],
  [{ status: '2', checkoutUser: '7' }, fillActions, false, true],
  [{ status: '2', checkoutUser: 'other,7' }, fillActions, false, true],
  [{ status: '2', checkoutUser: 'other' }, fillActions, true, true],
  [{ status: '3' }, ['认领'], false, true],
  [{ status: '4', checkoutUser: '7' }, fillActions, true, false],
  [{ status: 5 as never }, fillActions, true, false],
  [{ status: '1', approvalStatus: '1' }, fillActions, true, false],
  // A rejected task can be filled in again.
  [{ status: '1', approvalStatus: '3' }, fillActions, false, false],
])('what can be done with a task of %o', (task, steps, readOnly, assignable) => {
  const listedTask = { id: '1', ...task }
  expect(nextActions(listedTask, true)).toEqual(steps)
  // Services send the same user id as a number or as a string.
  expect([isReadOnly(listedTask, 7 as never), mayAssign(listedTask)]).toEqual([readOnly, assignable])
})

// "abc" becomes NaN, which is not <= 0, so it passes the first rule and fails the pattern. Zero
// counts as a value, not as an empty field.
test.each([
  ['', '请输入 批次数量'],
  [0, '批次数量必须大于0'],
  ['-2', '批次数量必须大于0'],
  ['1.23456', '批次数量：请输入大于0的数字，且最多只保留4位小数'],
  ['abc', '批次数量：请输入大于0的数字，且最多只保留4位小数'],
  ['12', undefined],
  [0.5, undefined],
  ['3.1416', undefined],
])('the fault of a batch quantity of %j', (quantity, fault) => {
  expect(manualTaskFault('batchNum', quantity)).toBe(fault)
})
