/*
 * Runs `mergeForm`, `isAlike` and `hasConflict` on small forms in memory, without a page or a
 * service. Most merges play through one situation: `before` is the last state of the service,
 * `form` a copy the user has changed, and the third argument what the service has now. `mergeForm`
 * returns nothing, so the tests look at the form it has changed in place.
 */
import { expect, test } from 'vitest'
import { hasConflict, isAlike, mergeForm } from './mergeForm'

test('fields and lines are updated, except what was typed', () => {
  const line = (id: number, row_id: string) => ({ id, row_id, quantity: '', note: '' })
  const before = {
    remark: '',
    date: '1st',
    lines: [line(1, 'a'), line(2, 'b'), line(3, 'c'), line(4, 'd')],
  }
  const form = structuredClone(before)
  const [first] = form.lines
  first.quantity = '5'
  form.remark = '划伤'
  // The third line was removed, and another one added.
  form.lines.splice(2, 1)
  // An empty id counts as none, so this line is identified by its `row_id`.
  form.lines.push({ ...line('' as never, 'mine'), quantity: '9' })

  mergeForm(form, before, {
    remark: 'theirs',
    date: '2nd',
    lines: [line(5, 'v'), line(3, 'w'), { ...line('1' as never, 'x'), quantity: '7', note: 'theirs' }, line(4, 'y')],
  })
  expect(form).toMatchObject({ remark: '划伤', date: '2nd' })
  expect(form.lines.map(({ row_id }) => row_id)).toEqual(['a', 'd', 'mine', 'v'])
  // The same object must survive, not an equal copy, since lines are merged in place.
  expect(form.lines[0]).toBe(first)
  expect(first).toMatchObject({ quantity: '5', note: 'theirs' })
})

test('a line that was saved by a call whose answer was lost does not appear twice', () => {
  const added = () => ({ id: undefined as number | undefined, row_id: 'mine', quantity: '5' })
  const form = { lines: [added(), { ...added(), row_id: 'too', quantity: '7' }] }
  // "5.0000" equals the typed "5", so the first line takes over id 1 and keeps its own `row_id`.
  // The second has 7 and stays without an id.
  mergeForm(form, { lines: [] }, { lines: [{ id: 1, row_id: '', quantity: '5.0000' }] })
  expect(form.lines.map(({ id, row_id }) => [id, row_id])).toEqual([
    [1, 'mine'],
    [undefined, 'too'],
  ])
})

type Batch = { id: string; quantity: number; pieces?: { id: string }[] }
const batch = (id: string, quantity: number, ...pieces: string[]): Batch => ({
  id,
  quantity,
  ...(pieces.length && { pieces: pieces.map(piece => ({ id: piece })) }),
})
// In the first case the form holds A, B while the base holds B, A. No id of the base is left in
// the last answer, so the list is replaced as a whole, which needs a comparison that ignores the
// order.
test.each<[string, first: Batch[], Batch[], last: Batch[] | null]>([
  ['others in their place', [batch('A', 3)], [batch('B', 2), batch('A', 3)], [batch('C', 4)]],
  ['none in their place', [batch('A', 3)], [batch('B', 2), batch('A', 3)], null],
  ['a batch whose pieces were turned round', [batch('A', 2, 'S1')], [batch('A', 2, 'S2', 'S1')], []],
])('batches that were removed elsewhere are removed from the form, also where the newest come first: %s', (_, ...answers) => {
  const form = { lines: [{ id: 1, batches: [] as Batch[] | null }] }
  let before = structuredClone(form)
  for (const batches of answers) {
    const now = { lines: [{ id: 1, batches }] }
    // Merged on a copy, because new lines enter the form as the very objects passed in. Otherwise
    // the next merge would change its own base.
    mergeForm(form, before, structuredClone(now))
    before = now
  }
  expect(form).toEqual(before)
})

