/*
 * Checks the validation of table cells, from the rules of a single column up to the keys of the
 * error record. The tests pass rows and columns to `validateCellForm` and compare its messages,
 * whose order follows the checks within a rule and the rules within a column.
 */
import { expect, it } from 'vitest'
import { validateCellForm, type CellColumn, type CellRule } from './cellForm'

interface Row {
  qty?: unknown
  stock?: number
  customIndex?: number
  $index?: number
}
const column = (...rules: CellRule<Row>[]): CellColumn<Row>[] => [{ prop: 'qty', label: '数量', rules }]
const bounds = { maxlength: 3, minimum: 2, maximum: 50 }

// A value can break several bounds at once: "1000" has 4 characters, more than 3, and is above 50.
// Bounds of 0 check nothing, so -5 passes.
it.each<[unknown, CellRule<Row>, string[]]>([
  ['', { required: true }, ['请输入数量']],
  [false, { required: true, errorMessage: '必填' }, ['必填']],
  [[], { required: true }, ['请输入数量']],
  [0, { required: true }, []],
  ['', bounds, []],
  [0, bounds, ['输入值最小为2']],
  ['12', bounds, []],
  ['1000', bounds, ['输入值最大长度为3', '输入值最大为50']],
  [-5, { maxlength: 0, minimum: 0, maximum: 0 }, []],
])('value %j with %j gives %j', async (qty, rule, messages) => {
  const errors = await validateCellForm([{ qty }], column(rule))
  expect((errors['list.0.qty'] ?? []).map(({ message }) => message)).toEqual(messages)
})

it('names a row by its own index, else by its position', async () => {
  const rows = [{ customIndex: 3, $index: 7 }, { customIndex: 0 }, { $index: 5 }, {}, { qty: 1 }]
  const errors = await validateCellForm<Row>(rows, [
    ...column({ required: true }),
    { prop: 'stock', hide: true, rules: [{ required: true }] },
  ])
  // Five rows give three keys. The first row uses 3 before its `$index` 7, and the empty row at
  // position 3 writes to the same key. An index of 0 counts, and the hidden column reports
  // nothing.
  expect(Object.keys(errors).sort()).toEqual(['list.0.qty', 'list.3.qty', 'list.5.qty'])
  expect(errors['list.0.qty']).toEqual([{ field: 'list.0.qty', message: '请输入数量' }])
})

it('a custom check replaces the others, and an error in it makes the value invalid', async () => {
  const check: CellRule<Row> = {
    required: true,
    validateFunction: (_rule, value, row, callback) =>
      callback(Number(value) > row.stock! ? '出库数量不能大于可用库存' : undefined),
  }
  const broken: CellRule<Row> = {
    validateFunction: () => {
      throw new Error('broken')
    },
  }
  // The quantity is missing, yet `required` is not applied, and NaN > 1 is false.
  expect(await validateCellForm([{ stock: 1 }], column(check))).toEqual({})
  expect(await validateCellForm([{ qty: 2, stock: 1 }], column(check, broken))).toEqual({
    'list.0.qty': [
      { field: 'list.0.qty', message: '出库数量不能大于可用库存' },
      { field: 'list.0.qty', message: 'broken' },
    ],
  })
})
