/*
 * Checks the calculations of a purchase order, from the price of a single line to the body that is
 * sent. The first tests call the plain functions on a line, which change it in place, so later
 * expectations in a test build on earlier steps. The tests with `useOrderPrices` add what a line
 * must remember: whether its price was stored, typed or taken from the list, and for which unit.
 * They put the price list in directly or let a mocked request deliver it late.
 */
import { expect, test, vi } from 'vitest'
import { waitForReply } from '@/kit/reply'
import { priceOf } from '../money'
import { service } from '../service'
import {
  updateFigures,
  resetLine,
  applyAuxiliary,
  applyDiscount,
  applyDiscountPrice,
  applyFactor,
  applyPrice,
  applyUnit,
} from './lineFigures'
import { lineFaults, newHead, newLine, orderBody, orderTotals, withRates } from './order'
import type { OrderedMaterial, OrderFormLine } from './records'
import { useOrderPrices } from './useOrderPrices'

/**
 * Amounts are rounded to 2 places and prices to 4, which the expected numbers below depend on.
 */
const currency = { currencyCode: 'CNY', moneyDecimal: 2, unitDecimal: 4 }
const bolt: OrderedMaterial = { itemCode: 'M1', unitCode: '件', unitName: '件', unitMeasure: 0 }
const head = { ...newHead(), taxRate: 13, planArrivalDate: '2026-12-28' }
/**
 * The fields are laid over the finished line without recalculating it. Quantities and amounts may
 * therefore disagree until one of the update functions has run.
 */
const line = (fields: Partial<OrderFormLine> = {}, price = 0): OrderFormLine => ({
  ...newLine(bolt, head, price, currency),
  ...fields,
})

test('a price comes from the price list, and only without a list from the latest purchase', () => {
  const list = (purchasePrice: number | string, itemCode = 'M1') => [{ itemCode, purchasePrice }]
  // In the second case the supplier's list exists but lacks the material: the price is 0, and the
  // 4 of the latest purchase must not step in. The third case shows that an empty list counts as
  // none, and that a price given as text is returned as text.
  const cases: [Parameters<typeof priceOf>[0], unknown][] = [
    [{ purchasePriceDetailForms: list(3), newestPriceItemList: list(4) }, 3],
    [{ purchasePriceDetailForms: list(3, 'M2'), newestPriceItemList: list(4) }, 0],
    [{ purchasePriceDetailForms: [], newestPriceItemList: list('4.5') }, '4.5'],
    [{}, 0],
  ]
  for (const [lists, price] of cases) expect(priceOf(lists, 'M1')).toBe(price)
})

test('a new line takes over the price of its material, and the tax rate and date of the head', () => {
  // The exact halves show the direction of rounding: 1.125 becomes 1.13, but -1.125 becomes -1.12,
  // so halves go up and not away from zero.
  const amounts = [1, -1, undefined].map(
    convertOrderQuantity => newLine({ ...bolt, convertOrderQuantity }, head, 1.125, currency).purchaseAmount,
  )
  expect(amounts).toEqual([1.13, -1.12, 0])
  // The id of the material must not become the id of the line, and a date of the material's own
  // takes precedence over that of the head.
  expect(newLine({ ...bolt, id: 'item-1', planArrivalDate: '2026-12-30' }, head, 2, currency)).toMatchObject({
    id: undefined,
    taxRate: 13,
    planArrivalDate: '2026-12-30',
    purchasePrice: 2,
    discountPrice: 2,
    convertCoefficient: 1,
    auxiliaryFixedUnit: null,
  })
})

test('the rates of a stored line are converted into numbers, and missing ones stay missing', () => {
  expect(withRates({ taxRate: '13%', discountRate: '90.000000' })).toEqual({ taxRate: 13, discountRate: 90 })
  // A rate of 0 is a real value and has to survive. `toEqual` ignores keys that are undefined, so
  // a missing discount may be absent or undefined here.
  expect(withRates({ taxRate: 0 })).toEqual({ taxRate: 0 })
})

