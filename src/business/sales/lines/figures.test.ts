/*
 * Pins down the arithmetic behind order lines without a screen: typed calculations, the decimal
 * places of currencies and orders, and the recalculation of a line by `changeLine`. The fields of
 * three countings run through the same table of changes, and separate cases cover what differs,
 * such as list prices per box or prices per auxiliary unit. Where `toMatchObject` is used, further
 * fields in a result do not fail a case.
 */
import { describe, expect, test } from 'vitest'
import { evaluate } from '@/utils/calculation'
import { arvelinSales } from '../editions/arvelin'
import { classicSales } from '../editions/classic'
import { newHead } from '../orders/head/newHead'
import type { SalesOrderLine } from '../records'
import { currencyPlaces, orderPlaces } from './currency'
import { eitherUnit } from './counting/eitherUnit'
import { packages } from './counting/packages'
import { salesUnits } from './counting/salesUnits'
import { changeLine, type ChangedFigure } from './figures'

const toTheCent = { price: 2, money: 2 }
const line = (fields: Partial<SalesOrderLine>): SalesOrderLine => ({ omProductmodel: 'P', omProductname: '产品', ...fields })

// Text that is not a complete calculation gives undefined and no partial result, and so does a
// division by 0. The comparison is exact: 0.1+0.2 has to be 0.3, while 100/3 keeps its
// floating-point digits.
test.each([
  ['12*3', 36],
  ['12.5*2=', 25],
  ['100/3=', 33.333333333333336],
  ['-(2+1) * .5', -1.5],
  ['1e3 + 2', 1002],
  ['0.1+0.2', 0.3],
  ['', undefined],
  ['=', undefined],
  ['2+', undefined],
  ['(2', undefined],
  ['2 3', undefined],
  ['4/0', undefined],
  ['1,5', undefined],
  ['alert(1)', undefined],
])('%j is calculated as %s', (text, value) => {
  expect(evaluate(text)).toBe(value)
})

// The text decides whether places are configured: with an empty `unitDecimalStr`, the 2 in
// `unitDecimal` is ignored and 6 applies, whereas '0' makes 0 places valid.
test.each([
  [{ unitDecimal: 2, unitDecimalStr: '', moneyDecimal: 2, moneyDecimalStr: '2' }, 6, 2],
  [{ unitDecimal: 0, unitDecimalStr: '0', moneyDecimal: '3', moneyDecimalStr: 3 }, 0, 3],
  [undefined, 6, 6],
])('a currency %j has %d places for prices and %d for amounts', (currency, price, money) => {
  expect(currencyPlaces(currency)).toEqual({ price, money })
})

const yuan = { unitDecimal: 4, unitDecimalStr: '4', moneyDecimal: 2, moneyDecimalStr: '2' }
const yen = { unitDecimal: 0, unitDecimalStr: '0', moneyDecimal: 0, moneyDecimalStr: '0' }
/**
 * Has the same numbers as `yen`; only the empty texts tell missing settings from a currency
 * without decimals.
 */
const unset = { unitDecimal: 0, unitDecimalStr: '', moneyDecimal: 0, moneyDecimalStr: '' }
// A stored 0 falls back to the currency, which gives 4 and 2 for `yuan` but 0 for `yen`. The last
// case ignores the stored 2 and 1, as that edition does not store places.
test.each([
  ['arvelin', arvelinSales, { unitDecimal: 2, moneyDecimal: '1' }, yuan, 2, 1],
  ['arvelin', arvelinSales, { unitDecimal: 0, moneyDecimal: null }, yuan, 4, 2],
  ['arvelin', arvelinSales, { unitDecimal: 0, moneyDecimal: '0' }, yen, 0, 0],
  ['arvelin', arvelinSales, { unitDecimal: 0, moneyDecimal: '0' }, unset, 6, 6],
  // The currency is no longer in the list, or not loaded.
  ['arvelin', arvelinSales, { unitDecimal: 0, moneyDecimal: '0' }, undefined, 6, 6],
  ['arvelin', arvelinSales, {}, yuan, 4, 2],
  ['quondel', classicSales, { unitDecimal: 2, moneyDecimal: 1 }, yuan, 4, 2],
])(
  'an order of %s (%#) has its own decimal places if the edition stores them',
  (_, edition, ownPlaces, currency, price, money) => {
    expect(orderPlaces(edition, { ...newHead(), ...ownPlaces }, currency)).toEqual({ price, money })
  },
)

