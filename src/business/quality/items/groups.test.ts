/*
 * Checks that a step between groups follows the order of the list, not that of the codes, and
 * skips empty groups.
 */
import { expect, test } from 'vitest'
import { placeInNextGroup, type Group } from './groups'

const group = (code: string, ...ids: string[]): Group => ({ code, name: code, items: ids.map(id => ({ id })) })
/**
 * From "2", a step forward passes the empty "7" and reaches "c" in "1".
 */
const groups = [group('2', 'a', 'b'), group('7'), group('1', 'c'), group('5'), group('3', 'd', 'e')]

test.each([
  ['2', 1, 'c', 0, ['c']],
  ['1', 1, 'd', 0, ['d', 'e']],
  ['3', -1, 'c', 0, ['c']],
  ['1', -1, 'b', 1, ['a', 'b']],
  ['3', 1],
  ['2', -1],
  // A check type that the service does not list.
  ['9', 1, 'a', 0, ['a', 'b']],
  [undefined, -1],
] as [string | undefined, 1 | -1, string?, number?, string[]?][])(
  'from check type %s, a step of %s leads to item %s',
  (checkType, step, id, nowIndedx, ids) => {
    const prIdList = ids?.map(entry => ({ id: entry }))
    // Rows without an item id expect undefined, as no group with items is left in that direction.
    expect(placeInNextGroup(groups, checkType, step)).toEqual(id && { id, nowIndedx, prIdList })
  },
)