test('quantities, prices and amounts are updated together', () => {
  const boxed = { unitMeasure: 0, auxiliaryUnitCode: '托', auxiliaryUnitMeasure: 2, coefficient: '0.01' }
  // 12 pieces at 0.01 pallets each give 0.12 pallets, and 12 × 0.35 gives 4.2.
  const changedLine = line({ ...boxed, convertOrderQuantity: '12' })
  applyPrice(changedLine, 0.35, currency)
  expect(changedLine).toMatchObject({ orderQuantity: 12, auxiliaryOrderQuantity: 0.12, discountPrice: 0.35, purchaseAmount: 4.2 })

  // A box of ten costs ten times as much.
  applyUnit(changedLine, '箱')
  applyPrice(changedLine, 0.35, currency)
  // Until the coefficient of the new unit is typed, neither the main quantity nor a price can be
  // derived, so the amount is 0. The 12 in the purchase quantity stays and now counts boxes.
  expect(changedLine).toMatchObject({ convertCoefficient: '', orderQuantity: '', purchaseAmount: 0 })
  changedLine.convertCoefficient = '10'
  applyPrice(changedLine, 0.35, currency)
  // With 10 pieces in a box, 12 boxes are 120 pieces or 1.2 pallets, and the price is 0.35 × 10 =
  // 3.5.
  expect(changedLine).toMatchObject({ orderQuantity: 120, auxiliaryOrderQuantity: 1.2, discountPrice: 3.5, purchaseAmount: 42 })

  // The number of pallets can be typed, and a new price does not change it.
  changedLine.auxiliaryOrderQuantity = '2'
  changedLine.discountRate = '90'
  applyDiscount(changedLine, currency)
  // The discount gives 3.5 × 0.9 = 3.15, and 12 × 3.15 = 37.8. The typed 2 stays, although 120
  // pieces would make 1.2 pallets, because the main quantity has not changed.
  expect(changedLine).toMatchObject({ discountPrice: 3.15, purchaseAmount: 37.8, auxiliaryOrderQuantity: '2' })
  changedLine.discountPrice = '2.8'
  applyDiscountPrice(changedLine, currency)
  // The other direction: 2.8 of 3.5 is 80 %, and the list price stays as it was.
  expect(changedLine).toMatchObject({ discountRate: 80, purchasePrice: 3.5, purchaseAmount: 33.6 })
  changedLine.discountRate = ''
  applyDiscount(changedLine, currency)
  expect(changedLine).toMatchObject({ discountRate: 100, discountPrice: 3.5, purchaseAmount: 42 })

  resetLine(changedLine)
  expect(changedLine).toMatchObject({
    convertOrderQuantity: '',
    purchasePrice: 0,
    discountPrice: 0,
    discountRate: 100,
    purchaseAmount: 0,
  })
})

/** Types the coefficient of a line. */
function changeFactor(prices: ReturnType<typeof useOrderPrices>, orderLine: OrderFormLine, factor: number | '') {
  orderLine.convertCoefficient = factor
  prices.changeFactor(orderLine)
}

const stored = { id: 'd1', vendorMaterialSpec: '' }
/**
 * The quantities agree, as 6 × 12.5 = 75. The line thus starts like one that was already
 * calculated.
 */
const boxes = { convertOrderUnitCode: '箱', convertCoefficient: 12.5, convertOrderQuantity: 6, orderQuantity: 75 }
/**
 * In `steps`, a text selects a unit and a number types a coefficient. `expected` holds the price
 * and the amount after the last step.
 */
