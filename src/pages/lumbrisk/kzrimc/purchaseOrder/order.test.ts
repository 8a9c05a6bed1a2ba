/*
 * Checks the arithmetic of purchase order lines: which price applies, how quantities, discount and
 * amount follow one another, and what an order finally carries. The first half calls the functions
 * on plain lines, which they change in place. The middle goes through `useOrderPrices`, with a
 * price list put straight into `lists.data`, a mocked reply that comes late, or no list at all.
 * Many tests are chains in which a step starts from the figures the step before left, so their
 * order matters.
 */
import { expect, test, vi } from 'vitest'
import { untilSettled } from '@/kit/reply'
import { priceOf } from '../money'
import { service } from '../service'
import { follow, startAnew, takeAuxiliary, takeDiscount, takeDiscountPrice, takeFactor, takePrice, takeUnit } from './lineFigures'
import { lineFaults, newHead, newLine, orderBody, orderTotals, withRates } from './order'
import type { OrderedMaterial, OrderFormLine } from './records'
import { useOrderPrices } from './useOrderPrices'

/**
 * Amounts are rounded to 2 places and prices to 4, which the expected numbers below rely on.
 */
const currency = { currencyCode: 'CNY', moneyDecimal: 2, unitDecimal: 4 }
/**
 * With 0 places the main unit counts in whole ones, unless a test lays another `unitMeasure` over
 * it.
 */
const bolt: OrderedMaterial = { itemCode: 'M1', unitCode: '件', unitName: '件', unitMeasure: 0 }
const head = { ...newHead(), taxRate: 13, planArrivalDate: '2026-12-28' }
/**
 * The fields are laid over the finished line and nothing is recalculated, so a line may start out
 * of step until the function under test brings it together.
 */
const line = (fields: Partial<OrderFormLine> = {}, price = 0): OrderFormLine => ({
  ...newLine(bolt, head, price, currency),
  ...fields,
})

test('a price is that of the price list, and only without one the newest', () => {
  const list = (purchasePrice: number | string, itemCode = 'M1') => [{ itemCode, purchasePrice }]
  // The second case is the subtle one: a price list that lacks the material gives 0 and does not
  // fall back to the newest price of 4. Only a list that is empty or absent does that. The third
  // shows that a price given as text comes back as text.
  const cases: [Parameters<typeof priceOf>[0], unknown][] = [
    [{ purchasePriceDetailForms: list(3), newestPriceItemList: list(4) }, 3],
    [{ purchasePriceDetailForms: list(3, 'M2'), newestPriceItemList: list(4) }, 0],
    [{ purchasePriceDetailForms: [], newestPriceItemList: list('4.5') }, '4.5'],
    [{}, 0],
  ]
  for (const [lists, price] of cases) expect(priceOf(lists, 'M1')).toBe(price)
})

