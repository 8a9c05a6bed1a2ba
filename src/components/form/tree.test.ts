/*
 * Checks the functions behind the tree selects on one small tree, without rendering anything. The
 * tree is flattened once, and all tests share that list because none of them changes it. Nodes are
 * written as their keys, joined by spaces in list order or in the order in which they were ticked,
 * so the order counts in each comparison.
 */
import { expect, test } from 'vitest'
import { listNodes, matchingNodes, pathTo, toggleTick, visibleNodes } from './tree'

/**
 * Both an empty array and null stand for no children here, and such nodes must count as leaves.
 */
const options = [
  {
    id: 1,
    fullName: '一号厂',
    children: [
      {
        id: 11,
        fullName: '原料仓',
        children: [
          { id: 111, fullName: 'A区' },
          { id: 112, fullName: 'B区' },
          { id: 113, fullName: 'C区' },
        ],
      },
      { id: 12, fullName: '成品仓', children: [] },
    ],
  },
  { id: 2, fullName: '二号厂', children: null },
]
const nodes = listNodes(options)
/**
 * The key must exist in the tree: the assertion hides a missing node from the type check only.
 */
const node = (key: string) => nodes.find(entry => entry.key === key)!
const keys = (entries: { key: string }[]) => entries.map(entry => entry.key).join(' ')

test('a tree is flattened to a list, whatever its fields are called', () => {
  expect(keys(nodes)).toBe('1 11 111 112 113 12 2')
  expect(nodes.map(({ depth }) => depth).join('')).toBe('0122210')
  expect(keys(nodes.filter(({ isLeaf }) => isLeaf))).toBe('111 112 113 12 2')
  expect(keys(pathTo(node('112')))).toBe('1 11 112')
  const namedNodes = listNodes([{ code: 'a', child: [{ code: 'b', name: '乙' }] }], {
    value: 'code',
    label: 'name',
    children: 'child',
  })
  expect(namedNodes.map(({ key, label }) => key + label)).toEqual(['a', 'b乙'])
})

// A hit keeps its ancestors and all its descendants: 'B' hits only 112 and so keeps 1 and 11 above
// it, while '厂' hits both roots and keeps everything.
test.each([
  ['原料', '1 11 111 112 113'],
  ['B', '1 11 112'],
  ['厂', '1 11 111 112 113 12 2'],
  ['没有', ''],
])('the keyword %s leaves %j', (keyword, matches) => expect(keys(matchingNodes(nodes, keyword))).toBe(matches))

test('a closed node hides all below it', () => {
  expect(keys(visibleNodes(nodes, () => false))).toBe('1 2')
  expect(keys(visibleNodes(nodes, ({ key }) => key !== '11'))).toBe('1 11 12 2')
  // Node 11 is open, but its parent 1 is closed, so nothing below 1 appears.
  expect(keys(visibleNodes(nodes, ({ key }) => key === '11'))).toBe('1 2')
})

// Columns: name, ticked before, tapped node, limit, ticked after, over the limit. A limit of 0
// means none. In the last row, tapping 11 ticks three leaves where two are allowed, so 113, the
// last, is unticked, and with it 11, which is no longer whole.
test.each([
  ['a leaf', '', '111', 0, '111', false],
  ['a parent takes all below it along', '12', '11', 0, '12 11 111 112 113', false],
  ['and gives them back', '12 11 111 112 113', '11', 0, '12', false],
  ['a leaf less: its parent is no longer whole', '1 11 111 112 113 12', '112', 0, '111 113 12', false],
  ['one leaf too many', '111 2', '112', 2, '111 2', true],
  ['a parent with more leaves than allowed keeps the first', '', '11', 2, '111 112', true],
])('ticking %s', (_, keysBefore, tapped, limit, keysAfter, tooMany) => {
  const result = toggleTick(nodes, new Set(keysBefore.split(' ').filter(Boolean)), node(tapped), limit)
  expect([[...result.ticked].join(' '), result.isOverLimit]).toEqual([keysAfter, tooMany])
})

// With 'B', a tap on 11 adds 11 and 112. The hidden 111 and 113 are not ticked, so 11 is not whole
// and is removed again, which leaves 112.
test.each([
  ['takes only the hits along', 'B', '', '11', '112'],
  ['gives only them back', 'B', '11 111 112 113', '11', '111 113'],
  ['gives them back at the second tap', 'B', '111 112', '1', '111'],
  ['is whole where all below it are hits', '原料', '', '11', '11 111 112 113'],
])('under a keyword a parent %s', (_, keyword, keysBefore, tapped, keysAfter) => {
  const ticked = new Set(keysBefore.split(' ').filter(Boolean))
  const result = toggleTick(nodes, ticked, node(tapped), 0, matchingNodes(nodes, keyword))
  expect([...result.ticked].join(' ')).toBe(keysAfter)
})
