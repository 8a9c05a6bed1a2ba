/*
 * Checks how quantities, packages, prices and amounts of a delivery line follow from one another
 * when one figure changes. `count` gets a line that already holds the new quantity, and the name
 * of the field that was changed; `change` gets the old line and a new price or tax rate. Both
 * return the figures that follow, which the tests mostly merge over the line before comparing. The
 * first group counts in sales units, the last table in main units.
 */
import { describe, expect, test } from 'vitest'
import { CalculatedFields } from '@/utils/linkedFigures'
import { arvelinDeliveries } from '../../editions/arvelin'
import { classicDeliveries } from '../../editions/classic'
import type { CountedField } from '../../lines/counting/countedFields'
import { currencyPlaces } from '../../lines/currency'
import type { DeliveryLine } from '../records'
import { deliveryUnitCounting } from './units'

/**
 * Prices and amounts both have two decimal places here, so 29.4956 becomes 29.5.
 */
const toTheCent = { price: 2, money: 2 }
const line = (fields: Partial<DeliveryLine>): DeliveryLine => ({ omProductmodel: 'P', omProductname: '产品', ...fields })

// The line also contains ordered quantities, which must have no effect.
const orderedFields = { salesUnitQuantity: 999, omQuantity: 999, salesTaxUnitPrice: 999, omPackagesize: 999, coefficient: 999 }
/**
 * The two prices agree at 13 % tax: 10 × 1.13 = 11.3.
 */
const priced = { omTaxrate: 13, deliverUnitPrice: 10, deliverTaxUnitPrice: 11.3 }
/**
 * One sales unit is 2 main units, and one main unit weighs 0.5 KG: 25 sales units are 50 main
 * units and 25 KG.
 */
const pairs = {
  ...orderedFields,
  ...priced,
  deliverUnitQuantity: 25,
  meteringCoefficient: 2,
  unitMeasure: 2,
  omFzUnitCode: 'KG',
  fzCoefficient: 0.5,
  fzUnitMeasure: 3,
}
/** The price of the order is per kilogram, and weights are rounded. */
const weighed = { omTaxrate: 13, isDefault: '1', fzUnitCode: 'KG', fzUnitMeasure: '2', unitMeasure: 0 }
/** The price of the order is per box. */
const pricedBoxes = { omTaxrate: 13, omTaxUnitPrice: 47.46, isDefault: '1', fzUnitCode: 'BOX', fzUnitMeasure: 0 }
/**
 * A box holds 12 pieces of 2.5 KG each and is delivered whole, as `deliverUnitMeasure` is 0. The
 * factor is a string, which has to be calculated with like a number.
 */
const boxes = { ...pairs, fzCoefficient: 2.5, meteringCoefficient: '12.000000', deliverUnitMeasure: 0, unitMeasure: null }
/**
 * One bag is 0.025 main units, and no rounding is set for them: 10 bags stay 0.25, while 70 bags,
 * 1.75, are expected as 2.
 */
const bags = { ...pairs, meteringCoefficient: '0.025000', unitMeasure: undefined }

