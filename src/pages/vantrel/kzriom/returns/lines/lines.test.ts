/*
 * Checks how return lines are made from ordered lines and from products, how their quantities are
 * counted and cut, and how a price moves with its unit. The ordered line is made once and spread
 * into variants by the counting tests, so none of them writes into it. The price test goes through
 * `useReturnLine`, which writes into the line it is given, and so makes a new line for each case.
 */
import { expect, test } from 'vitest'
import type { OrderedLine } from '@/business/sales/deliveries/records'
import { vantrelReturns } from '../edition'
import { countReturned } from './count'
import { orderedReturns } from './newLines'
import { productReturns } from './products'
import { returnFault } from './rules'
import { useReturnLine, type ReturnWays } from './useReturnLine'

const yuan = { price: 4, money: 2 }

/** Sold in boxes of 12, of which the service writes some figures as texts. A piece weighs 0.125 kg. */
const ordered: OrderedLine = {
  id: 71 as never,
  omProductmodel: 'M-1',
  omProductname: '法兰螺栓',
  omUnit: 'PCS',
  unitName: '件',
  unitMeasure: null,
  salesUnit: 'BOX',
  salesUnitName: '盒',
  salesUnitMeasure: 0,
  meteringCoefficient: '12.000000',
  salesStockOut: '100.000000',
  salesStockReturnNum: 30,
  fzUnitCode: 'KG',
  fzUnitMeasure: 2,
  fzCoefficient: 0.125,
  omTaxrate: '13',
  salesUnitprice: 10,
  salesTaxUnitPrice: '11.300000',
  omReturnstock: 'W101',
  omReturnstockName: '原料仓',
  remark: '加急',
}
const [line] = orderedReturns([ordered], yuan)

// The quantity is read from `omReturnQuantity` of the order, which is absent here and counts as 0.
// The order's own remark is not handed on.
test('of what was ordered nothing comes back before somebody says how much', () => {
  expect(line).toMatchObject({
    omProductinfoid: 71,
    returnUnit: 'BOX',
    returnUnitQuantity: 0,
    omReturnQuantity: 0,
    omTaxReturnAmount: 0,
    omReturnStock: 'W101',
    remark: '',
  })
  expect(returnFault([line])).toMatchObject({ fault: 'M-1：本次退货数量不能为零' })
})

test('four pieces of a box of ten do not come back where only whole boxes are taken in', () => {
  // One piece is 0.1 of the main unit, so 4 × 0.1 = 0.4, which at 0 places comes to 0.
  const pieces = { ...line, returnUnitQuantity: 4, meteringCoefficient: 0.1, unitMeasure: 0 }
  const { change } = countReturned(pieces, 'salesUnitQuantity', { from: 'order', places: yuan })
  expect(returnFault([{ ...pieces, ...change }])).toMatchObject({ fault: 'M-1：本次退货数量不能为零' })
})

test('of pieces that were sold as such, nobody has to say how many are in one', () => {
  // Both units are now PCS, so `withFactor` puts 1 for the missing factor. For a box it would stay
  // unknown.
  const pieces = { ...ordered, salesUnit: 'PCS', meteringCoefficient: null }
  expect(orderedReturns([pieces], yuan)).toMatchObject([{ hasCoefficient: true, meteringCoefficient: 1 }])
})

/**
 * 100 boxes have left and 30 are back, which leaves 70: 70 × 12 = 840 pieces, 840 × 0.125 = 105
 * kg, 70 × 11.3 = 791 with tax and 70 × 10 = 700 without. Whichever quantity is typed too high,
 * the others are expected to follow the cut.
 */