type UnitChange = [
  what: string,
  fields: Partial<OrderFormLine>,
  listPrice: number,
  steps: (string | number)[],
  expected: number[],
]
// A stored price is kept per main unit: 87.5 / 12.5 = 7, so a coefficient of 125 gives 875 and
// 12.5 gives 87.5 again, whatever the list says. A price typed for a box stays 58 while the
// coefficient changes, and is divided by the last valid one, 10 and not 0, on the way back to
// pieces: 5.8. In the last case, 0.01234 × 1000 = 12.34 shows that the price per main unit is not
// rounded first; with 0.0123 it would be 12.3.
test.each<UnitChange>([
  ['what was agreed', { ...stored, convertOrderQuantity: 100, purchasePrice: 5, discountPrice: 5 }, 5.62, ['箱', '件'], [5, 500]],
  ['the same for a box', { ...stored, ...boxes, purchasePrice: 87.5, discountPrice: 87.5 }, 8, [125, 12.5], [87.5, 525]],
  [
    'what was typed',
    { convertOrderQuantity: 10, purchasePrice: 2000, discountPrice: '1234.56' },
    2000,
    ['箱', '件'],
    [1234.56, 12345.6],
  ],
  [
    'what was typed for a box before it was stored',
    { ...stored, ...boxes, purchasePrice: 0, discountPrice: 60 },
    0,
    [10],
    [60, 360],
  ],
  ['what was typed for a box', { ...boxes, purchasePrice: 70.25, discountPrice: '58' }, 5.62, [125, 12.5], [58, 348]],
  ['its part of a box as it was counted last', { ...boxes, discountPrice: '58' }, 5.62, [10, 0, '件'], [5.8, 34.8]],
  ['what the supplier asks where it had no price', { ...stored, ...boxes }, 5, [10], [50, 300]],
  ['that also where it was not in boxes yet', { ...stored, convertOrderQuantity: 6 }, 5, ['箱', 10], [50, 300]],
  [
    'what the supplier asks',
    { convertOrderQuantity: 2, discountPrice: 0.01234 },
    0.01234,
    ['箱', '件', '箱', 1000],
    [12.34, 24.68],
  ],
])('the price of a line whose unit has changed is %s', (_, fields, listPrice, steps, [discountPrice, purchaseAmount]) => {
  const orderLine = line(fields)
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  if (orderLine.id) prices.begin()
  prices.priceLists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: listPrice }] }
  // A price written as text in the table stands for one that the user has typed, and only such a
  // price is reported as a change.
  if (typeof orderLine.discountPrice === 'string') prices.changePrice(orderLine)
  for (const step of steps) {
    if (typeof step === 'string') prices.changeUnit(orderLine, step)
    else changeFactor(prices, orderLine, step)
  }
  expect(orderLine).toMatchObject({ discountPrice, purchaseAmount })
})

test('a typed discount applies to the list price, not to the stored price', () => {
  const orderLine = line({ ...stored, convertOrderQuantity: 100, discountPrice: 5 })
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  prices.begin()
  prices.priceLists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5.62 }] }
  prices.changeUnit(orderLine, '箱')
  changeFactor(prices, orderLine, 12)
  // Both prices follow the coefficient separately: 5.62 × 12 = 67.44 from the list, and 5 × 12 =
  // 60 from the stored price.
  expect(orderLine).toMatchObject({ purchasePrice: 67.44, discountPrice: 60 })
  orderLine.discountRate = '90'
  prices.changeDiscount(orderLine)
  changeFactor(prices, orderLine, 10)
  // After the discount was typed, the stored 5 no longer counts: 5.62 × 10 × 0.9 = 50.58, where
  // the stored price would give 45.
  expect(orderLine).toMatchObject({ discountRate: '90', discountPrice: 50.58 })
})

// The list price is 5, so a typed 4.5 turns into a discount of 90. A typed 0 is a decision and is
// kept, while an emptied field lets the list apply again. The stored 4.8 keeps its discount of
// 100; measured against the new list price it would be 96.
test.each<[what: string, fields: Partial<OrderFormLine>, typedPrices: string[], expected: [price: number, discount: number]]>([
  ['what was typed', {}, ['4.5'], [4.5, 90]],
  ['nothing where somebody has typed so', {}, ['58', '0'], [0, 0]],
  ['what he asks where that was emptied again', {}, ['58', ''], [5, 100]],
  ['what was agreed', { ...stored, purchasePrice: 4.8, discountPrice: 4.8 }, [], [4.8, 100]],
  ['nothing where it was stored so', stored, [], [0, 100]],
])(
  'after a late price list of the supplier has arrived, the price of a line is %s',
  async (_, fields, typedPrices, [discountPrice, discountRate]) => {
    const list = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5 }] }
    vi.spyOn(service, 'getPrice').mockResolvedValueOnce({ code: 200, msg: '', data: list })
    const orderLine = line({ vendorMaterialSpec: '', convertOrderQuantity: 10, ...fields })
    const prices = useOrderPrices({ head: { ...head, vendorCode: 'GYS-01' }, lines: [orderLine] }, () => currency)
    prices.begin()
    // The mocked reply can arrive at the `await` below at the earliest, so these prices are typed
    // before the list is there.
    for (const price of typedPrices) {
      orderLine.discountPrice = price
      prices.changePrice(orderLine)
    }
    await waitForReply(prices.priceLists)
    expect(orderLine).toMatchObject({ discountPrice, discountRate })
  },
)