describe('delivery in sales units', () => {
  // An entered weight is traced back through both factors: 60 / 2.5 = 24 pieces, and 24 / 12 = 2
  // boxes. Entered boxes are rounded, 1.5 to 2, but 18 pieces give 1.5 boxes unrounded, and the
  // amount follows as 1.5 × 11.3 = 16.95. Packages are filled from the sales units: 25 in tens are
  // 2 packages and 5 left over. Three packages of 10 would need 30, and then the remainder is 0,
  // not -5.
  test.each<[string, CountedField, Partial<DeliveryLine>, object]>([
    ['pairs', 'salesUnitQuantity', pairs, { omDeliverquantity: 50, omFzDeliverQuantity: 25, omPackageNum: 0, omRemainder: 25 }],
    ['their amounts', 'salesUnitQuantity', pairs, { omTaxDeliverAmount: 282.5, omDeliverAmount: 250 }],
    ['packed pairs', 'salesUnitQuantity', { ...pairs, omPackageSize: 10 }, { omPackageNum: 2, omRemainder: 5 }],
    ['a package size', 'omPackagesize', { ...pairs, omPackageSize: '10' }, { omPackageNum: 2, omRemainder: 5 }],
    ['no package size', 'omPackagesize', { ...pairs, omPackageSize: '' }, { omPackageNum: 0, omRemainder: 25 }],
    ['more packages than there are', 'omPackageNum', { ...pairs, omPackageSize: 10, omPackageNum: 3 }, { omRemainder: 0 }],
    ['nothing', 'salesUnitQuantity', { ...pairs, deliverUnitQuantity: '' }, { deliverUnitQuantity: '', omDeliverquantity: '' }],
    [
      'half a box',
      'salesUnitQuantity',
      { ...boxes, deliverUnitQuantity: 1.5 },
      { deliverUnitQuantity: 2, omDeliverquantity: 24 },
    ],
    [
      'pieces',
      'omQuantity',
      { ...boxes, omDeliverquantity: 18 },
      { deliverUnitQuantity: 1.5, omFzDeliverQuantity: 45, omTaxDeliverAmount: 16.95 },
    ],
    ['kilograms', 'fzQuantity', { ...boxes, omFzDeliverQuantity: 60 }, { deliverUnitQuantity: 2, omDeliverquantity: 24 }],
    [
      'kilograms of what has no weight',
      'fzQuantity',
      { ...boxes, fzCoefficient: null, omFzDeliverQuantity: 60 },
      { deliverUnitQuantity: 25, omFzDeliverQuantity: 60 },
    ],
    [
      'what is counted and weighed',
      'fzQuantity',
      { ...boxes, fzFixedUnit: '0', deliverUnitQuantity: 2, omFzDeliverQuantity: 48 },
      { omDeliverquantity: 24, fzCoefficient: 2 },
    ],
    [
      'boxes beside a weight that was typed',
      'salesUnitQuantity',
      {
        ...boxes,
        fzFixedUnit: '0',
        deliverUnitQuantity: 2,
        omFzDeliverQuantity: 48,
        calculatedFields: new CalculatedFields([['coefficient', 2.5]]),
      },
      { omDeliverquantity: 24, omFzDeliverQuantity: 48, fzCoefficient: 2 },
    ],
    // No decimal places are configured for tonnes.
    ['bags of 25 kg', 'salesUnitQuantity', { ...bags, deliverUnitQuantity: 10 }, { omDeliverquantity: 0.25 }],
    ['more than a tonne of them', 'salesUnitQuantity', { ...bags, deliverUnitQuantity: 70 }, { omDeliverquantity: 2 }],
  ])('by %s', (_, countedField, fields, result) => {
    // With `fzFixedUnit` '0' a typed weight changes the factor instead of the pieces: 48 / 24 = 2.
    // If `calculatedFields` holds the former factor 2.5, the weight was typed, and counting boxes
    // again must keep 48 and not return to 24 × 2.5 = 60.
    const delivered = line(fields)
    const change = deliveryUnitCounting.count(delivered, countedField, toTheCent)
    // Merging shows the figures that must stay as they were, such as the 25 sales units of a
    // product without a weight factor.
    expect({ ...delivered, ...change }).toMatchObject(result)
    // The ordered figures must not be overwritten either; each is 999, so using one by mistake
    // would also spoil the results above.
    expect({ ...delivered, ...change }).toMatchObject(orderedFields)
  })

  // A new tax rate keeps the price without tax and derives the other one: a rate of -5 counts as
  // 0, so both are 10 and the amount is 25 × 10 = 250. A new price with tax is rounded before it
  // is used: 33.33 × 25 = 833.25. An emptied price gives the amount 0.
  test.each<[Parameters<typeof deliveryUnitCounting.change>[1], number | string, object]>([
    ['price', 20, { deliverTaxUnitPrice: 22.6, omTaxDeliverAmount: 565, omDeliverAmount: 500 }],
    ['taxPrice', 100 / 3, { deliverTaxUnitPrice: 33.33, deliverUnitPrice: 29.5, omTaxDeliverAmount: 833.25 }],
    ['taxRate', -5, { omTaxrate: 0, deliverTaxUnitPrice: 10, omTaxDeliverAmount: 250 }],
    ['taxRate', '', { omTaxrate: '', deliverTaxUnitPrice: 10 }],
    ['price', '', { deliverUnitPrice: '', omTaxDeliverAmount: 0 }],
  ])('for another %s: %s', (changedFigure, value, result) => {
    // Not merged here, so each expected figure must be in the returned change itself.
    expect(deliveryUnitCounting.change(line(pairs), changedFigure, value, toTheCent)).toMatchObject(result)
  })

  test('an emptied price stays empty after a change of the tax rate', () => {
    // The emptied price has to be part of the line before the rate changes; the second change must
    // not turn '' into 0.
    const emptied = { ...line(pairs), ...deliveryUnitCounting.change(line(pairs), 'taxPrice', '', toTheCent) }
    expect({ ...emptied, ...deliveryUnitCounting.change(emptied, 'taxRate', 9, toTheCent) }).toMatchObject({
      omTaxrate: 9,
      deliverTaxUnitPrice: '',
      omTaxDeliverAmount: 0,
    })
  })

  test('prices are rounded to the decimal places of their currency', () => {
    const priceIn = (currency: object) =>
      deliveryUnitCounting.change(line(pairs), 'taxPrice', 108, currencyPlaces(currency)).deliverUnitPrice
    // 108 / 1.13 is 95.575221 with the six places used when the currency sets none, and 96 with no
    // places.
    expect([priceIn({}), priceIn({ unitDecimal: 0, unitDecimalStr: '0' })]).toEqual([95.575221, 96])
  })
})

