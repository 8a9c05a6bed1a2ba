/*
 * Checks the validation messages for ordered goods and the rounding of their amounts, without a
 * screen. Each row of the first table changes a line that is valid by default, and names the
 * messages expected in their order. The limits and the industry kept in storage decide which rules
 * apply.
 */
import { expect, test } from 'vitest'
import { orderedLines } from '@/business/sales/deliveries/lines/newLines'
import type { DeliveryLine } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { storage } from '@/kit/storage'
import { faultsOf } from './rules'
import { placesOf } from './useOrderedDelivery'

/**
 * Quantity and stock are equal but written differently, '6' and '6.000000', so the default also
 * shows that numbers are compared by value and that the full stock may leave.
 */
const line = (fields: Partial<DeliveryLine> = {}): DeliveryLine => ({
  omProductmodel: 'M-1',
  omProductname: '薄膜',
  omDeliverquantity: '6',
  omDeliverstock: 'CK01',
  stockNum: '6.000000',
  waitDeliverQuantity: 10,
  ...fields,
})
/**
 * `free` switches both limits off and `strict` both on, while `stockFree` checks the stock without
 * requiring a warehouse.
 */
const [free, strict] = [false, true].map(on => ({ checkAvailable: on, requiredStock: on }))
const stockFree = { checkAvailable: true, requiredStock: false }
const [noWarehouse, noQuantity, overWaiting] = ['发货仓库不能为空', '本次发货数量不能为零', '本次发货数量不能超过待发货数量']
const overBoth = '本次发货数量不能超过可用库存和待发货数量中的最小值'

// In the row "no warehouse", the first line lacks a quantity and the second a warehouse. Only the
// warehouse is reported, because the order of the rules counts before the order of the lines.
test.each<[string, string[], DeliveryLine[], typeof free, { day?: string; isInspected?: boolean; subIndustry?: string }?]>([
  ['all right', [], [line()], strict],
  ['nothing ticked', ['请选择需发货的产品'], [], free],
  ['nothing ticked, but to be inspected', ['请选择需发货的产品'], [], strict, { isInspected: true }],
  [
    'inspected where nobody knows',
    ['需要质量检测时发货仓库不能为空'],
    [line({ omDeliverstock: '' })],
    strict,
    { isInspected: true },
  ],
  ['no warehouse', [noWarehouse], [line({ omDeliverquantity: 0 }), line({ omDeliverstock: undefined })], strict],
  ['no warehouse needed', [], [line({ omDeliverstock: undefined })], free],
  ['none, with a warehouse', [noQuantity], [line({ omDeliverquantity: 0 })], strict],
  ['emptied', [noQuantity], [line({ omDeliverquantity: '' })], free],
  ['no price', ['单价不能为空'], [line({ omTaxUnitPrice: '' })], free],
  ['more than waits, and no day', ['请选择要求发货日期', overWaiting], [line({ omDeliverquantity: 12 })], free, { day: '' }],
  ['more than there is', [overBoth], [line({ omDeliverquantity: 7 })], stockFree],
  ['more than there is, where nobody looks', [], [line({ omDeliverquantity: 7 })], free],
  ['what is still looked up', [], [line({ stockNum: undefined })], stockFree],
  ['what could not be looked up', ['未查到可用库存，请重新选择发货仓库'], [line({ stockNum: null })], stockFree],
  ['less than there is, but more than waits', [overBoth], [line({ omDeliverquantity: 12, stockNum: 20 })], stockFree],
  ['weighed goods', [], [line({ omDeliverquantity: 7 })], stockFree, { subIndustry: 'B' }],
  ['too many weighed goods', [overWaiting], [line({ omDeliverquantity: 10.5 })], stockFree, { subIndustry: 'B' }],
])('%s', (_, faults, lines, limits, { day = '2026-12-20', isInspected = false, subIndustry = 'A' } = {}) => {
  // Has to be stored before `faultsOf` runs, which reads the industry to decide whether the stock
  // limits the goods.
  storage.set('userInfo', { tenantVO: { subIndustryItem: subIndustry } })
  const head = { omDeliverdate: day, omIsinspection: isInspected }
  expect(faultsOf({ lines, head, limits }).map(({ text }) => text)).toEqual(faults)
})

test.each([
  [0, 11.865],
  ['2', 11.87],
])('amounts are rounded to the decimal places of their order, where 0 may mean that none are set: %j', (moneyDecimal, amount) => {
  // 30 × 0.3955 is 11.865. Two places give 11.87, and 0 is replaced by 6 places, which keep the
  // value. Rounding the price to 0.40 first would give 12.
  const orderedLine = line({ waitDeliverQuantity: 30, omTaxrate: 13, omTaxUnitPrice: '0.395500', moneyDecimal })
  expect(orderedLines([orderedLine], arvelinDeliveries, free, placesOf)).toMatchObject([{ omTaxDeliverAmount: amount }])
})
