import { expect, test } from 'vitest'
import type { ListedTask } from '../records'
import { manualTaskFault } from './manualTask'
import { isReadOnly, mayAssign, stepsOf } from './taskActions'

const fills = ['提交审批', '简单填报', '检验填报']

test.each<[task: Partial<ListedTask>, steps: string[], readOnly: boolean, assignable: boolean]>([
  [{ status: '1' }, fills, false, false],
  [{ status: '2', checkoutUser: '7' }, fills, false, true],
  [{ status: '2', checkoutUser: 'other,7' }, fills, false, true],
  [{ status: '2', checkoutUser: 'other' }, fills, true, true],
  [{ status: '3' }, ['认领'], false, true],
  [{ status: '4', checkoutUser: '7' }, fills, true, false],
  [{ status: 5 as never }, fills, true, false],
  [{ status: '1', approvalStatus: '1' }, fills, true, false],
  // Turned down, it is worked on again.
  [{ status: '1', approvalStatus: '3' }, fills, false, false],
])('what can be done with a task of %o', (task, steps, readOnly, assignable) => {
  const listed = { id: '1', ...task }
  expect(stepsOf(listed, true)).toEqual(steps)
  // One service says 7 where the other one says "7".
  expect([isReadOnly(listed, 7 as never), mayAssign(listed)]).toEqual([readOnly, assignable])
})

test.each([
  ['', '请输入 批次数量'],
  [0, '批次数量必须大于0'],
  ['-2', '批次数量必须大于0'],
  ['1.23456', '批次数量：请输入大于0的数字，且最多只保留4位小数'],
  ['abc', '批次数量：请输入大于0的数字，且最多只保留4位小数'],
  ['12', undefined],
  [0.5, undefined],
  ['3.1416', undefined],
])('a batch of %j', (quantity, fault) => {
  expect(manualTaskFault('batchNum', quantity)).toBe(fault)
})