describe.each([
  {
    edition: 'vantrel',
    fields: salesUnits.fields,
    price: 'salesUnitprice',
    taxPrice: 'salesTaxUnitPrice',
    quantity: 'salesUnitQuantity',
  },
  { edition: 'quondel', fields: eitherUnit.fields, price: 'omUnitprice', taxPrice: 'omTaxUnitPrice', quantity: 'omQuantity' },
  { edition: 'arvelin', fields: packages.fields, price: 'omUnitprice', taxPrice: 'omTaxUnitPrice', quantity: 'omQuantity' },
])('the figures of $edition', ({ fields, price, taxPrice, quantity }) => {
  // Sold at 100 with a list price of 125, so the discount is 0.8; 3 × 113 gives 339, of which 39
  // is tax. Without `meteringCoefficient`, a sales unit counts as one main unit.
  const base = line({ omTaxrate: 13, omPrice: 125, omTaxPrice: 141.25, [price]: 100, [taxPrice]: 113, [quantity]: '3' })
  const sale = { omTaxSaleAmount: 339, omSaleAmount: 300, omTaxAmount: 39 }

  // An entered 100 / 3 is multiplied before it is rounded: 3 of them give 100, where 33.33 would
  // give 99.99. A price of 0 resets the discount to 1.
  test.each<[ChangedFigure, number | string, object]>([
    ['quantity', '', { ...sale, omTaxProAmount: 423.75, omProAmount: 375 }],
    ['price', 100, { ...sale, omDiscountrate: 0.8, [taxPrice]: 113 }],
    ['taxPrice', 113, { ...sale, omDiscountrate: 0.8, [price]: 100 }],
    ['taxPrice', 100 / 3, { omTaxSaleAmount: 100, [price]: 29.5 }],
    ['taxRate', 0, { omTaxPrice: 125, [taxPrice]: 100, omTaxSaleAmount: 300, omSaleAmount: 300, omTaxAmount: 0 }],
    ['taxRate', '', { omTaxrate: '0.00', omTaxAmount: 0 }],
    ['discount', 0.8, { ...sale, [price]: 100, [taxPrice]: 113 }],
    ['price', 0, { omDiscountrate: 1, [taxPrice]: 0, omTaxSaleAmount: 0 }],
  ])('after a %s of %s', (changedFigure, value, result) => {
    expect(changeLine(base, changedFigure, value, fields, toTheCent)).toMatchObject(result)
  })

  test('a gift stays free of charge with any discount', () => {
    // `toEqual` also fails if a price or an amount is returned besides the discount.
    expect(changeLine({ ...base, omGiftTag: true }, 'discount', 0.5, fields, toTheCent)).toEqual({ omDiscountrate: 0.5 })
  })
})

// The exact product of 0.15 and 1.5 is 0.225, but the floating-point one lies just below it and is
// therefore rounded down.
test('amounts are rounded like floating-point numbers, as the service does', () => {
  const priced = line({ omTaxrate: 0, omTaxUnitPrice: 0.15, omQuantity: 1.5 })
  for (const fields of [eitherUnit.fields, packages.fields])
    expect(changeLine(priced, 'quantity', '', fields, toTheCent)).toMatchObject({ omTaxSaleAmount: 0.22 })
})

test('the list price is per main unit, and multiplied by 12 for a box of 12', () => {
  // A list price of 10 per piece makes 120 per box, so 108 is a discount of 0.9. Two boxes amount
  // to 216, or 240 at the list price.
  const box = line({ omTaxrate: 0, omPrice: 10, omTaxPrice: 10, meteringCoefficient: '12.000000', salesUnitQuantity: 2 })
  expect(changeLine(box, 'price', 108, salesUnits.fields, toTheCent)).toMatchObject({ omDiscountrate: 0.9, omTaxSaleAmount: 216 })
  expect(changeLine(box, 'discount', 0.9, salesUnits.fields, toTheCent)).toMatchObject({ salesUnitprice: 108 })
  expect(changeLine(box, 'quantity', '', salesUnits.fields, toTheCent)).toMatchObject({ omTaxProAmount: 240 })
})

test('if the price is per auxiliary unit, it is multiplied by that quantity', () => {
  // The same goods in both units: 3 × 11.3 is 33.9, and 30 × 11.3 is 339.
  const priced = line({ omTaxrate: 13, omPrice: 10, omTaxPrice: 11.3, omTaxUnitPrice: 11.3, omQuantity: 3, fzQuantity: 30 })
  const amountOf = (isDefault: string) =>
    changeLine({ ...priced, isDefault }, 'quantity', '', eitherUnit.fields, toTheCent).omTaxSaleAmount
  expect([amountOf('0'), amountOf('1')]).toEqual([33.9, 339])
})

// With 0 pieces there is nothing to divide by, so the prices become 0 while the entered amount is
// still split into 100 and 25. With 2 pieces, 200 and 250 give 100 and 125 each.
test.each<[ChangedFigure, number, number, object]>([
  ['taxAmount', 125, 0, { omSaleAmount: 100, omTaxAmount: 25, omUnitprice: 0, omTaxUnitPrice: 0, omDiscountrate: 1 }],
  ['amount', 200, 2, { omTaxSaleAmount: 250, omTaxAmount: 50, omUnitprice: 100, omTaxUnitPrice: 125, omDiscountrate: 0.8 }],
])('an entered %s of %s for %d pieces sets the prices', (changedFigure, value, omQuantity, result) => {
  const sold = line({ omTaxrate: 25, omPrice: 125, omTaxPrice: 156.25, omQuantity })
  expect(changeLine(sold, changedFigure, value, packages.fields, toTheCent)).toMatchObject(result)
})
