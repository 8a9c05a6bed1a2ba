/*
 * Checks the calculations and rules behind delivery lines without any user interface. Order lines
 * or customer products are turned into delivery lines, stored lines are refreshed with new supply
 * figures, and finished lines are checked for faults, measured and added up. Many cases run
 * through tables that pair an edition with an input and the expected fields, because editions
 * differ in field names, starting quantities and limits. Expected objects are mostly partial, so
 * fields that a case does not name are not checked. The shared sample lines are copied with
 * changes rather than modified.
 */
import { describe, expect, test } from 'vitest'
import type { DeliveryEdition } from '../edition'
import { classicDeliveries as bremoth } from '../../editions/classic'
import { lumbriskDeliveries as lumbrisk, lumbriskOrderDeliveries as lumbriskOrders } from '../../editions/lumbrisk'
import { vantrelDeliveries as vantrel } from '../../editions/vantrel'
import { currencyPlaces, orderedPlaces } from '../../lines/currency'
import type { CustomerProduct, LineOrigin, DeliveryLine } from '../records'
import { changeMeasure, measurePlaces } from './measures'
import { orderedLines, productLines, updateSupplyFigures, storedLines } from './newLines'
import { lineFault } from './rules'
import { deliveryTotals } from './totals'

const toTheCent = { price: 2, money: 2 }
const line = (fields: Partial<DeliveryLine>): DeliveryLine => ({ omProductmodel: 'P', omProductname: '产品', ...fields })

/** 3 boxes of 12 pieces remain to be delivered, and 18 pieces are in stock. */
const boxes = line({
  omProductinfoid: '7',
  meteringCoefficient: '12.000000',
  deliverUnitMeasure: 0,
  omTaxrate: 13,
  salesUnitprice: 88.5,
  salesTaxUnitPrice: 100,
  waitDeliverQuantity: 3,
  stockNum: 18,
})
/**
 * Sold directly in the main unit, so there is no coefficient, and the prices are in other fields
 * than those of `boxes`. The id is a number here although its type is text, because both forms
 * have to be handled.
 */
const pieces = line({
  omProductinfoid: 7 as never,
  omTaxrate: 13,
  omUnitprice: 10,
  omTaxUnitPrice: 11.3,
  waitDeliverQuantity: 5,
  stockNum: 3,
})

