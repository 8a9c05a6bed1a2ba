/*
 * Checks how typing a quantity, an auxiliary quantity or a price changes the other figures of a
 * stock-in line. Each case overrides some fields of one consistent line, runs one change function
 * on it and compares all four figures, so a figure that should have stayed is checked too.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { newStockLine } from './document'
import { changeApplyQuantity, changeAuxiliaryQuantity, changePrice, type OtherStockInLine } from './stockInRules'

/**
 * The two numbers of places differ, so that rounding a price like an amount would be noticed.
 */
const currency = { currencyCode: 'CNY', moneyDecimal: 2, unitDecimal: 4 }
const units = { unitMeasure: 3, auxiliaryUnitCode: 'BOX', auxiliaryUnitMeasure: 1, coefficient: 0.5 }
/**
 * The figures agree with each other: 3 × 0.5 = 1.5 and 3 × 2 = 6.
 */
const storedFigures = { applyQuantity: 3, auxiliaryQuantity: 1.5, price: 2, amount: 6 }

type Figures = [main: unknown, auxiliary: unknown, price: unknown, amount: unknown]

// In the case "halves", 1.0005 becomes 1.001, then 1.001 × 0.5 = 0.5005 becomes 0.5 and 1.001 ×
// 1.005 becomes 1.01. An auxiliary 2.04 is divided before it is rounded: 2.04 / 0.5 = 4.08, not 4.
test.each<[string, typeof changePrice, typedFields: Partial<OtherStockInLine>, Figures]>([
  ['a quantity', changeApplyQuantity, { applyQuantity: '2.0004' }, [2, 1, 2, 4]],
  ['halves', changeApplyQuantity, { applyQuantity: '1.0005', price: 1.005 }, [1.001, 0.5, 1.005, 1.01]],
  ['no quantity', changeApplyQuantity, { applyQuantity: '0' }, ['', '', 2, '']],
  ['a quantity without a price', changeApplyQuantity, { applyQuantity: '5', price: '' }, [5, 2.5, '', 6]],
  ['a quantity in one unit only', changeApplyQuantity, { applyQuantity: '5', auxiliaryUnitCode: '' }, [5, 1.5, 2, 10]],
  ['a quantity beside another that was counted', changeApplyQuantity, { applyQuantity: '5', coefficient: null }, [5, 1.5, 2, 10]],
  [
    'a quantity without known places',
    changeApplyQuantity,
    { applyQuantity: '62.875', unitMeasure: null },
    [62.875, 31.4, 2, 125.75],
  ],

  ['an auxiliary quantity', changeAuxiliaryQuantity, { auxiliaryQuantity: '2.04' }, [4.08, 2, 2, 8.16]],
  ['one of whole pieces', changeAuxiliaryQuantity, { auxiliaryQuantity: '2.3', unitMeasure: 0 }, [5, 2.3, 2, 10]],
  ['no auxiliary quantity', changeAuxiliaryQuantity, { auxiliaryQuantity: '' }, ['', '', 2, '']],
  ['one that nothing follows', changeAuxiliaryQuantity, { auxiliaryQuantity: '9', fixedUnit: '0' }, [3, '9', 2, 6]],
  ['nor with a number for that', changeAuxiliaryQuantity, { auxiliaryQuantity: '9', fixedUnit: 0 }, [3, '9', 2, 6]],
  // A coefficient of 0 must not be used as a divisor.
  ['one without a relation', changeAuxiliaryQuantity, { auxiliaryQuantity: '9', coefficient: 0 }, [3, '', 2, 6]],

  ['a price', changePrice, { price: '1.23456' }, [3, 1.5, 1.2346, 3.7]],
  ['no price', changePrice, { price: '' }, [3, 1.5, '', '']],
  ['a price of nothing yet', changePrice, { price: '5', applyQuantity: '' }, ['', 1.5, 5, '']],
])('quantities, price and amount after typing %s', (_, change, typedFields, figures) => {
  // Later spreads win, so a case can also replace a unit field, for example with a coefficient of
  // null.
  const line: OtherStockInLine = { ...newStockLine({ itemCode: 'M1' }, emptyPlace()), ...units, ...storedFigures, ...typedFields }
  change(line, currency)
  expect([line.applyQuantity, line.auxiliaryQuantity, line.price, line.amount]).toEqual(figures)
})
