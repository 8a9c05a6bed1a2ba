/*
 * Exercises the helpers in `tool` one group at a time: empty values and ids, copies, lists and
 * trees, query parameters, and forms filled from records. Each test builds its own data, and the
 * expected values spell out the edge cases of null, duplicate and missing input.
 */
import { describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import * as tool from './tool'

it('recognises empty values', () => {
  const empty = [null, undefined, '', 'null', 'undefined', [], {}]
  // A date has no keys of its own, yet is filled. `{ a: undefined }` is filled too, because keys
  // are counted, not values.
  const filled = [0, NaN, true, new Date(), ' ', '0', [0], { a: undefined }]
  for (const value of empty) expect([tool.validatenull(value), tool.isNull(value)], String(value)).toEqual([true, true])
  for (const value of filled) expect([tool.validatenull(value), tool.isNull(value)], String(value)).toEqual([false, false])
  // `false` is the one value here on which the two functions differ.
  expect([tool.validatenull(false), tool.isNull(false)]).toEqual([false, true])
})

it('ids are the same as number and text, and a missing one is never the same', () => {
  const same = [
    [101, '101'],
    [0, '0'],
  ]
  // Equal values are not enough: two missing ids or two empty texts would match as strings, but
  // must not name the same record.
  const others = [
    [1, 2],
    [undefined, undefined],
    [null, ''],
    ['', ''],
    ['a', undefined],
  ]
  for (const [one, other] of same) expect(tool.isSameId(one, other), `${one} ${other}`).toBe(true)
  for (const [one, other] of others) expect(tool.isSameId(one, other), `${one} ${other}`).toBe(false)
})

it('a change of the copy does not reach the original', () => {
  const file = new Blob(['a'])
  const form = reactive({ day: new Date(0), lines: [{ batch: { no: 'B1' } }], file, none: null })
  const copy = tool.deepClone(form)
  expect(copy).toEqual({ day: new Date(0), lines: [{ batch: { no: 'B1' } }], file, none: null })
  copy.lines[0].batch.no = 'B2'
  // `setFullYear` changes the date in place, so a shared date would move `form.day` away from 0.
  // The file, in contrast, must be the same object.
  copy.day.setFullYear(2000)
  expect([form.lines[0].batch.no, form.day.getTime(), copy.file === file]).toEqual(['B1', 0, true])
})

describe('lists', () => {
  it('returns the entries that are missing in the first list', () => {
    const second = [{ serialNo: 'c' }, { serialNo: 'a' }, { serialNo: 1 }, { serialNo: 'b' }]
    const first = [{ serialNo: 'a' }, { serialNo: '1' }]
    // Keys are compared as text, so 1 is dropped because of "1". The rest keeps the order of the
    // second list.
    expect(tool.deWeight(first, second, 'serialNo')).toEqual([{ serialNo: 'c' }, { serialNo: 'b' }])
  })

  it('adds each line once, under a key of its own', () => {
    interface Line {
      row_id: string
      batchNo: string
      quantity: number
    }
    const lines: Line[] = [{ row_id: 'first', batchNo: 'B1', quantity: 5 }]
    const picked = [
      { batchNo: 'B1', quantity: 0 },
      { batchNo: 'B2', quantity: 1 },
      { batchNo: 'B2', quantity: 2 },
      { row_id: 'first', batchNo: 'B3', quantity: 3 },
    ]
    // B1 is already in the form and keeps quantity 5. The second B2 is dropped because the first
    // one has taken the key.
    tool.addLines(lines, picked, line => line.batchNo)
    expect(lines.map(({ batchNo, quantity }) => [batchNo, quantity])).toEqual([
      ['B1', 5],
      ['B2', 1],
      ['B3', 3],
    ])
    // The picked line B3 brings the `row_id` "first", which is in use; `addLines` overwrites it
    // with a new one.
    expect(new Set(lines.map(line => line.row_id)).size).toBe(3)
    expect(lines[1].row_id).toMatch(/^[\da-zA-Z]{5}$/)
  })

  it('flattens a tree', () => {
    interface Node {
      id: number
      children?: Node[] | null
    }
    const tree: Node[] = [
      {
        id: 1,
        children: [
          { id: 2, children: [{ id: 3 }] },
          { id: 4, children: null },
        ],
      },
      { id: 5 },
    ]
    expect(tool.treeToArray(tree).map(node => node.id)).toEqual([1, 2, 3, 4, 5])
  })
})

it.each([
  ['1.2*0.8*2', true],
  ['1.2 * 3', true],
  ['12', false],
  ['2*', false],
  ['2**3', false],
  ['a*2', false],
  [12, false],
])('cubicMeterRule(%j) is %s', (text, expected) => expect(tool.cubicMeterRule(text)).toBe(expected))

it('writes query parameters', () => {
  // An empty text stays as "all=", while null and undefined drop the whole parameter.
  expect(tool.splicingUrlParams({ code: 'A&B+1', page: 0, all: '', none: null, missing: undefined })).toBe(
    'code=A%26B%2B1&page=0&all=',
  )
  expect(tool.packageParams({ ticket: 'ab', name: '', page: 0 })).toBe('?ticket=ab')
  // A record whose fields are all dropped still gives "?". Only a record without fields, or none,
  // gives an empty text.
  expect([tool.packageParams({ ticket: '' }), tool.packageParams({}), tool.packageParams(null)]).toEqual(['?', '', ''])
})

it('fills a form from a record', () => {
  const data = { qty: '5', unit: null, userId: 7, userName: '张三', more: 1 }
  const columns = [
    { prop: 'qty', type: 'number' },
    { prop: 'unit', value: '件' },
    { prop: 'userId', external: true, fillField: 'userName', fillFields: ['phone'] },
  ]
  // "5" becomes a number by its type, and the null unit takes its default. `phone` is missing in
  // the record and becomes empty, and `more` has no column and is left out.
  expect(tool.setForm(data, columns)).toEqual({ qty: 5, unit: '件', userId: 7, userName: '张三', phone: '' })
  // Without columns there are no types or defaults, so "5" stays text and null becomes an empty
  // text.
  expect(tool.setForm(data)).toEqual({ ...data, unit: '' })

  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(tool.setForm(null)).toBeUndefined()
  expect(log).toHaveBeenCalledWith('setForm方法传入data数据类型错误')
})