describe('lines of orders', () => {
  // With the stock check, 18 pieces / 12 = 1.5 boxes, rounded down to 1, which is less than the 3
  // remaining. Without it, 3 boxes are 36 pieces for 300, and 300 / 1.13 = 265.49; multiplying the
  // untaxed price would give 265.50. A negative stock counts as 0. A missing taxed price is
  // derived: 88.5 * 1.13 = 100.005, rounded to 100.01. One edition proposes nothing, so its
  // quantity starts empty with amounts of 0.
  test.each<[string, DeliveryEdition, boolean, DeliveryLine, object]>([
    // Half a box cannot be delivered, and the agreed price stays exactly.
    [
      'vantrel',
      vantrel,
      true,
      boxes,
      { deliverStockNum: 1, deliverUnitQuantity: 1, deliverTaxUnitPrice: 100, omTaxDeliverAmount: 100 },
    ],
    [
      'vantrel',
      vantrel,
      false,
      boxes,
      { deliverUnitQuantity: 3, omDeliverquantity: 36, omTaxDeliverAmount: 300, omDeliverAmount: 265.49 },
    ],
    ['vantrel', vantrel, true, { ...boxes, stockNum: -5 }, { deliverUnitQuantity: 0 }],
    // Sold in the main unit, for which the service leaves out the factor.
    [
      'vantrel',
      vantrel,
      true,
      { ...boxes, deliverUnit: 'PCS', omUnit: 'PCS', meteringCoefficient: null },
      { deliverUnitQuantity: 3, omDeliverquantity: 3 },
    ],
    [
      'lumbrisk',
      lumbriskOrders,
      true,
      boxes,
      { deliverUnitQuantity: '', omDeliverquantity: '', omTaxDeliverAmount: 0, volumeTotal: 0 },
    ],
    [
      'lumbrisk',
      lumbriskOrders,
      true,
      { ...boxes, salesTaxUnitPrice: null },
      { deliverUnitPrice: 88.5, deliverTaxUnitPrice: 100.01 },
    ],
    ['bremoth', bremoth, true, pieces, { omDeliverquantity: 3, omTaxDeliverAmount: 33.9 }],
    ['bremoth', bremoth, false, pieces, { omDeliverquantity: 5, omDeliverAmount: 50 }],
  ])('begin in %s with the quantity that can be delivered (%#)', (_, edition, checkAvailable, orderLine, fields) => {
    const limits = { checkAvailable, requiredStock: false }
    // The row id is the product id of the order as text, so '7' and the number 7 both give '7'.
    expect(orderedLines([orderLine], edition, limits, () => toTheCent)).toMatchObject([{ row_id: '7', ...fields }])
  })

  const yuan = { currencyCode: 'CNY', unitDecimal: 4, unitDecimalStr: '4', moneyDecimal: 2, moneyDecimalStr: '2' }
  const yen = { currencyCode: 'JPY', unitDecimal: 0, unitDecimalStr: '0', moneyDecimal: 0, moneyDecimalStr: '0' }
  // The numeric fields say 0 as they do for yen, but the text fields are empty. Only these show
  // that the places were never set.
  const withoutPlaces = { currencyCode: 'USD', unitDecimal: 0, unitDecimalStr: '', moneyDecimal: 0, moneyDecimalStr: '' }
  // A `moneyDecimal` of 0 can mean no cents or not set, and the currency decides which. In yen,
  // 40.75 * 11 = 448.25 becomes 448. If the places are not set, the amount is not cut to cents: 30
  // * 0.3955 stays 11.865. With 2 places, 40.75 * 11.3 = 460.475 becomes 460.48.
  test.each([
    ['with cents', yen, { moneyDecimal: '2' }, 40.75, '11.300000', 460.48],
    ['whose places nobody has set', yuan, { moneyDecimal: 0 }, 30, 0.3955, 11.865],
    ['whose places nobody has set', yen, { moneyDecimal: 0, omSettlcurrency: 'USD' }, 30, 0.3955, 11.865],
    ['without cents', yuan, { moneyDecimal: 0, omSettlcurrency: 'JPY' }, 40.75, 11, 448],
    ['without cents', yen, { moneyDecimal: 0 }, 40.75, 11, 448],
    ['that nobody knows', yuan, {}, 40.75, 11.3, 460.48],
  ])(
    'keep their own currency, one %s, if the customer uses another one now (%#)',
    (_, ofCustomer, currencyFields, remaining, price, amount) => {
      // A line without any currency fields falls back to the places of the customer, as the last
      // case shows.
      const placesOf = (orderLine: DeliveryLine) =>
        orderedPlaces(orderLine, [yuan, yen, withoutPlaces], currencyPlaces(ofCustomer))
      // Two places for the unit keep the quantity at 40.75. Rounded to 41, it would give 451
      // instead of 448.
      const orderLine = { ...pieces, ...currencyFields, omTaxUnitPrice: price, waitDeliverQuantity: remaining, unitMeasure: 2 }
      // The stock check has to be off, as `pieces` has only 3 in stock, which would cap the
      // remaining quantities used here.
      const limits = { checkAvailable: false, requiredStock: false }
      expect(orderedLines([orderLine], bremoth, limits, placesOf)).toMatchObject([{ omTaxDeliverAmount: amount }])
    },
  )

  test('are added only once, even if they have the same number in their orders', () => {
    const limits = { checkAvailable: false, requiredStock: false }
    // The shared `omProductindex` must not make lines count as equal; only the product id does.
    // Ids are compared as text: '7' is already in the delivery as the number 7, and 8 and '8' are
    // the same line, so one line is left.
    const orderLines = ['7', 8, '8'].map(omProductinfoid => ({
      ...boxes,
      omProductinfoid: omProductinfoid as string,
      omProductindex: 1,
    }))
    const lines = orderedLines(orderLines, vantrel, limits, () => toTheCent, [line({ omProductinfoid: 7 as never })])
    expect(lines.map(({ row_id }) => row_id)).toEqual(['8'])
  })

  test('get new remaining quantities, and keep the entered ones', () => {
    const [stored] = storedLines([
      line({ omProductinfoid: '7', deliverUnitQuantity: 2, omDeliverstock: 'W-2', stockNum: 60, meteringCoefficient: 12 }),
    ])
    // Changes the stored line in place. The remaining quantity 3 comes from the order, while the
    // entered 2 wins over 9. The stock of 60 belongs to the warehouse chosen in the delivery and
    // is kept as well, which makes 60 / 12 = 5 boxes available.
    updateSupplyFigures([stored], [{ ...boxes, deliverUnitQuantity: 9, omDeliverstock: 'W-1' }])
    expect(stored).toMatchObject({ waitDeliverQuantity: 3, deliverUnitQuantity: 2, stockNum: 60, deliverStockNum: 5 })
    // The rest was delivered with another delivery meanwhile.
    updateSupplyFigures([stored], [])
    // A line that is no longer among the order lines has nothing remaining, but what the user
    // entered stays.
    expect(stored).toMatchObject({ waitDeliverQuantity: 0, salesUnitQuantity: undefined, deliverUnitQuantity: 2, stockNum: 60 })
  })
})

