/*
 * Checks `editionWithinStock` row by row: typed text and limits go in, and the resulting pair of
 * quantities and the toast come out. A refused quantity must empty both fields, and an accepted
 * one must leave the toast text empty.
 */
import { expect, test } from 'vitest'
import type { StockOutType } from '@/business/warehouse/service'
import { shownToast } from '@/kit/notices/toast'
import { editionWithinStock } from './withinStock'

const units = { unitMeasure: 0, auxiliaryUnitCode: 'BOX', auxiliaryUnitMeasure: 1, coefficient: 0.6 }
/**
 * Stored auxiliary amounts differ from calculated ones on purpose: 5 × 0.6 is 3, but issuing all 5
 * requested must give 2.5. Likewise 10 gives 5.5, not 6.
 */
const stock = { availableQuantity: 10, auxiliaryStockQuantity: 5.5, waitOutQuantity: 5, waitOutAuxiliaryQuantity: 2.5 }

test.each<
  [
    name: string,
    typedQuantity: unknown,
    limits: object,
    quantity: unknown,
    auxiliary: unknown,
    message?: string,
    type?: StockOutType,
  ]
>([
  ['a part', '4', stock, 4, 2.4],
  ['all that is asked for', '5', stock, 5, 2.5],
  ['all that is there', 10, { ...stock, waitOutQuantity: 20 }, 10, 5.5],
  ['more than is there', 11, stock, '', '', '本次出库数量不可大于批次的可出库库存数量'],
  ['more than is asked for', 6, stock, '', '', '本次出库数量不可大于批次的需出库数量'],
  [
    'more than a production has asked for',
    52,
    { ...stock, availableQuantity: 52, waitOutQuantity: 50 },
    52,
    5.5,
    '',
    'producePicking',
  ],
  [
    'more than is there, for a production',
    53,
    { ...stock, availableQuantity: 52 },
    '',
    '',
    '本次出库数量不可大于批次的可出库库存数量',
    'producePicking',
  ],
  ['before the stock is known', 4, { waitOutQuantity: 5 }, 4, 2.4],
  ['nothing', '', stock, '', ''],
])('%s is typed', (_, typedQuantity, limits, quantity, auxiliaryQuantity, message = '', type = 'shipment') => {
  // The toast is shared by all rows, so a message from an earlier row would otherwise remain.
  shownToast.text = ''
  expect(editionWithinStock(type).quantitiesOfInput(units, typedQuantity as string, limits)).toEqual({
    quantity,
    auxiliaryQuantity,
  })
  expect(shownToast.text).toBe(message)
})