test('an order that is reloaded after a change of the supplier still waits for the new prices', () => {
  const orderLine = line({ ...stored, purchasePrice: 5, discountPrice: 5 })
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  prices.begin()
  expect(prices.neededPrices.isNeeded).toBe(false)
  prices.renew()
  // Beginning again must not cancel the need for prices that `renew` has caused.
  prices.begin()
  expect(prices.neededPrices.isNeeded).toBe(true)
})

test('a line changed to boxes keeps its price per main unit after the order is reloaded', () => {
  const orderLine = line({ ...stored, convertOrderQuantity: 10, purchasePrice: 4.8, discountPrice: 4.8 })
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  prices.begin()
  prices.changeUnit(orderLine, '箱')
  changeFactor(prices, orderLine, 12)
  // Begins a second time while the line costs 4.8 × 12 = 57.6 for a box. The next coefficient must
  // give 4.8 × 10 = 48; a price that stayed at 57.6 would have been mistaken for one agreed for
  // the box.
  prices.begin()
  changeFactor(prices, orderLine, 10)
  expect(orderLine).toMatchObject({ discountPrice: 48, purchaseAmount: 480 })
})

test('the price of a box follows its coefficient', () => {
  const orderLine = line({ ...boxes, convertCoefficient: 10 })
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  prices.priceLists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5 }] }
  // Goes through an empty coefficient on purpose: the price must recover from it as 5 × 12 = 60,
  // with the discount still at 100.
  for (const factor of [10, '', 12] as const) changeFactor(prices, orderLine, factor)
  expect(orderLine).toMatchObject({ purchasePrice: 60, discountPrice: 60, discountRate: 100 })
})

test('without a price list, a line keeps its price per main unit in every unit', () => {
  const orderLine = line({ convertOrderQuantity: 10, discountPrice: '5' })
  const prices = useOrderPrices({ head, lines: [orderLine] }, () => currency)
  prices.changePrice(orderLine)
  prices.changeUnit(orderLine, '箱')
  for (const [factor, price] of [
    [12, 60],
    [10, 50],
  ]) {
    changeFactor(prices, orderLine, factor)
    expect(orderLine).toMatchObject({ discountPrice: price, purchaseAmount: 10 * price })
  }
  // No coefficient is typed for this unit. The price of 5 per piece must still be there after the
  // return to the main unit.
  prices.changeUnit(orderLine, '盒')
  prices.changeUnit(orderLine, '件')
  expect(orderLine).toMatchObject({ discountPrice: 5, purchaseAmount: 50 })

  // A price typed for a box does not depend on its content.
  prices.changeUnit(orderLine, '箱')
  orderLine.discountPrice = '58'
  prices.changePrice(orderLine)
  // The 58 was typed before the content of the box was known, so the coefficient leaves it alone.
  // It only serves to work out 58 / 10 = 5.8 for a single piece.
  changeFactor(prices, orderLine, 10)
  expect(orderLine.discountPrice).toBe(58)
  prices.changeUnit(orderLine, '件')
  expect(orderLine.discountPrice).toBe(5.8)

  prices.changeUnit(orderLine, '箱')
  changeFactor(prices, orderLine, 10)
  // A typed 0 is a price too, and the earlier 5.8 must not come back with the main unit.
  orderLine.discountPrice = '0'
  prices.changePrice(orderLine)
  prices.changeUnit(orderLine, '件')
  expect(orderLine.discountPrice).toBe(0)
})

test('only quantities in the main unit are rounded', () => {
  // In the main unit 2.345 becomes 2, as `unitMeasure` is 0, and without known places it is left
  // as typed. In boxes the purchase quantity stays 2.345, but the main quantity of 28.14 is
  // rounded to 28.
  const cases: [Partial<OrderFormLine>, purchased: number, main: number][] = [
    [{}, 2, 2],
    [{ unitMeasure: null }, 2.345, 2.345],
    [{ convertOrderUnitCode: '箱', convertCoefficient: 12 }, 2.345, 28],
  ]
  for (const [fields, convertOrderQuantity, orderQuantity] of cases) {
    const changedLine = line({ ...fields, convertOrderQuantity: '2.345' })
    updateFigures(changedLine, currency)
    expect(changedLine).toMatchObject({ convertOrderQuantity, orderQuantity })
  }
})

