/*
 * Checks the exact message of `linesFault` for valid, excessive and missing quantities.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { linesFault } from './rules'

/**
 * By default a line has a warehouse and 5 to return, so a case names only what differs. An empty
 * `applyQuantity` is one not yet entered.
 */
const line = (applyQuantity: number | string, warehouseCode = 'W1', ableApplyQuantity: number | string = 5) => ({
  ...emptyPlace(),
  row_id: '',
  sourceDetailId: '',
  materialNo: '',
  applyQuantity,
  warehouseCode,
  ableApplyQuantity,
})

test.each([
  ['all that may go back', [line('5.000000')], ''],
  ['more than that', [line(5), line('5.5')], '行[2]申请退料数量不可大于可退料数量'],
  ['nothing, to nowhere', [line(0, ''), line('')], '行[1]仓库不可为空,行[1]申请退料数量必须大于0,行[2]申请退料数量必须大于0'],
  ['fractions that add up', [line(0.3, 'W1', '0.300000')], ''],
])('checks a return of %s', (_, lines, fault) => {
  expect(linesFault(lines)).toBe(fault)
})
