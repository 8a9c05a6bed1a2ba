import { expect, test } from 'vitest'
import { open, pathOf, tick, type Levels } from './levels'

const shelf = { label: '01', value: 'S1' }
const area = { label: 'A区', value: 'A', children: [shelf] }
const [store, empty] = [
  { label: '原料仓', value: 'W1', children: [area] },
  { label: '线边仓', value: 'W2', children: [] },
]
const values = ({ path, at }: Levels) => [...path.map(({ value }) => value), at]

test('one node a level is ticked, and another one forgets what was ticked below it', () => {
  const start: Levels = { path: [], at: 0 }
  const below = open(open(start, store), area)
  expect(values(below)).toEqual(['W1', 'A', 2])
  expect(values(tick(below, shelf))).toEqual(['W1', 'A', 'S1', 2])
  expect(values(tick(tick(below, shelf), shelf))).toEqual(['W1', 'A', 2])
  expect(values(tick({ ...tick(below, shelf), at: 0 }, empty))).toEqual(['W2', 0])
  expect(values(open(start, empty))).toEqual(['W2', 0])
  expect(pathOf([store, empty], ['W1', 'A', '']).map(({ value }) => value)).toEqual(['W1', 'A'])
})