test('stored lines have the product names of the customer, in whichever format the service sends them', () => {
  const names = [{ label: 'A 型', value: 'A 型' }]
  // The names come either as options with label and value, or as plain texts under another field
  // name. Both have to end up as the same options.
  const stored = [
    { ...pieces, omCustProductNameList: names },
    { ...pieces, custProductNameList: ['A 型'] },
  ]
  expect(storedLines(stored).map(({ omCustProductNameList }) => omCustProductNameList)).toEqual([names, names])
})

test.each<[string, DeliveryEdition, object]>([
  [
    'vantrel',
    vantrel,
    { deliverUnitQuantity: 1, omDeliverquantity: 1, deliverTaxUnitPrice: 8, omTaxDeliverAmount: 8, isCustomer: true },
  ],
  [
    'lumbrisk',
    lumbrisk,
    {
      deliverUnitQuantity: '',
      omDeliverstock: 'W-1',
      stockNum: 30,
      deliverTaxUnitPrice: 10,
      everyWeight: 18.5,
      fzUnitMeasure: 0,
    },
  ],
])('a product without an order begins in %s with its price', (_, edition, fields) => {
  // The two editions read different fields of the same product: one takes the price 8 from
  // `omUnitPrice` and begins with a quantity of 1, the other takes 10 from `bidPrice` and leaves
  // the quantity empty. The latter also takes over the warehouse with its stock, and the weight
  // 18.5 from `materialTexture`. Of the comma-separated alias names, the first one is proposed.
  const product: CustomerProduct = {
    itemCode: 'P-1',
    itemName: '支架',
    aliasName: 'A 型,B 型',
    unitCode: 'PCS',
    unitMeasure: 0,
    fzUnitMeasure: 0,
    omUnitPrice: 8,
    bidPrice: '10.0000',
    sgCode: 'W-1',
    availableQuantity: 30,
    materialTexture: '18.5',
  }
  const names = { omProductmodel: 'P-1', omCustProductName: 'A 型', deliverUnit: 'PCS', meteringCoefficient: 1 }
  const lines = productLines([product, product], edition, toTheCent)
  expect(lines).toMatchObject([{ ...names, ...fields }, fields])
  // Unlike order lines, the same product may be added twice, so its number cannot serve as the row
  // id.
  expect(lines[0].row_id).not.toBe(lines[1].row_id)
})

