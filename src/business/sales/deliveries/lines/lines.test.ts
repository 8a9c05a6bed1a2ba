import { describe, expect, test } from 'vitest'
import type { DeliveryEdition } from '../edition'
import { classicDeliveries as bremoth } from '../../editions/classic'
import { lumbriskDeliveries as lumbrisk, lumbriskOrderDeliveries as lumbriskOrders } from '../../editions/lumbrisk'
import { vantrelDeliveries as vantrel } from '../../editions/vantrel'
import { currencyPlaces, orderedPlaces } from '../../lines/currency'
import type { CustomerProduct, DeliveredFrom, DeliveryLine } from '../records'
import { changeMeasure, measurePlaces } from './measures'
import { orderedLines, productLines, renewOrdered, storedLines } from './newLines'
import { lineFault } from './rules'
import { deliveryTotals } from './totals'

const toTheCent = { price: 2, money: 2 }
const line = (fields: Partial<DeliveryLine>): DeliveryLine => ({ omProductmodel: 'P', omProductname: '产品', ...fields })

/** Of 36 pieces in boxes of 12 there are 18 in stock. */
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
const pieces = line({
  omProductinfoid: 7 as never,
  omTaxrate: 13,
  omUnitprice: 10,
  omTaxUnitPrice: 11.3,
  waitDeliverQuantity: 5,
  stockNum: 3,
})

describe('lines of orders', () => {
  test.each<[string, DeliveryEdition, boolean, DeliveryLine, object]>([
    // Half a box cannot leave, and the agreed price stays to the cent.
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
    // Pieces that are sold as such.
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
  ])('begin in %s with what can leave (%#)', (_, edition, checkAvailable, found, fields) => {
    const limits = { checkAvailable, requiredStock: false }
    expect(orderedLines([found], edition, limits, () => toTheCent)).toMatchObject([{ row_id: '7', ...fields }])
  })

  const yuan = { currencyCode: 'CNY', unitDecimal: 4, unitDecimalStr: '4', moneyDecimal: 2, moneyDecimalStr: '2' }
  const yen = { currencyCode: 'JPY', unitDecimal: 0, unitDecimalStr: '0', moneyDecimal: 0, moneyDecimalStr: '0' }
  const withoutPlaces = { currencyCode: 'USD', unitDecimal: 0, unitDecimalStr: '', moneyDecimal: 0, moneyDecimalStr: '' }
  test.each([
    ['with cents', yen, { moneyDecimal: '2' }, 40.75, '11.300000', 460.48],
    ['whose places nobody has set', yuan, { moneyDecimal: 0 }, 30, 0.3955, 11.865],
    ['whose places nobody has set', yen, { moneyDecimal: 0, omSettlcurrency: 'USD' }, 30, 0.3955, 11.865],
    ['without cents', yuan, { moneyDecimal: 0, omSettlcurrency: 'JPY' }, 40.75, 11, 448],
    ['without cents', yen, { moneyDecimal: 0 }, 40.75, 11, 448],
    ['that nobody knows', yuan, {}, 40.75, 11.3, 460.48],
  ])('are paid for in a currency %s, whatever their customer uses by now (%#)', (_, ofCustomer, paid, waits, price, amount) => {
    const placesOf = (found: DeliveryLine) => orderedPlaces(found, [yuan, yen, withoutPlaces], currencyPlaces(ofCustomer))
    const sold = { ...pieces, ...paid, omTaxUnitPrice: price, waitDeliverQuantity: waits, unitMeasure: 2 }
    const limits = { checkAvailable: false, requiredStock: false }
    expect(orderedLines([sold], bremoth, limits, placesOf)).toMatchObject([{ omTaxDeliverAmount: amount }])
  })

  test('are delivered once, also those with the same number in their orders', () => {
    const limits = { checkAvailable: false, requiredStock: false }
    const found = ['7', 8, '8'].map(omProductinfoid => ({
      ...boxes,
      omProductinfoid: omProductinfoid as string,
      omProductindex: 1,
    }))
    const lines = orderedLines(found, vantrel, limits, () => toTheCent, [line({ omProductinfoid: 7 as never })])
    expect(lines.map(({ row_id }) => row_id)).toEqual(['8'])
  })

  test('learn what still waits, and keep what was typed', () => {
    const [stored] = storedLines([
      line({ omProductinfoid: '7', deliverUnitQuantity: 2, omDeliverstock: 'W-2', stockNum: 60, meteringCoefficient: 12 }),
    ])
    renewOrdered([stored], [{ ...boxes, deliverUnitQuantity: 9, omDeliverstock: 'W-1' }])
    expect(stored).toMatchObject({ waitDeliverQuantity: 3, deliverUnitQuantity: 2, stockNum: 60, deliverStockNum: 5 })
    // It has left with another delivery meanwhile.
    renewOrdered([stored], [])
    expect(stored).toMatchObject({ waitDeliverQuantity: 0, salesUnitQuantity: undefined, deliverUnitQuantity: 2, stockNum: 60 })
  })
})