const whole = { returnUnitQuantity: 70, omReturnQuantity: 840, fzQuantity: 105, omTaxReturnAmount: 791, omReturnAmount: 700 }
// 31.5 boxes less 30 leave 1.5, so 18 pieces instead of the 24 in two boxes. A `salesStockOut` of
// null sets no limit, unlike 0.
test.each([
  ['boxes', 'salesUnitQuantity', { returnUnitQuantity: 80 }, {}, whole, true],
  ['pieces', 'omQuantity', { omReturnQuantity: 841 }, {}, whole, true],
  ['kilograms', 'fzQuantity', { fzQuantity: 120 }, {}, whole, true],
  ['all that has left', 'salesUnitQuantity', { returnUnitQuantity: 70 }, {}, whole, false],
  // 18 pieces have left.
  ['half a box', 'salesUnitQuantity', { returnUnitQuantity: 2 }, { salesStockOut: 31.5 }, { omReturnQuantity: 18 }, true],
  ['nothing has left', 'salesUnitQuantity', { returnUnitQuantity: 1 }, { salesStockOut: 0 }, { omReturnQuantity: 0 }, true],
  ['nobody knows what has left', 'omQuantity', { omReturnQuantity: 1200 }, { salesStockOut: null }, {}, false],
] as const)('no more comes back than has left: %s', (_, counted, typed, more, expected, isCut) => {
  const found = countReturned({ ...line, ...more, ...typed }, counted, { from: 'order', places: yuan })
  expect(found).toMatchObject({ change: expected, isCut })
})

test('what nobody had ordered has no limit, and keeps the places of its unit', () => {
  // `salesStockOut` is 0, yet nothing is cut for 'customer'. 1.25 × 1000 = 1250, and 1.25 × 11.3 =
  // 14.125 becomes 14.13.
  const tons = { ...line, returnUnitQuantity: 1.25, returnUnitMeasure: 3, meteringCoefficient: 1000, salesStockOut: 0 }
  expect(countReturned(tons, 'salesUnitQuantity', { from: 'customer', places: yuan })).toMatchObject({
    change: { returnUnitQuantity: 1.25, omReturnQuantity: 1250, omTaxReturnAmount: 14.13 },
    isCut: false,
  })
})

test('a product comes back for what the customer pays, or for 1', () => {
  const product = { itemCode: 'P', itemName: '支架', unitCode: 'PCS', fzUnitCode: 'KG', fzUnitMeasure: 2, fzCoefficient: 0.125 }
  const [unpriced, priced] = productReturns([product, { ...product, omUnitprice: '2.500000', sgCode: 'W102' }], yuan)
  expect(unpriced).toMatchObject({ returnUnitPrice: 1, omTaxReturnAmount: 1, omReturnQuantity: 1, fzQuantity: 0.13 })
  expect(priced).toMatchObject({ returnTaxUnitPrice: 2.5, omReturnAmount: 2.5, omReturnStock: 'W102' })
  const many = productReturns(
    Array.from({ length: 500 }, () => product),
    yuan,
  )
  expect(new Set(many.map(({ omProductinfoid }) => omProductinfoid)).size).toBe(500)
  // The first line passes with its warehouse W102, so the fault belongs to the second.
  expect(returnFault([priced, unpriced])).toEqual({ entry: unpriced, fault: '退货仓库不能为空' })
})

const pallet = { unitCode: 'PAL', unitName: '托', unitMeasure: 0 }
const piece = { unitCode: 'PCS', unitName: '件', unitMeasure: 0 }
// From 1 for one piece, factors of 4 and then 40 give 4 and then 40, each reckoned from the agreed
// price. In the last case 35 is typed while the factor is unknown, so `agreed` stays at 1 for one
// piece, and the piece costs 1 again.
test.each<[string, steps: (number | typeof pallet | { price: number })[], price: number]>([
  ['follows once it is corrected what one holds', [pallet, 4, 40], 40],
  ['stays where it was typed', [pallet, 4, { price: 35 }, 40], 35],
  ['stays also where its unit is looked up once more', [pallet, { price: 35 }, pallet, 4, 40], 35],
  ['says nothing of a piece as long as nobody knows what one holds', [pallet, { price: 35 }, piece], 1],
])('the price of a pallet %s', (_, steps, price) => {
  const [sold] = productReturns([{ itemCode: 'P', itemName: '支架', unitCode: 'PCS', omUnitprice: 1 }], yuan)
  const ways: ReturnWays = { edition: vantrelReturns, from: 'customer', places: yuan, warehouses: [] }
  const work = useReturnLine(sold, ways)
  for (const step of steps) {
    // Numbers are sorted out first, because `in` throws on a primitive.
    if (typeof step === 'number') {
      sold.meteringCoefficient = step
      work.unit.changeFactor()
    } else if ('price' in step) {
      sold.returnTaxUnitPrice = step.price
      work.changePrice('taxPrice')
    } else work.unit.choose(step)
  }
  expect(sold).toMatchObject({ returnTaxUnitPrice: price, omTaxReturnAmount: price })
})