describe('what is wrong', () => {
  const noLimits = { checkAvailable: false, requiredStock: false }
  // The remaining 30 is deliberately less than 100 - 60 = 40, which tells two limits apart. One
  // edition rejects 31 because of the remaining quantity, while the other accepts 40 and only
  // rejects 41, where the total would exceed the 100 sold.
  const validLine = line({
    salesUnitQuantity: 100,
    hasDeliverQuantity: 60,
    waitDeliverQuantity: 30,
    deliverUnitQuantity: 30,
    meteringCoefficient: 1,
    omDeliverstock: 'W',
  })
  // The stock of 6 is below the remaining 10. So 7 is a fault only while the stock is checked, and
  // 11 is one even without that check.
  const stockLine = line({ waitDeliverQuantity: 10, stockNum: 6, omDeliverquantity: 6, omDeliverstock: 'W' })
  // 2 boxes of 12 need 24 pieces, exactly the stock, so one piece less is already a fault. The
  // price of 0 is valid, since it was entered and not emptied.
  const customerLine = line({
    deliverUnitQuantity: 2,
    omDeliverquantity: 24,
    meteringCoefficient: 12,
    omTaxrate: 0,
    deliverUnitPrice: 0,
    stockNum: 24,
    omDeliverstock: 'W',
  })
  const stockLimit = { ...noLimits, checkAvailable: true }
  const lessThanBox = { deliverUnitQuantity: 4, omDeliverquantity: '0.000000', meteringCoefficient: 0.1 }

  // The last column is the expected message, or undefined if the lines may be sent. For most cases
  // the first fault found is the only one reported. The lines of a customer without an order can
  // instead collect the faults of several lines in one text, with the line's position, counted
  // from 1, in front of each. A missing coefficient is reported before the empty main quantity
  // that results from it.
  test.each<[DeliveryEdition, LineOrigin, DeliveryLine[], object, string | undefined]>([
    [
      vantrel,
      'order',
      [{ ...validLine, omDeliverstock: '' }],
      { isInspected: true, limits: { ...noLimits, requiredStock: true } },
      'P：需要质量检测时发货仓库不能为空！',
    ],
    [
      vantrel,
      'order',
      [{ ...validLine, omDeliverstock: '' }],
      { limits: { ...noLimits, requiredStock: true } },
      'P: 发货仓库不能为空',
    ],
    [vantrel, 'order', [{ ...validLine, omDeliverstock: '' }], {}, undefined],
    // Each rule is applied to all lines before the next one.
    [
      vantrel,
      'order',
      [
        { ...validLine, deliverUnitQuantity: 31 },
        { ...validLine, omProductmodel: 'Q', deliverUnitQuantity: '0.00' },
      ],
      {},
      'Q：本次发货数量不能为零',
    ],
    [vantrel, 'order', [{ ...validLine, deliverUnitQuantity: 31 }], {}, 'P：本次发货数量不能超过待发货数量'],
    [lumbriskOrders, 'order', [{ ...validLine, deliverUnitQuantity: '40' }], { limits: stockLimit }, undefined],
    [
      lumbriskOrders,
      'order',
      [{ ...validLine, deliverUnitQuantity: 41 }],
      { limits: stockLimit },
      'P：本次发货数量与已发货数量的合计不能超过销售数量!',
    ],
    [vantrel, 'customer', [line({ deliverUnitQuantity: 1, omDeliverquantity: 1 })], { limits: stockLimit }, undefined],
    [vantrel, 'order', [{ ...validLine, omDeliverquantity: '', meteringCoefficient: null }], {}, 'P：转换系数不能为零'],
    [vantrel, 'customer', [line({ deliverUnitQuantity: '' })], {}, 'P：本次发货数量不能为零'],
    // Four pieces of a box of ten. The main unit is the box, so this is rounded to 0.
    [vantrel, 'order', [{ ...validLine, ...lessThanBox }], {}, 'P：本次发货数量不能为零'],
    [lumbriskOrders, 'order', [{ ...validLine, ...lessThanBox }], {}, 'P：本次发货数量不能为零'],
    // An emptied price is no price of 0.
    [vantrel, 'order', [{ ...validLine, deliverUnitPrice: 0, deliverTaxUnitPrice: '' }], {}, 'P：单价不能为空'],
    [vantrel, 'order', [{ ...validLine, deliverUnitPrice: 0, deliverTaxUnitPrice: 0 }], {}, undefined],
    [bremoth, 'order', [stockLine], { limits: stockLimit }, undefined],
    [
      bremoth,
      'order',
      [{ ...stockLine, omDeliverquantity: 7 }],
      { limits: stockLimit },
      'P：本次发货数量不能超过可用库存和待发货数量中的最小值',
    ],
    [bremoth, 'order', [{ ...stockLine, stockNum: null }], { limits: stockLimit }, 'P：未查到可用库存，请重新选择发货仓库'],
    [bremoth, 'order', [{ ...stockLine, omDeliverquantity: 7 }], {}, undefined],
    [bremoth, 'order', [{ ...stockLine, omDeliverquantity: 11 }], {}, 'P：本次发货数量不能超过待发货数量'],
    [lumbrisk, 'customer', [customerLine], { limits: { checkAvailable: true, requiredStock: true } }, undefined],
    // The stock is counted in main units.
    [lumbrisk, 'customer', [{ ...customerLine, stockNum: 23 }], { limits: stockLimit }, '行[1]所选仓库可用库存不足'],
    [
      lumbrisk,
      'customer',
      [{ ...customerLine, stockNum: null }],
      { limits: stockLimit },
      '行[1]未查到可用库存，请重新选择发货仓库',
    ],
    [
      lumbrisk,
      'customer',
      [
        { ...customerLine, deliverUnitQuantity: '', omDeliverquantity: '' },
        { ...customerLine, omDeliverstock: '', meteringCoefficient: 0 },
      ],
      { limits: { ...noLimits, requiredStock: true } },
      '行[1]本次发货数量不能为零,行[1]产品信息填写完整,行[2]转换系数不能为零,行[2]发货仓库不能为空',
    ],
  ])('before it is sent (%#)', (edition, origin, lines, context, text) => {
    // `context` comes last, so a case overrides the defaults only where it needs to. Its `limits`
    // replace the whole object, which is why the cases spread `noLimits` or name both limits.
    const fault = lineFault(lines, { edition, origin, limits: noLimits, isInspected: false, ...context })
    expect(fault?.text).toBe(text)
  })
})

