/*
 * Checks the two ways of choosing from a tree: opening and ticking storage levels, and finding a
 * person in three fixed columns. Both work on plain values, so the expected results are lists of
 * codes from the top down.
 */
import { expect, test } from 'vitest'
import type { UserTreeNode } from '@/api/account'
import { open, pathOf, tick, type Levels } from './levels'
import { userColumns, wayTo } from './preparers'

const shelf = { label: '01', value: 'S1' }
const area = { label: 'A区', value: 'A', children: [shelf] }
const [store, empty] = [
  { label: '原料仓', value: 'W1', children: [area] },
  { label: '线边仓', value: 'W2', children: [] },
]
/**
 * Puts the ticked codes and the shown level into one list: W1, A, 2 means two ticks with the third
 * level shown.
 */
const values = ({ path, at }: Levels) => [...path.map(({ value }) => value), at]

test('one node a level is ticked, and another one forgets what was ticked below it', () => {
  const start: Levels = { path: [], at: 0 }
  const below = open(open(start, store), area)
  expect(values(below)).toEqual(['W1', 'A', 2])
  expect(values(tick(below, shelf))).toEqual(['W1', 'A', 'S1', 2])
  expect(values(tick(tick(below, shelf), shelf))).toEqual(['W1', 'A', 2])
  // Back at level 0, ticking W2 cuts the path there, so W1, A and S1 all go.
  expect(values(tick({ ...tick(below, shelf), at: 0 }, empty))).toEqual(['W2', 0])
  expect(values(open(start, empty))).toEqual(['W2', 0])
  // The empty last code matches no node, so the path ends at the area.
  expect(pathOf([store, empty], ['W1', 'A', '']).map(({ value }) => value)).toEqual(['W1', 'A'])
})

test('everybody is found in three columns, however deep the department lies', () => {
  const node = (type: UserTreeNode['type'], id: string, fullName: string, children?: UserTreeNode[]): UserTreeNode => {
    return { type, id, fullName, children }
  }
  const tree = [
    node('company', 'c', '澄岳', [
      node('department', 'd1', '筹建中的分厂', []),
      node('department', 'd2', '仓储部', [node('department', 'd3', '夜班', [node('user', 'u1', '韩雪/hanxue', [])])]),
      node('user', 'u2', '邓伟/dengwei'),
    ]),
  ]
  const columns = userColumns(tree)
  // Departments without people of their own are left out, even d2, whose only person belongs to d3
  // below it.
  expect(columns[0].children).toEqual([
    { text: '澄岳', value: 'c', children: [{ text: '邓伟', value: 'u2' }] },
    { text: '夜班', value: 'd3', children: [{ text: '韩雪', value: 'u1' }] },
  ])
  expect(wayTo(columns, 'u1')).toEqual(['c', 'd3', 'u1'])
  expect(wayTo(columns, 'u9')).toEqual([])
})