test.each(['1', 1])(
  'steel that is stored in kilograms can be ordered in sheets, with a relation that is fixed by %j',
  auxiliaryFixedUnit => {
    const sheets = { auxiliaryUnitCode: '张', auxiliaryUnitMeasure: 0, coefficient: '0.300000' }
    const changedLine = line({ unitMeasure: 2, ...sheets, auxiliaryFixedUnit, auxiliaryOrderQuantity: '20', discountPrice: 3 })
    applyAuxiliary(changedLine, currency)
    // 20 / 0.3 is rounded to 66.67, and 66.67 × 3 = 200.01. The auxiliary quantity must remain the
    // typed text and not be calculated back from the rounded main quantity.
    const expectedFigures = { orderQuantity: 66.67, auxiliaryOrderQuantity: '20', purchaseAmount: 200.01 }
    expect(changedLine).toMatchObject({ convertOrderQuantity: 66.67, ...expectedFigures })
    // A price that arrives later does not change the typed quantity.
    applyPrice(changedLine, 3, currency)
    expect(changedLine).toMatchObject(expectedFigures)

    // The coefficient of the new unit is typed last.
    applyUnit(changedLine, '捆')
    Object.assign(changedLine, { convertOrderQuantity: '', auxiliaryOrderQuantity: '20' })
    applyAuxiliary(changedLine, currency)
    changedLine.convertCoefficient = '30'
    // The purchase quantity is still missing here and is derived as 66.67 / 30 = 2.22233333, with
    // 8 places, so that the amount at 90 a bundle is again 200.01.
    applyFactor(changedLine)
    applyPrice(changedLine, 3, currency)
    expect(changedLine).toMatchObject({ convertOrderQuantity: 2.22233333, ...expectedFigures })

    // Without a fixed relation, the other quantities are kept.
    const unrelatedLine = line({
      ...sheets,
      auxiliaryFixedUnit: '0',
      auxiliaryOrderQuantity: '20',
      convertOrderQuantity: 5,
      orderQuantity: 5,
    })
    applyAuxiliary(unrelatedLine, currency)
    expect(unrelatedLine).toMatchObject({ orderQuantity: 5, auxiliaryOrderQuantity: '20' })
    // Without a coefficient the main quantity follows the typed 6, while the auxiliary quantity
    // cannot be derived and stays.
    Object.assign(unrelatedLine, { coefficient: null, convertOrderQuantity: '6' })
    updateFigures(unrelatedLine, currency)
    expect(unrelatedLine).toMatchObject({ orderQuantity: 6, auxiliaryOrderQuantity: '20' })
  },
)

test('all faults of the lines are reported', () => {
  const good = line({ convertOrderQuantity: 1, orderQuantity: 1 })
  // The second line lacks both quantities and the date, and the third has a coefficient of 0,
  // which is reported like an empty one. Rows are counted from 1.
  const faults = lineFaults([good, line({ planArrivalDate: '' }), line({ ...good, convertCoefficient: 0 })])
  expect(faults.map(({ text }) => text)).toEqual([
    '行[2]采购数量不能为零',
    '行[2]采购数量(主)不能为零',
    '行[2]计划到货日期不能为空',
    '行[3]转换系数不能为空',
  ])
})

test('an order is sent with exact totals, and with an approval only if one is required', () => {
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, which `toEqual` would refuse. The
  // empty entry counts as 0.
  const lines = [0.1, 0.2, ''].map(purchaseAmount => line({ purchaseAmount, convertOrderQuantity: purchaseAmount }))
  expect(orderTotals(lines)).toEqual({
    convertOrderQuantity: 0.3,
    orderQuantity: 0,
    auxiliaryOrderQuantity: 0,
    purchaseAmount: 0.3,
  })

  const approval = { processId: 'p1', processName: '审批', submitRemark: '', ccUserList: ['b', 'a'] }
  const created = orderBody({ head, lines }, 'newing')
  expect(created).toMatchObject({ orderType: 'newing', vendorCode: '', purchaseAmount: 0.3 })
  // An order without an id or an approval must leave these two fields out altogether, not send
  // them empty.
  for (const field of ['status', 'requiredApproval']) expect(created).not.toHaveProperty(field)
  // The status passed as an argument replaces the one in the head, and the approval flag is sent
  // as text.
  expect(orderBody({ head: { ...head, id: 'o1', status: 'newing' }, lines }, 'checking', approval)).toMatchObject({
    status: 'checking',
    orderType: 'checking',
    requiredApproval: 'true',
    ...approval,
  })
})