test('a group of dependent fields stays as a whole once one was changed, while the remark is updated', () => {
  const line = (id: number, quantity: number, price: number, remark = '') => ({
    id,
    quantity,
    price,
    amount: quantity * price,
    remark,
  })
  const before = { lines: [line(1, 2, 5), line(2, 2, 5)] }
  const form = structuredClone(before)
  Object.assign(form.lines[0], line(1, 3, 5))
  // Without the group, the new price 4 would join the typed quantity 3 and its amount of 15, which
  // no longer fit together.
  mergeForm(form, before, { lines: [line(1, 2, 4, 'theirs'), line(2, 2, 4)] }, undefined, [['quantity', 'price', 'amount']])
  expect(form.lines).toEqual([line(1, 3, 5, 'theirs'), line(2, 2, 4)])
})

test('the head of a document is merged field by field, and a place as a whole', () => {
  const place = (warehouse: string, shelf = '') => ({ warehouse, shelf })
  const before = { head: { date: '1st', remark: '', ...place('W1') }, out: place('W1') }
  const form = structuredClone(before)
  Object.assign(form.head, place('W2'), { date: '2nd' })
  form.out.warehouse = 'W2'
  const now = { head: { date: '1st', remark: 'theirs', ...place('W1', 'A') }, out: place('W1', 'A') }
  // Only `head` is merged by field, so there the group must keep shelf A of W1 from being combined
  // with W2.
  mergeForm(form, before, now, undefined, [['warehouse', 'shelf']])
  expect(form).toEqual({ head: { date: '2nd', remark: 'theirs', ...place('W2') }, out: place('W2') })
})

test.each([
  [
    'the photos, which have no ids',
    [{ path: '1' }],
    [{ path: '1' }, { path: 'mine' }],
    [{ path: '2' }],
    [{ path: '1' }, { path: 'mine' }],
  ],
  ['ids that are new each time', [{ id: 1 }], [{ id: 1 }], [{ id: 2 }], [{ id: 2 }]],
  ['nothing where nothing was typed', [{ path: '1' }], [{ path: '1' }], undefined, undefined],
])('a list without stable ids counts as one field: %s', (_, before, list, now, result) => {
  const form: { list?: object[] } = { list }
  mergeForm(form, { list: before }, { list: now })
  expect(form.list).toEqual(result)
})

test('serial numbers, which are texts, are merged one by one', () => {
  const form = { pieces: ['S2', 'S3', 'mine', 'both'] }
  // S1 was removed here and S3 at the service, so both go. "both" was added on each side and
  // appears once.
  mergeForm(form, { pieces: ['S1', 'S2', 'S3'] }, { pieces: ['S1', 'S2', 'theirs', 'both'] })
  expect(form.pieces).toEqual(['S2', 'theirs', 'both', 'mine'])
})

test('values are equal when only their notation differs', () => {
  // Null, an empty text, an empty list and a missing field are all alike, but 0 is a value.
  expect(isAlike({ quantity: 12, remark: null, files: [] }, { quantity: '12', remark: '' })).toBe(true)
  expect(isAlike({ quantity: 0 }, {})).toBe(false)
  expect(isAlike([{ id: 1 }], [{ id: 1 }, { id: 2 }])).toBe(false)
})

// Four or more decimals, or a number on one side, mark a quantity. "1.10" and "1.1" have neither,
// so they are compared as texts.
test.each([
  ['3.000000', '3', true],
  ['12.5', '12.500000', true],
  ['2.00', 2, true],
  ['3.000000', '3.1', false],
  ['007', '7', false],
  ['007', 7, false],
  ['1.10', '1.1', false],
])('trailing zeros do not matter in a quantity, but they do in a code: %s and %s', (one, other, same) => {
  expect(isAlike({ field: one }, { field: other })).toBe(same)
})

test.each([
  ['differently', 6, true],
  ['alike', '4.000000', false],
])('a line that both sides have added and counted %s is a conflict: %s', (_, theirs, expected) => {
  const countedForm = (count: number | string) => ({ lines: [{ id: 1, count }] })
  // The base has no such line, so the two versions are compared directly: 4 against 6 is a
  // conflict, 4 against "4.000000" is not.
  expect(hasConflict(countedForm('4'), { lines: [] }, countedForm(theirs), isAlike)).toBe(expected)
})
