/*
 * Checks the figures of return lines without a screen: how order lines and products become return
 * lines, how a quantity is converted and limited, which fault is reported, and how the price
 * follows a change of unit. The cases share one order line, turned into a return line once; they
 * spread it into new objects, so no case sees the changes of another. The last group differs: it
 * builds its own line and lets useReturnLine change it in place, step by step.
 */
import { expect, test } from 'vitest'
import type { OrderedLine } from '@/business/sales/deliveries/records'
import { vantrelReturns } from '../edition'
import { calculateReturn } from './count'
import { returnsOfOrderLines } from './newLines'
import { returnsOfProducts } from './products'
import { returnFault } from './rules'
import { useReturnLine, type ReturnContext } from './useReturnLine'

/**
 * Decimal places: four for prices, two for amounts.
 */
const yuan = { price: 4, money: 2 }

/** Sold in boxes of 12; a piece weighs 0.125 kg. The service sends some figures as strings. */
const orderLine: OrderedLine = {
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
const [line] = returnsOfOrderLines([orderLine], yuan)

test('the return quantity of an order line is 0 until the user enters it', () => {
  expect(line).toMatchObject({
    omProductinfoid: 71,
    returnUnit: 'BOX',
    returnUnitQuantity: 0,
    omReturnQuantity: 0,
    omTaxReturnAmount: 0,
    omReturnStock: 'W101',
    remark: '',
  })
  // A new line is therefore at fault until a quantity is entered, so an order line cannot be sent
  // by accident with quantity 0.
  expect(returnFault([line])).toMatchObject({ fault: 'M-1：本次退货数量不能为零' })
})

// 4 units at 0.1 are 0.4 main units, which round to 0 because unitMeasure allows no decimals.
// Neither 4 nor 0.1 is zero, so the fault has to come from the rule on omReturnQuantity.
test('a quantity that is 0 when rounded to main units cannot be returned', () => {
  const pieces = { ...line, returnUnitQuantity: 4, meteringCoefficient: 0.1, unitMeasure: 0 }
  const { change } = calculateReturn(pieces, 'salesUnitQuantity', { origin: 'order', places: yuan })
  expect(returnFault([{ ...pieces, ...change }])).toMatchObject({ fault: 'M-1：本次退货数量不能为零' })
})

// The sales unit equals omUnit here, which is what permits the 1; a missing coefficient of another
// unit is left as it is.
test('the coefficient of the main unit is 1 if the service omits it', () => {
  const pieces = { ...orderLine, salesUnit: 'PCS', meteringCoefficient: null }
  expect(returnsOfOrderLines([pieces], yuan)).toMatchObject([{ hasCoefficient: true, meteringCoefficient: 1 }])
})

/**
 * 100 boxes delivered minus 30 returned leave 70. These are 70 × 12 = 840 pieces and 840 × 0.125 =
 * 105 kg, worth 70 × 11.3 = 791 with tax and 70 × 10 = 700 without.
 */
const maximum = { returnUnitQuantity: 70, omReturnQuantity: 840, fzQuantity: 105, omTaxReturnAmount: 791, omReturnAmount: 700 }
// The limit is compared in boxes, whichever field was typed: 841 pieces are just over 70 boxes,
// and 120 kg are 960 pieces or 80 boxes. Exactly 70 passes uncut, and an unknown delivered
// quantity sets no limit.
test.each([
  ['boxes', 'salesUnitQuantity', { returnUnitQuantity: 80 }, {}, maximum, true],
  ['pieces', 'omQuantity', { omReturnQuantity: 841 }, {}, maximum, true],
  ['kilograms', 'fzQuantity', { fzQuantity: 120 }, {}, maximum, true],
  ['all that has left', 'salesUnitQuantity', { returnUnitQuantity: 70 }, {}, maximum, false],
  // 1.5 boxes can be returned, which are 18 pieces.
  ['half a box', 'salesUnitQuantity', { returnUnitQuantity: 2 }, { salesStockOut: 31.5 }, { omReturnQuantity: 18 }, true],
  ['nothing has left', 'salesUnitQuantity', { returnUnitQuantity: 1 }, { salesStockOut: 0 }, { omReturnQuantity: 0 }, true],
  ['nobody knows what has left', 'omQuantity', { omReturnQuantity: 1200 }, { salesStockOut: null }, {}, false],
] as const)('no more can be returned than was delivered: %s', (_, changedField, input, lineFields, expected, isCut) => {
  const result = calculateReturn({ ...line, ...lineFields, ...input }, changedField, { origin: 'order', places: yuan })
  expect(result).toMatchObject({ change: expected, isCut })
})

test('a product without an order has no limit, and keeps the decimal places of its unit', () => {
  // With origin "order", a delivered quantity of 0 would cut this line to 0. Here 1.25 × 1000
  // gives 1250 main units, and 1.25 × 11.3 = 14.125 is rounded to 14.13.
  const tons = { ...line, returnUnitQuantity: 1.25, returnUnitMeasure: 3, meteringCoefficient: 1000, salesStockOut: 0 }
  expect(calculateReturn(tons, 'salesUnitQuantity', { origin: 'customer', places: yuan })).toMatchObject({
    change: { returnUnitQuantity: 1.25, omReturnQuantity: 1250, omTaxReturnAmount: 14.13 },
    isCut: false,
  })
})

test('a returned product has the price of the customer, or 1', () => {
  const product = { itemCode: 'P', itemName: '支架', unitCode: 'PCS', fzUnitCode: 'KG', fzUnitMeasure: 2, fzCoefficient: 0.125 }
  const [unpriced, priced] = returnsOfProducts([product, { ...product, omUnitprice: '2.500000', sgCode: 'W102' }], yuan)
  // One piece weighs 0.125 kg, shown as 0.13 with the two places of the auxiliary unit.
  expect(unpriced).toMatchObject({ returnUnitPrice: 1, omTaxReturnAmount: 1, omReturnQuantity: 1, fzQuantity: 0.13 })
  expect(priced).toMatchObject({ returnTaxUnitPrice: 2.5, omReturnAmount: 2.5, omReturnStock: 'W102' })
  // All lines of one call share a timestamp, so this checks that the number after it differs for
  // each of the 500.
  const many = returnsOfProducts(
    Array.from({ length: 500 }, () => product),
    yuan,
  )
  expect(new Set(many.map(({ omProductinfoid }) => omProductinfoid)).size).toBe(500)
  // The first line has warehouse W102 and passes; the second has none, so the fault must point to
  // it.
  expect(returnFault([priced, unpriced])).toEqual({ entry: unpriced, fault: '退货仓库不能为空' })
})

const pallet = { unitCode: 'PAL', unitName: '托', unitMeasure: 0 }
const piece = { unitCode: 'PCS', unitName: '件', unitMeasure: 0 }
// A number in the steps is a newly known factor, a unit is a choice of the user, and an object
// with a price is a typed price. In the first case the price of 1 per piece becomes 4 and then 40,
// calculated from the entered price and not from the 4.
test.each<[string, steps: (number | typeof pallet | { price: number })[], price: number]>([
  ['follows once it is corrected what one holds', [pallet, 4, 40], 40],
  ['stays where it was typed', [pallet, 4, { price: 35 }, 40], 35],
  ['stays also where its unit is looked up once more', [pallet, { price: 35 }, pallet, 4, 40], 35],
  ['says nothing of a piece as long as nobody knows what one holds', [pallet, { price: 35 }, piece], 1],
])('the price of a pallet %s', (_, steps, price) => {
  const [returnLine] = returnsOfProducts([{ itemCode: 'P', itemName: '支架', unitCode: 'PCS', omUnitprice: 1 }], yuan)
  const context: ReturnContext = { edition: vantrelReturns, origin: 'customer', places: yuan, warehouses: [] }
  const work = useReturnLine(returnLine, context)
  for (const step of steps) {
    if (typeof step === 'number') {
      // The factor must be on the line before the call, because changeFactor reads it from there.
      returnLine.meteringCoefficient = step
      work.unit.changeFactor()
    } else if ('price' in step) {
      returnLine.returnTaxUnitPrice = step.price
      work.changePrice('taxPrice')
    } else work.unit.choose(step)
  }
  // The quantity stays 1, so the amount with tax equals the price.
  expect(returnLine).toMatchObject({ returnTaxUnitPrice: price, omTaxReturnAmount: price })
})
