/*
 * Walks a three-level tree with the picker's functions, each call taking the state that the one
 * before it returned.
 */
import { expect, test } from 'vitest'
import { openNode, pathOf, toggleNode, type Levels } from './levels'

const shelf = { label: '01', value: 'S1' }
const area = { label: 'A区', value: 'A', children: [shelf] }
const [store, empty] = [
  { label: '原料仓', value: 'W1', children: [area] },
  { label: '线边仓', value: 'W2', children: [] },
]
const values = ({ path, at }: Levels) => [...path.map(({ value }) => value), at]

test('one node per level is selected, and selecting another one clears the levels below', () => {
  const start: Levels = { path: [], at: 0 }
  // `area` has children, so `at` becomes 2 while the path holds two nodes: the third level is
  // visible with nothing selected.
  const below = openNode(openNode(start, store), area)
  expect(values(below)).toEqual(['W1', 'A', 2])
  expect(values(toggleNode(below, shelf))).toEqual(['W1', 'A', 'S1', 2])
  expect(values(toggleNode(toggleNode(below, shelf), shelf))).toEqual(['W1', 'A', 2])
  // With `at` back at 0, the kept part is `path.slice(0, 0)`, so W1, A and S1 all go.
  expect(values(toggleNode({ ...toggleNode(below, shelf), at: 0 }, empty))).toEqual(['W2', 0])
  expect(values(openNode(start, empty))).toEqual(['W2', 0])
  expect(pathOf([store, empty], ['W1', 'A', '']).map(({ value }) => value)).toEqual(['W1', 'A'])
})
