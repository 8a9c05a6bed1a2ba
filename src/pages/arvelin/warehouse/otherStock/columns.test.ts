/*
 * Checks the validation rules in the column definitions without showing a form. Each case builds a
 * row, passes it with the columns to `firstFault` and compares the message, where undefined means
 * that the row is accepted. The order of columns and rules matters, since only the first fault is
 * reported.
 */
import { expect, test } from 'vitest'
import { firstFault, type FormColumn } from '@/components/form/formColumn'
import { emptyPlace } from '@/components/places'
import { baseFormColumn } from './baseForm'
import * as stockIn from './stockInColumns'
import * as stockOut from './stockOutColumns'

const place = { ...emptyPlace(), factoryCode: 'F1', warehouseCode: 'W1' }
const stockInRow = { ...place, materialNo: 'M1', applyQuantity: '2' }
const stockOutRow = { ...place, materialNo: 'M1', stockOutQuantity: 5, availableQuantity: 5 }
/**
 * Text "0.3" against the number 0.3 must not count as excess. The quantity has to pass, or its
 * message would come before that of the packs.
 */
const batch = { quantity: '0.3', availableQuantity: 0.3 }

/**
 * The cast lets a case give only the fields it is about, even an empty row.
 */
const fault = <Row>(columns: FormColumn<Row>[], row: object) => firstFault(columns, [row as Row])?.message

// With 5 available, "5.1" is refused and 5 is accepted. The last case exceeds the pack limit but
// passes, because that column is hidden for materials that are not weighed.
test.each<[string, () => string | undefined, string | undefined]>([
  ['a head without anything', () => fault(baseFormColumn.OTHER_IN, {}), '请选择工厂'],
  ['a head with its factory alone', () => fault(baseFormColumn.OTHER_OUT, { factoryCode: 'F1' }), undefined],

  ['a material with nothing', () => fault(stockIn.materialFormColumn(true), {}), '请选择工厂'],
  ['no warehouse', () => fault(stockIn.materialFormColumn(true), { ...stockInRow, warehouseCode: '' }), '请选择仓库'],
  ['nothing taken in', () => fault(stockIn.materialFormColumn(true), { ...stockInRow, applyQuantity: '0' }), '请填写入库数量'],
  ['taken in', () => fault(stockIn.materialFormColumn(false), stockInRow), undefined],

  [
    'nothing taken out',
    () => fault(stockOut.materialFormColumn(false), { ...stockOutRow, stockOutQuantity: '' }),
    '请填写出库数量',
  ],
  [
    'too much',
    () => fault(stockOut.materialFormColumn(false), { ...stockOutRow, stockOutQuantity: '5.1' }),
    '出库数量不能大于可用库存',
  ],
  ['all there is', () => fault(stockOut.materialFormColumn(false), stockOutRow), undefined],

  ['a batch without a quantity', () => fault(stockOut.batchNoListColumn(true), {}), '请输入出库数量'],
  ['too much of a batch', () => fault(stockOut.batchNoListColumn(true), { ...batch, quantity: 1 }), '出库数量不能大于可用库存'],
  [
    'too many packs',
    () => fault(stockOut.batchNoListColumn(true), { ...batch, stockUnitNum: '9999999999.999999' }),
    '出库包数不能大于9999999999.999998',
  ],
  ['packs where there are none', () => fault(stockOut.batchNoListColumn(false), { ...batch, stockUnitNum: 1e10 }), undefined],
])('%s', (_, getFault, message) => expect(getFault()).toBe(message))

// The first row lacks its quantity and the second its warehouse. The warehouse column stands
// before the quantity column, so the second row is reported first.
test('a column is checked in all rows before the next one', () => {
  const rows = [
    { ...stockInRow, applyQuantity: '' },
    { ...stockInRow, materialNo: 'M2', warehouseCode: '' },
  ]
  expect(firstFault(stockIn.materialFormColumn(false), rows)).toEqual({ row: rows[1], message: '请选择仓库' })
})