test('stored products have what the customer calls them, however the service writes it', () => {
  const names = [{ label: 'A 型', value: 'A 型' }]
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
])('a product that nobody has ordered begins in %s with its price', (_, edition, fields) => {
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
  expect(lines[0].row_id).not.toBe(lines[1].row_id)
})

describe('what is wrong', () => {
  const free = { checkAvailable: false, requiredStock: false }
  const sold = line({
    salesUnitQuantity: 100,
    hasDeliverQuantity: 60,
    waitDeliverQuantity: 30,
    deliverUnitQuantity: 30,
    meteringCoefficient: 1,
    omDeliverstock: 'W',
  })
  const waits = line({ waitDeliverQuantity: 10, stockNum: 6, omDeliverquantity: 6, omDeliverstock: 'W' })
  const given = line({
    deliverUnitQuantity: 2,
    omDeliverquantity: 24,
    meteringCoefficient: 12,
    omTaxrate: 0,
    deliverUnitPrice: 0,
    stockNum: 24,
    omDeliverstock: 'W',
  })
  const checked = { ...free, checkAvailable: true }
  const lessThanBox = { deliverUnitQuantity: 4, omDeliverquantity: '0.000000', meteringCoefficient: 0.1 }

  test.each<[DeliveryEdition, DeliveredFrom, DeliveryLine[], object, string | undefined]>([
    [
      vantrel,
      'order',
      [{ ...sold, omDeliverstock: '' }],
      { isInspected: true, limits: { ...free, requiredStock: true } },
      'P：需要质量检测时发货仓库不能为空！',
    ],
    [vantrel, 'order', [{ ...sold, omDeliverstock: '' }], { limits: { ...free, requiredStock: true } }, 'P: 发货仓库不能为空'],
    [vantrel, 'order', [{ ...sold, omDeliverstock: '' }], {}, undefined],
    // One rule after the other, each for all lines.
    [
      vantrel,
      'order',
      [
        { ...sold, deliverUnitQuantity: 31 },
        { ...sold, omProductmodel: 'Q', deliverUnitQuantity: '0.00' },
      ],
      {},
      'Q：本次发货数量不能为零',
    ],
    [vantrel, 'order', [{ ...sold, deliverUnitQuantity: 31 }], {}, 'P：本次发货数量不能超过待发货数量'],
    [lumbriskOrders, 'order', [{ ...sold, deliverUnitQuantity: '40' }], { limits: checked }, undefined],
    [
      lumbriskOrders,
      'order',
      [{ ...sold, deliverUnitQuantity: 41 }],
      { limits: checked },
      'P：本次发货数量与已发货数量的合计不能超过销售数量!',
    ],
    [vantrel, 'customer', [line({ deliverUnitQuantity: 1, omDeliverquantity: 1 })], { limits: checked }, undefined],
    [vantrel, 'order', [{ ...sold, omDeliverquantity: '', meteringCoefficient: null }], {}, 'P：转换系数不能为零'],
    [vantrel, 'customer', [line({ deliverUnitQuantity: '' })], {}, 'P：本次发货数量不能为零'],
    // Four pieces of a box of ten, of which only whole ones leave.
    [vantrel, 'order', [{ ...sold, ...lessThanBox }], {}, 'P：本次发货数量不能为零'],
    [lumbriskOrders, 'order', [{ ...sold, ...lessThanBox }], {}, 'P：本次发货数量不能为零'],
    // Nothing is sold for nothing because a field was emptied.
    [vantrel, 'order', [{ ...sold, deliverUnitPrice: 0, deliverTaxUnitPrice: '' }], {}, 'P：单价不能为空'],
    [vantrel, 'order', [{ ...sold, deliverUnitPrice: 0, deliverTaxUnitPrice: 0 }], {}, undefined],
    [bremoth, 'order', [waits], { limits: checked }, undefined],
    [
      bremoth,
      'order',
      [{ ...waits, omDeliverquantity: 7 }],
      { limits: checked },
      'P：本次发货数量不能超过可用库存和待发货数量中的最小值',
    ],
    [bremoth, 'order', [{ ...waits, stockNum: null }], { limits: checked }, 'P：未查到可用库存，请重新选择发货仓库'],
    [bremoth, 'order', [{ ...waits, omDeliverquantity: 7 }], {}, undefined],
    [bremoth, 'order', [{ ...waits, omDeliverquantity: 11 }], {}, 'P：本次发货数量不能超过待发货数量'],
    [lumbrisk, 'customer', [given], { limits: { checkAvailable: true, requiredStock: true } }, undefined],
    // The stock is counted in main units.
    [lumbrisk, 'customer', [{ ...given, stockNum: 23 }], { limits: checked }, '行[1]所选仓库可用库存不足'],
    [lumbrisk, 'customer', [{ ...given, stockNum: null }], { limits: checked }, '行[1]未查到可用库存，请重新选择发货仓库'],
    [
      lumbrisk,
      'customer',
      [
        { ...given, deliverUnitQuantity: '', omDeliverquantity: '' },
        { ...given, omDeliverstock: '', meteringCoefficient: 0 },
      ],
      { limits: { ...free, requiredStock: true } },
      '行[1]本次发货数量不能为零,行[1]产品信息填写完整,行[2]转换系数不能为零,行[2]发货仓库不能为空',
    ],
  ])('before it is sent (%#)', (edition, from, lines, ways, text) => {
    const fault = lineFault(lines, { edition, from, limits: free, isInspected: false, ...ways })
    expect(fault?.text).toBe(text)
  })
})