test('a chosen material becomes a line with what it costs and what the head says', () => {
  // Halves are rounded upwards, not away from zero: 1.125 becomes 1.13, but -1.125 becomes -1.12.
  // Without a quantity the amount is 0, not NaN.
  const amounts = [1, -1, undefined].map(
    convertOrderQuantity => newLine({ ...bolt, convertOrderQuantity }, head, 1.125, currency).purchaseAmount,
  )
  expect(amounts).toEqual([1.13, -1.12, 0])
  // The id belongs to the chosen item and must not become that of the line. Its own arrival date
  // goes before that of the head, while the tax rate comes from the head.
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

test('the rates of a stored line are numbers, and none comes in where it has none', () => {
  expect(withRates({ taxRate: '13%', discountRate: '90.000000' })).toEqual({ taxRate: 13, discountRate: 90 })
  // `toEqual` also passes over a key that is undefined, so this proves that no discount rate gets
  // a value, not that the key is absent.
  expect(withRates({ taxRate: 0 })).toEqual({ taxRate: 0 })
})

test('quantities, prices and amounts stay in step', () => {
  // A piece is 0.01 of a pallet, so 12 pieces make 0.12 and 120 make 1.2, both within the 2 places
  // of the auxiliary unit.
  const boxed = { unitMeasure: 0, auxiliaryUnitCode: '托', auxiliaryUnitMeasure: 2, coefficient: '0.01' }
  const typed = line({ ...boxed, convertOrderQuantity: '12' })
  takePrice(typed, 0.35, currency)
  expect(typed).toMatchObject({ orderQuantity: 12, auxiliaryOrderQuantity: 0.12, discountPrice: 0.35, purchaseAmount: 4.2 })

  // A box of ten costs ten times as much.
  takeUnit(typed, '箱')
  // The new unit has no factor yet, so price, main quantity and amount cannot be known and are
  // emptied or 0. The 12 that was typed stays, and becomes 12 boxes once the factor is there.
  takePrice(typed, 0.35, currency)
  expect(typed).toMatchObject({ convertCoefficient: '', orderQuantity: '', purchaseAmount: 0 })
  typed.convertCoefficient = '10'
  takePrice(typed, 0.35, currency)
  expect(typed).toMatchObject({ orderQuantity: 120, auxiliaryOrderQuantity: 1.2, discountPrice: 3.5, purchaseAmount: 42 })

  // Pallets may be counted apart, and no price changes their number.
  typed.auxiliaryOrderQuantity = '2'
  // The main quantity stays 120, so `follow` leaves the typed pallets alone, still as text. The
  // price is 90% of 3.5, thus 3.15, and 12 boxes cost 37.8.
  typed.discountRate = '90'
  takeDiscount(typed, currency)
  expect(typed).toMatchObject({ discountPrice: 3.15, purchaseAmount: 37.8, auxiliaryOrderQuantity: '2' })
  // Now the discount is derived: 2.8 of 3.5 is 80%. The list price must not move, or the next
  // discount would count from a wrong base.
  typed.discountPrice = '2.8'
  takeDiscountPrice(typed, currency)
  expect(typed).toMatchObject({ discountRate: 80, purchasePrice: 3.5, purchaseAmount: 33.6 })
  typed.discountRate = ''
  takeDiscount(typed, currency)
  expect(typed).toMatchObject({ discountRate: 100, discountPrice: 3.5, purchaseAmount: 42 })

  startAnew(typed)
  expect(typed).toMatchObject({
    convertOrderQuantity: '',
    purchasePrice: 0,
    discountPrice: 0,
    discountRate: 100,
    purchaseAmount: 0,
  })
})

/** Its factor was typed. */
function changeFactor(prices: ReturnType<typeof useOrderPrices>, bought: OrderFormLine, factor: number | '') {
  // The factor is set first, as a field would do it, because `changeFactor` gets only the line and
  // has to read the factor from it.
  bought.convertCoefficient = factor
  prices.changeFactor(bought)
}

const stored = { id: 'd1', vendorMaterialSpec: '' }
/**
 * The figures agree from the start: 6 boxes of 12.5 are 75 main units.
 */
const boxes = { convertOrderUnitCode: '箱', convertCoefficient: 12.5, convertOrderQuantity: 6, orderQuantity: 75 }
/**
 * A text among the steps is a unit to change to, a number is a factor that was typed. `now` holds
 * the price and the amount at the end.
 */
type Changed = [what: string, fields: Partial<OrderFormLine>, listed: number, steps: (string | number)[], now: number[]]
// What was agreed is kept for a main unit: 87.5 for a box of 12.5 is 7, so a detour over 125 leads
// back to 87.5, though the list asks 8. What was typed for a box stays with the box: 58 remains 58
// whatever the factor, until the main unit makes it 58 / 10 = 5.8. The last case needs the list
// price unrounded: 0.01234 × 1000 is 12.34, whereas 0.0123 would give 12.3.
test.each<Changed>([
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
])('a line that comes into another unit costs %s', (_, fields, listed, steps, [discountPrice, purchaseAmount]) => {
  const bought = line(fields)
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  if (bought.id) prices.begin()
  prices.lists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: listed }] }
  // In these cases a price written as text stands for one that somebody typed, and is announced as
  // such. A number is merely what the line holds.
  if (typeof bought.discountPrice === 'string') prices.changePrice(bought)
  for (const step of steps) {
    if (typeof step === 'string') prices.changeUnit(bought, step)
    else changeFactor(prices, bought, step)
  }
  expect(bought).toMatchObject({ discountPrice, purchaseAmount })
})

test('a discount that is typed counts from the list, whatever was agreed before', () => {
  const bought = line({ ...stored, convertOrderQuantity: 100, discountPrice: 5 })
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  prices.begin()
  prices.lists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5.62 }] }
  prices.changeUnit(bought, '箱')
  changeFactor(prices, bought, 12)
  // Both prices follow the factor, each from its own base: 5.62 × 12 = 67.44 by the list, 5 × 12 =
  // 60 as agreed.
  expect(bought).toMatchObject({ purchasePrice: 67.44, discountPrice: 60 })
  bought.discountRate = '90'
  prices.changeDiscount(bought)
  changeFactor(prices, bought, 10)
  // 90% of 56.2 is 50.58. Had the agreed 5 still counted, the price would be 50, or 45 with the
  // discount.
  expect(bought).toMatchObject({ discountRate: '90', discountPrice: 50.58 })
})

