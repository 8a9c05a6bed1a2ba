import { expect, test } from 'vitest'
import { placeBeyond, type Group } from './groups'

const group = (code: string, ...ids: string[]): Group => ({ code, name: code, items: ids.map(id => ({ id })) })
const groups = [group('2', 'a', 'b'), group('7'), group('1', 'c'), group('5'), group('3', 'd', 'e')]

test.each([
  ['2', 1, 'c', 0, ['c']],
  ['1', 1, 'd', 0, ['d', 'e']],
  ['3', -1, 'c', 0, ['c']],
  ['1', -1, 'b', 1, ['a', 'b']],
  ['3', 1],
  ['2', -1],
  // Of a kind that the service does not name.
  ['9', 1, 'a', 0, ['a', 'b']],
  [undefined, -1],
] as [string | undefined, 1 | -1, string?, number?, string[]?][])(
  'beyond the items of %s, a step of %s leads to %s',
  (checkType, step, id, nowIndedx, ids) => {
    const prIdList = ids?.map(entry => ({ id: entry }))
    expect(placeBeyond(groups, checkType, step)).toEqual(id && { id, nowIndedx, prIdList })
  },
)
