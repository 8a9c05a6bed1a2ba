/*
 * Checks on plain lists how stored settings are merged with the present columns, and how one entry
 * is moved.
 */
import { expect, test } from 'vitest'
import { arrangeColumns, moveEntry } from './columns'

const [code, name, stock] = [
  { label: '编码', prop: 'code' },
  { label: '名称', prop: 'name' },
  { label: '库存', prop: 'stock' },
]

test('stored settings still apply after columns were added or removed', () => {
  const settings = [
    { label: '库存', show: true },
    { label: '旧列', show: true },
    { label: '编码', show: false },
  ]
  // 旧列 matches no column and is dropped. 名称 has no setting, so it is returned last and unchanged.
  expect(arrangeColumns([code, name, stock], settings)).toEqual([{ ...stock, show: true }, { ...code, show: false }, name])
  expect(arrangeColumns([code, name], [])).toEqual([code, name])
})

test.each([
  ['编码', -1, '编码 名称 库存'],
  ['编码', 1, '名称 编码 库存'],
  ['库存', -1, '编码 库存 名称'],
  ['库存', 1, '编码 名称 库存'],
  [undefined, 1, '编码 名称 库存'],
] as const)('%s moved by %i', (label, by, order) => {
  // At the edges `index + by` is -1 or 3, where no entry exists, so the order stays.
  expect(
    moveEntry([code, name, stock], label, by)
      .map(column => column.label)
      .join(' '),
  ).toBe(order)
})