test('volumes and weights are rounded once, to the places of a cubic metre', () => {
  expect(
    measurePlaces([
      { unitCode: 'A', unitName: '立方米', unitMeasure: '4' },
      { unitCode: 'B', unitName: 'm³', unitMeasure: 2 },
    ]),
  ).toBe(2)
  expect(measurePlaces([{ unitCode: 'C', unitName: '件', unitMeasure: 0 }])).toBe(3)
  const shipped = line({ deliverUnitQuantity: 25, volumePerPiece: 0.01 * 0.01 * 100 * 6, everyWeight: 2 })
  expect(changeMeasure(shipped, 'volumePerPiece', 3)).toEqual({ volumePerPiece: 0.06, volumeTotal: 1.5, sumEveryWeight: 50 })
  expect(changeMeasure({ ...shipped, volumePerPiece: '' }, 'volumePerPiece', 3)).toMatchObject({
    volumePerPiece: '',
    volumeTotal: 0,
  })
})

test('a delivery comes to the exact sums of its lines', () => {
  const lines = [
    line({ omTaxDeliverAmount: 0.1, volumeTotal: 1.5, omFzDeliverQuantity: '' }),
    line({ omTaxDeliverAmount: '0.20' }),
  ]
  expect(deliveryTotals(lines)).toMatchObject({ omTaxDeliverAmount: 0.3, volumeTotal: 1.5, omFzDeliverQuantity: 0 })
})