/**
 * Arvelin's cases are priced per piece. Quondel's are priced per KG or box where `isDefault` is
 * '1', unless no factor is known: then 100 pieces cost 100 × 4.52 = 452.
 */
const [quondel, arvelin] = [classicDeliveries.counting, arvelinDeliveries.counting]
const pieces = { omTaxrate: 13, omUnitprice: 100, omTaxUnitPrice: 113, unitMeasure: 2, fzUnitCode: 'KG', fzCoefficient: 2 }
/**
 * 3 packages of 12 and 5 loose pieces make 41 pieces; the loose ones take a fourth package.
 */
const packed = { ...pieces, omPackageSize: 12, omPackageNum: 3, omRemainder: 5 }
test.each<[string, typeof arvelin, CountedField, Partial<DeliveryLine>, object]>([
  ['pieces', arvelin, 'omQuantity', { ...pieces, omDeliverquantity: 3 }, { omTaxDeliverAmount: 339, omDeliverAmount: 300 }],
  ['packages', arvelin, 'omPackageNum', packed, { omDeliverquantity: 41, omAllPackageNum: 4 }],
  ['full packages', arvelin, 'omRemainder', { ...packed, omRemainder: 0 }, { omDeliverquantity: 36, omAllPackageNum: 3 }],
  ['kilograms', arvelin, 'fzQuantity', { ...pieces, omFzDeliverQuantity: 7 }, { omDeliverquantity: 3.5, omPackageNum: 0 }],
  ['0 kilograms', arvelin, 'fzQuantity', { ...packed, omFzDeliverQuantity: 0, omTaxDeliverAmount: 9 }, { omTaxDeliverAmount: 0 }],
  [
    'kilograms of what has no weight',
    arvelin,
    'fzQuantity',
    { ...pieces, fzCoefficient: null, omDeliverquantity: 3, omFzDeliverQuantity: 7 },
    { omDeliverquantity: 3 },
  ],
  [
    'pieces that were sold by the kilogram',
    quondel,
    'omQuantity',
    { omTaxrate: 13, omTaxUnitPrice: 4.52, isDefault: '1', fzUnitCode: 'KG', fzCoefficient: 2.5, omDeliverquantity: 100 },
    { omFzDeliverQuantity: 250, omTaxDeliverAmount: 1130 },
  ],
  [
    'pieces that cost what they weigh',
    quondel,
    'omQuantity',
    { ...weighed, fzCoefficient: 0.333, omTaxUnitPrice: 45.5, omDeliverquantity: 7 },
    { omFzDeliverQuantity: 2.33, omTaxDeliverAmount: 106.02 },
  ],
  [
    'many small pieces that cost what they weigh',
    quondel,
    'omQuantity',
    { ...weighed, fzCoefficient: '0.012500', omTaxUnitPrice: 320, omDeliverquantity: 250 },
    { omFzDeliverQuantity: 3.13, omTaxDeliverAmount: 1001.6 },
  ],
  [
    'kilograms that were typed',
    quondel,
    'fzQuantity',
    { ...weighed, fzCoefficient: 1.257, omTaxUnitPrice: 86, omFzDeliverQuantity: 19 },
    { omDeliverquantity: 15, omTaxDeliverAmount: 1634 },
  ],
  [
    'a piece that weighs next to nothing',
    quondel,
    'omQuantity',
    { ...weighed, fzCoefficient: 0.004, omTaxUnitPrice: 50, omDeliverquantity: 1 },
    { omFzDeliverQuantity: 0, omTaxDeliverAmount: 0.2 },
  ],
  [
    'a part of a box, which is counted in whole ones',
    quondel,
    'omQuantity',
    { ...pricedBoxes, fzCoefficient: 0.01, omDeliverquantity: 40 },
    { omFzDeliverQuantity: 0, omTaxDeliverAmount: 18.98 },
  ],
  [
    'a large box and a small part of the next',
    quondel,
    'omQuantity',
    { ...pricedBoxes, omTaxUnitPrice: 100, fzCoefficient: 0.0001, omDeliverquantity: 10090 },
    { omTaxDeliverAmount: 100.9 },
  ],
  [
    'kilograms that were weighed anew, and are paid for',
    quondel,
    'fzQuantity',
    {
      omTaxrate: 13,
      omTaxUnitPrice: 4,
      isDefault: '1',
      fzFixedUnit: '0',
      fzUnitCode: 'KG',
      fzUnitMeasure: 2,
      fzCoefficient: 2.5,
      omDeliverquantity: 20,
      omFzDeliverQuantity: 52.3,
    },
    { fzCoefficient: 2.615, omTaxDeliverAmount: 209.2 },
  ],
  [
    'three pieces to a box',
    quondel,
    'omQuantity',
    { ...pricedBoxes, fzCoefficient: 0.333333, omDeliverquantity: 3000 },
    { omFzDeliverQuantity: 1000, omTaxDeliverAmount: 47460 },
  ],
  [
    'boxes of which nobody knows the size',
    quondel,
    'fzQuantity',
    { ...pricedBoxes, omDeliverquantity: 200, omFzDeliverQuantity: 3 },
    { omTaxDeliverAmount: 142.38 },
  ],
  [
    'pieces of which nobody knows the weight',
    quondel,
    'omQuantity',
    { omTaxrate: 13, omTaxUnitPrice: 4.52, isDefault: '1', omDeliverquantity: 100 },
    { omTaxDeliverAmount: 452 },
  ],
  [
    'kilograms that were weighed',
    quondel,
    'fzQuantity',
    { ...pieces, fzFixedUnit: '0', omDeliverquantity: 10, omFzDeliverQuantity: 26 },
    { omDeliverquantity: 10, fzCoefficient: 2.6, omTaxDeliverAmount: 1130 },
  ],
  [
    'pieces beside a weight that was typed',
    quondel,
    'omQuantity',
    {
      ...pieces,
      fzFixedUnit: '0',
      omDeliverquantity: 10,
      omFzDeliverQuantity: 26,
      calculatedFields: new CalculatedFields([['coefficient', 2]]),
    },
    { omFzDeliverQuantity: 26, fzCoefficient: 2.6, omTaxDeliverAmount: 1130 },
  ],
  [
    'pieces beside a weight that was typed by mistake, and 0 in its place',
    quondel,
    'fzQuantity',
    {
      ...weighed,
      fzFixedUnit: '0',
      omTaxUnitPrice: 10,
      omDeliverquantity: 20,
      omFzDeliverQuantity: 0,
      fzCoefficient: 15,
      calculatedFields: new CalculatedFields([['coefficient', 2.5]]),
    },
    { omDeliverquantity: 20, omFzDeliverQuantity: 50, fzCoefficient: 2.5, omTaxDeliverAmount: 500 },
  ],
])('delivery in main units, by %s', (_, counting, countedField, fields, result) => {
  // The last case undoes a typing mistake: a weight of 0 brings back the former factor 2.5, so 20
  // pieces weigh 50 KG again and cost 500.
  const delivered = line(fields)
  // Merged over the line because some cases expect untouched figures, such as the 10 pieces that
  // stay when 26 KG are weighed and only the factor becomes 2.6.
  expect({ ...delivered, ...counting.count(delivered, countedField, toTheCent) }).toMatchObject(result)
})