// The expected discount tells the cases apart: 4.5 against a list price of 5 is 90%, and a typed 0
// is a real price with 0%, whereas an emptied field gives way to the list. A stored 4.8 keeps its
// 100%; measured against the new list it would be 96%.
test.each<[what: string, fields: Partial<OrderFormLine>, typed: string[], now: [price: number, discount: number]]>([
  ['what was typed', {}, ['4.5'], [4.5, 90]],
  ['nothing where somebody has typed so', {}, ['58', '0'], [0, 0]],
  ['what he asks where that was emptied again', {}, ['58', ''], [5, 100]],
  ['what was agreed', { ...stored, purchasePrice: 4.8, discountPrice: 4.8 }, [], [4.8, 100]],
  ['nothing where it was stored so', stored, [], [0, 100]],
])(
  'once a late price list of the supplier has come, a line costs %s',
  async (_, fields, typed, [discountPrice, discountRate]) => {
    const list = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5 }] }
    // The reply is prepared before `useOrderPrices` exists, so that whatever asks for prices meets
    // the mock. It resolves asynchronously, hence the typing in the loop happens before the list
    // is there.
    vi.spyOn(service, 'getPrice').mockResolvedValueOnce({ code: 200, msg: '', data: list })
    const bought = line({ vendorMaterialSpec: '', convertOrderQuantity: 10, ...fields })
    const prices = useOrderPrices({ head: { ...head, vendorCode: 'GYS-01' }, lines: [bought] }, () => currency)
    prices.begin()
    for (const price of typed) {
      bought.discountPrice = price
      prices.changePrice(bought)
    }
    // Without this wait the expectations would see the line as it was before the list came.
    await untilSettled(prices.lists)
    expect(bought).toMatchObject({ discountPrice, discountRate })
  },
)

test('an order that comes anew after another supplier was chosen still waits for his prices', () => {
  const bought = line({ ...stored, purchasePrice: 5, discountPrice: 5 })
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  prices.begin()
  // Shows that `begin` alone leaves nothing due, so that the true at the end can only stem from
  // `renew`, and that the second `begin` has not cleared it.
  expect(prices.due.isNeeded).toBe(false)
  prices.renew()
  prices.begin()
  expect(prices.due.isNeeded).toBe(true)
})

test('a line that was moved into boxes costs the same for a main unit also after its order came anew', () => {
  const bought = line({ ...stored, convertOrderQuantity: 10, purchasePrice: 4.8, discountPrice: 4.8 })
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  prices.begin()
  prices.changeUnit(bought, '箱')
  changeFactor(prices, bought, 12)
  // By now the line costs 57.6 for a box of 12. Beginning again must not take that for a fixed box
  // price: with a factor of 10 it still has to be 4.8 × 10 = 48.
  prices.begin()
  changeFactor(prices, bought, 10)
  expect(bought).toMatchObject({ discountPrice: 48, purchaseAmount: 480 })
})

test('the price of a box goes with its factor', () => {
  const bought = line({ ...boxes, convertCoefficient: 10 })
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  prices.lists.data = { purchasePriceDetailForms: [{ itemCode: 'M1', purchasePrice: 5 }] }
  // The empty factor in between brings the price to nothing for a moment. It must not be
  // remembered as such, for 12 then gives 5 × 12 = 60.
  for (const factor of [10, '', 12] as const) changeFactor(prices, bought, factor)
  expect(bought).toMatchObject({ purchasePrice: 60, discountPrice: 60, discountRate: 100 })
})

test('without a price list, a line costs in every unit what was agreed for a main one', () => {
  const bought = line({ convertOrderQuantity: 10, discountPrice: '5' })
  const prices = useOrderPrices({ head, lines: [bought] }, () => currency)
  prices.changePrice(bought)
  prices.changeUnit(bought, '箱')
  for (const [factor, price] of [
    [12, 60],
    [10, 50],
  ]) {
    changeFactor(prices, bought, factor)
    expect(bought).toMatchObject({ discountPrice: price, purchaseAmount: 10 * price })
  }
  // Passing through a unit that never gets a factor loses nothing: back in the main unit the line
  // costs 5 again.
  prices.changeUnit(bought, '盒')
  prices.changeUnit(bought, '件')
  expect(bought).toMatchObject({ discountPrice: 5, purchaseAmount: 50 })

  // What is typed for a box is the price of a box, whatever is in it.
  prices.changeUnit(bought, '箱')
  // Typed while the box has no factor yet, so there is nothing to divide by. The factor that comes
  // later leaves the 58 alone and serves only to find 5.8 for a main unit.
  bought.discountPrice = '58'
  prices.changePrice(bought)
  changeFactor(prices, bought, 10)
  expect(bought.discountPrice).toBe(58)
  prices.changeUnit(bought, '件')
  expect(bought.discountPrice).toBe(5.8)

  prices.changeUnit(bought, '箱')
  changeFactor(prices, bought, 10)
  // A typed 0 counts as a price. It must not be mistaken for a missing one and replaced by the 5.8
  // from before.
  bought.discountPrice = '0'
  prices.changePrice(bought)
  prices.changeUnit(bought, '件')
  expect(bought.discountPrice).toBe(0)
})

