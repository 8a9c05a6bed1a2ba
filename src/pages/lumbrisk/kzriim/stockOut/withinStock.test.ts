/*
 * Lists typed stock-out quantities with the quantities and the message expected for each.
 */
import { expect, test } from 'vitest'
import { shownToast } from '@/kit/notices/toast'
import { withinStock } from './withinStock'

/**
 * The factor 0.6 reckons 5 to 3 and 10 to 6, so the expected 2.5 and 5.5 can only be the counted
 * auxiliary quantities of `known`.
 */
const units = { unitMeasure: 0, auxiliaryUnitCode: 'BOX', auxiliaryUnitMeasure: 1, coefficient: 0.6 }
const known = { availableQuantity: 10, auxiliaryStockQuantity: 5.5, waitOutQuantity: 5, waitOutAuxiliaryQuantity: 2.5 }

test.each<[name: string, typed: unknown, limits: object, quantity: unknown, auxiliary: unknown, told?: string]>([
  ['a part', '4', known, 4, 2.4],
  ['all that is asked for', '5', known, 5, 2.5],
  ['all that is there', 10, { ...known, waitOutQuantity: 20 }, 10, 5.5],
  ['more than is there', 11, known, '', '', '本次出库数量不可大于批次的可出库库存数量'],
  ['more than is asked for', 6, known, '', '', '本次出库数量不可大于批次的需出库数量'],
  ['before the stock is known', 4, { waitOutQuantity: 5 }, 4, 2.4],
  ['nothing', '', known, '', ''],
])('%s is typed', (_, typed, limits, quantity, auxiliaryQuantity, told = '') => {
  // The toast text outlives a row: uncleared, a row that expects no message would read the one
  // before.
  shownToast.text = ''
  expect(withinStock.typed(units, typed as string, limits)).toEqual({ quantity, auxiliaryQuantity })
  expect(shownToast.text).toBe(told)
})
