/*
 * Checks on hand-built nodes how an organisation tree becomes a flat list of users and a pruned
 * tree, and how one node becomes a picked user.
 */
import { expect, test } from 'vitest'
import type { UserTreeNode } from '@/api/account'
import { treeToArray } from '@/utils/tool'
import { userOfNode, usersOfTree, withPeople } from './users'

const node = (type: UserTreeNode['type'], id: string, fullName: string, children?: UserTreeNode[]): UserTreeNode => {
  return { type, id, fullName, children }
}

test('only people with an account count, from every depth and in the order of the tree', () => {
  const tree = [
    node('company', 'c', '澄岳', [
      node('department', 'd1', '筹建中的分厂', []),
      node('department', 'd2', '仓储部', [node('user', 'u1', '韩雪/hanxue'), node('department', 'd3', '夜班')]),
      node('user', 'u2', '邓伟/dengwei'),
      node('user', 'u3', '外协'),
      node('department', 'd4', '夜班', [node('user', 'u1', '韩雪/hanxue')]),
    ]),
  ]
  // u1 sits in two departments but is listed once; u3 is left out because its name has no slash.
  expect(usersOfTree(tree)).toEqual([
    { id: 'u1', fullName: '韩雪/hanxue', name: '韩雪', account: 'hanxue' },
    { id: 'u2', fullName: '邓伟/dengwei', name: '邓伟', account: 'dengwei' },
  ])
  // Pruning ignores accounts and duplicates, so u3 stays and u1 appears twice, while d1 and d3 go
  // for having nobody.
  expect(treeToArray(withPeople(tree)).map(({ id }) => id)).toEqual(['c', 'd2', 'u1', 'u2', 'u3', 'd4', 'u1'])
})

test('a user without an account in the name is known by the id', () => {
  expect(userOfNode(node('user', 'u3', '外协'))).toEqual({ id: 'u3', account: 'u3', realName: 'u3' })
})