test('only the main unit rounds to its places', () => {
  // In whole pieces 2.345 becomes 2, and with unknown places it stays. As boxes it stays too, but
  // 2.345 × 12 = 28.14 is rounded to 28 pieces.
  const cases: [Partial<OrderFormLine>, bought: number, main: number][] = [
    [{}, 2, 2],
    [{ unitMeasure: null }, 2.345, 2.345],
    [{ convertOrderUnitCode: '箱', convertCoefficient: 12 }, 2.345, 28],
  ]
  for (const [fields, convertOrderQuantity, orderQuantity] of cases) {
    const typed = line({ ...fields, convertOrderQuantity: '2.345' })
    follow(typed, currency)
    expect(typed).toMatchObject({ convertOrderQuantity, orderQuantity })
  }
})

// The mark for a fixed relation may be text or a number, and both have to work alike.
test.each(['1', 1])(
  'steel that is kept in kilograms is bought by the sheet, with a relation that is fixed by %j',
  auxiliaryFixedUnit => {
    // There are 0.3 sheets to a kilogram: 20 / 0.3 is rounded to 66.67, and at 3 each that costs
    // 200.01. The typed '20' has to survive as text, which shows that it was not calculated back.
    const sheets = { auxiliaryUnitCode: '张', auxiliaryUnitMeasure: 0, coefficient: '0.300000' }
    const typed = line({ unitMeasure: 2, ...sheets, auxiliaryFixedUnit, auxiliaryOrderQuantity: '20', discountPrice: 3 })
    takeAuxiliary(typed, currency)
    const bought = { orderQuantity: 66.67, auxiliaryOrderQuantity: '20', purchaseAmount: 200.01 }
    expect(typed).toMatchObject({ convertOrderQuantity: 66.67, ...bought })
    // A price that comes later leaves what was typed.
    takePrice(typed, 3, currency)
    expect(typed).toMatchObject(bought)

    // In a unit whose factor is typed last.
    takeUnit(typed, '捆')
    Object.assign(typed, { convertOrderQuantity: '', auxiliaryOrderQuantity: '20' })
    takeAuxiliary(typed, currency)
    typed.convertCoefficient = '30'
    // `takeFactor` has to come before the price, as it fills the empty purchase quantity: 66.67 /
    // 30, cut to 8 places. The amount is then 2.22233333 × 90, again 200.01.
    takeFactor(typed)
    takePrice(typed, 3, currency)
    expect(typed).toMatchObject({ convertOrderQuantity: 2.22233333, ...bought })

    // Counted apart, nothing follows.
    const apart = line({
      ...sheets,
      auxiliaryFixedUnit: '0',
      auxiliaryOrderQuantity: '20',
      convertOrderQuantity: 5,
      orderQuantity: 5,
    })
    takeAuxiliary(apart, currency)
    expect(apart).toMatchObject({ orderQuantity: 5, auxiliaryOrderQuantity: '20' })
    // Without a coefficient even a changed main quantity leaves the sheets alone. With 0.3 still
    // in place, 6 would have turned them into 2.
    Object.assign(apart, { coefficient: null, convertOrderQuantity: '6' })
    follow(apart, currency)
    expect(apart).toMatchObject({ orderQuantity: 6, auxiliaryOrderQuantity: '20' })
  },
)

test('lines are named with all that they lack', () => {
  const good = line({ convertOrderQuantity: 1, orderQuantity: 1 })
  // The numbers in the texts count from 1 and include lines without a fault, so the good first
  // line makes the others 2 and 3.
  const faults = lineFaults([good, line({ planArrivalDate: '' }), line({ ...good, convertCoefficient: 0 })])
  expect(faults.map(({ text }) => text)).toEqual([
    '行[2]采购数量不能为零',
    '行[2]采购数量(主)不能为零',
    '行[2]计划到货日期不能为空',
    '行[3]转换系数不能为空',
  ])
})

test('an order carries its exact totals, and how it is approved only where it has to be', () => {
  // Added as floating point numbers, 0.1 and 0.2 would give 0.30000000000000004. The empty text
  // counts as 0 and must not turn the sum into text.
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
  // Checked by key, since a field sent as undefined would still be a property of the body.
  for (const field of ['status', 'requiredApproval']) expect(created).not.toHaveProperty(field)
  // The status that is asked for replaces the one in the head. `requiredApproval` is the text
  // 'true', not a boolean, and the people in `ccUserList` keep their order.
  expect(orderBody({ head: { ...head, id: 'o1', status: 'newing' }, lines }, 'checking', approval)).toMatchObject({
    status: 'checking',
    orderType: 'checking',
    requiredApproval: 'true',
    ...approval,
  })
})
