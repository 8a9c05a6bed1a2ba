/*
 * Holds the two sides of `hasChanged` against each other. The first table lists differences it
 * must tolerate, such as a new time or signature. The second lists similar ones it must report,
 * such as a new hour or file. The last test covers ignored fields and the stricter
 * `isSameInAnyOrder`.
 */
import { expect, test } from 'vitest'
import { hasChanged, isSameInAnyOrder } from './news'

const line = (id: number, quantity: number, remark = '') => ({ id, quantity, remark })
const batch = (batchNo: string, quantity: number) => ({ batchNo, quantity })
/**
 * Of `picture?id=5` and the signature, only `id=5` names the file. With `a.jpg?` no such field is
 * left, and the address alone decides.
 */
const link = (file: string, signature: string) => ({ link: `https://files.example/${file}&X-Amz-Signature=${signature}` })

// One time with nonzero seconds is enough: 10:00:59 and 10:01:00 give 59 and 0, and pass as
// stamps.
test.each<[string, unknown, unknown]>([
  ['lines in another order', [line(1, 5), line(2, 7)], [line(2, 7), line(1, 5)]],
  ['pieces in another order', { pieces: ['S1', 'S2'] }, { pieces: ['S2', 'S1'] }],
  [
    'lines without ids in another order',
    [batch('A', 1), batch('B', 1), batch('B', 2)],
    [batch('B', 2), batch('A', 1), batch('B', 1)],
  ],
  ['a time', [{ ...line(1, 5), time: '2026-03-01 10:00:59' }], [{ ...line(1, 5), time: '2026-03-01 10:01:00' }]],
  ['a time as a number', { time: 1_772_359_259_000 }, { time: 1_772_359_260_123 }],
  ['a time as a number in a text', { time: '1772359259000' }, { time: '1772359260123' }],
  ['the signature of a link', link('picture?id=5', 'a1'), link('picture?id=5', 'b2')],
  [
    'lines without ids, times and links',
    [{ time: '10:00:01', ...link('a?', '1') }, batch('A', 1)],
    [batch('A', 1), { time: '10:00:02', ...link('a?', '2') }],
  ],
  ['a way of writing', { quantity: '5.0000', remark: null, row_id: 'a' }, { quantity: 5, row_id: 'b' }],
])('what a service writes anew with each answer is no change: %s', (_, seen, now) => {
  expect(hasChanged(seen, now)).toBe(false)
})

// 10:00:00 and 11:00:00 both have 0 seconds, so they are compared as plain values. In `[5, 5, 7]`
// the second 5 finds no partner, since the first has used up the only one.
test.each<[string, unknown, unknown]>([
  ['a quantity, while the lines are turned round', [line(1, 5), line(2, 7)], [line(2, 8), line(1, 5)]],
  ['the quantities of two lines, one for the other', [line(1, 5), line(2, 7)], [line(1, 7), line(2, 5)]],
  ['a quantity of a line without an id', [batch('A', 1), batch('B', 2)], [batch('B', 1), batch('A', 1)]],
  ['how often something stands there', { of: [5, 5, 7] }, { of: [5, 7, 7] }],
  ['a first line', { lines: null }, { lines: [line(1, 5)] }],
  ['a remark', [line(1, 5)], [line(1, 5, '划伤')]],
  ['an hour', { start: '2026-03-01 10:00:00' }, { start: '2026-03-01 11:00:00' }],
  ['an hour without seconds', { start: '10:00' }, { start: '11:00' }],
  ['that something is done', { doneAt: null }, { doneAt: '2026-03-01 10:00:59' }],
  ['another picture', link('picture?id=5', 'a1'), link('picture?id=6', 'a1')],
  ['another address of a picture', link('a.jpg?', 'a1'), link('b.jpg?', 'a1')],
  ['a question', { remark: '5?' }, { remark: '5?7' }],
])('a colleague has changed something: %s', (_, seen, now) => {
  expect(hasChanged(seen, now)).toBe(true)
  // Matching walks the first list and removes from the second, so the swapped call is a case of
  // its own.
  expect(hasChanged(now, seen)).toBe(true)
})

test('ignored fields are no change, and `isSameInAnyOrder` compares times exactly', () => {
  expect(hasChanged([{ ...line(1, 5), stock: 5 }], [{ ...line(1, 5), stock: 6 }], ['stock'])).toBe(false)
  // Only `hasChanged` passes the comparison that tolerates stamps; the default one does not.
  expect(isSameInAnyOrder({ time: '10:00:01' }, { time: '10:00:02' })).toBe(false)
})