test('volumes and weights are rounded to the decimal places of the cubic metre', () => {
  expect(
    measurePlaces([
      { unitCode: 'A', unitName: '立方米', unitMeasure: '4' },
      { unitCode: 'B', unitName: 'm³', unitMeasure: 2 },
    ]),
  ).toBe(2)
  // Without a unit for cubic metres, 3 places are used.
  expect(measurePlaces([{ unitCode: 'C', unitName: '件', unitMeasure: 0 }])).toBe(3)
  // The product is 0.06 but may carry a floating-point error, as a volume calculated from lengths
  // can. After rounding to 3 places it has to equal 0.06 exactly, which gives 25 * 0.06 = 1.5. The
  // weight, 25 * 2 = 50, is returned too, although only the volume was changed.
  const shipped = line({ deliverUnitQuantity: 25, volumePerPiece: 0.01 * 0.01 * 100 * 6, everyWeight: 2 })
  expect(changeMeasure(shipped, 'volumePerPiece', 3)).toEqual({ volumePerPiece: 0.06, volumeTotal: 1.5, sumEveryWeight: 50 })
  // An emptied volume stays empty instead of turning into 0, while the total counts it as 0.
  expect(changeMeasure({ ...shipped, volumePerPiece: '' }, 'volumePerPiece', 3)).toMatchObject({
    volumePerPiece: '',
    volumeTotal: 0,
  })
})

test('the totals of a delivery are the exact sums of its lines', () => {
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, which would not equal 0.3. Amounts
  // may also arrive as text, and an empty or missing value counts as 0.
  const lines = [
    line({ omTaxDeliverAmount: 0.1, volumeTotal: 1.5, omFzDeliverQuantity: '' }),
    line({ omTaxDeliverAmount: '0.20' }),
  ]
  expect(deliveryTotals(lines)).toMatchObject({ omTaxDeliverAmount: 0.3, volumeTotal: 1.5, omFzDeliverQuantity: 0 })
})
