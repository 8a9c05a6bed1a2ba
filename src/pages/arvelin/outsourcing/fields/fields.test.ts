/*
 * Checks two helpers for form fields: the columns for picking a person out of the user tree, and
 * the change of the process in a form.
 */
import { expect, test } from 'vitest'
import type { UserTreeNode } from '@/api/account'
import { userColumns, columnValuesOf } from './preparers'
import { applyProcess } from './process'

test('everybody is found in three columns, however deep the department lies', () => {
  const node = (type: UserTreeNode['type'], id: string, fullName: string, children?: UserTreeNode[]): UserTreeNode => {
    return { type, id, fullName, children }
  }
  // d1 has no people and d2 holds just another department, so both disappear. d3 moves up beside
  // the company, which also serves as the department of its direct member u2.
  const tree = [
    node('company', 'c', '澄岳', [
      node('department', 'd1', '筹建中的分厂', []),
      node('department', 'd2', '仓储部', [node('department', 'd3', '夜班', [node('user', 'u1', '韩雪/hanxue', [])])]),
      node('user', 'u2', '邓伟/dengwei'),
    ]),
  ]
  const columns = userColumns(tree)
  expect(columns[0].children).toEqual([
    { text: '澄岳', value: 'c', children: [{ text: '邓伟', value: 'u2' }] },
    { text: '夜班', value: 'd3', children: [{ text: '韩雪', value: 'u1' }] },
  ])
  expect(columnValuesOf(columns, 'u1')).toEqual(['c', 'd3', 'u1'])
  expect(columnValuesOf(columns, 'u9')).toEqual([])
})

// The form starts with P20. Removing the process counts as a change too, so the output is cleared
// then as well.
test.each([
  ['another process', 'P30', ''],
  ['the same', 'P20', 'X-P20'],
  ['none', '', ''],
])('the output is cleared with its process: %s', (_, value, outsourceMaterialCode) => {
  const form = { operationNo: 'P20', operationName: '热处理', outsourceMaterialCode: 'X-P20', outsourceMaterialName: '齿轮' }
  applyProcess(form, { value, label: '' })
  expect(form).toMatchObject({ operationNo: value, outsourceMaterialCode })
})
