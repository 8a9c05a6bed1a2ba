/*
 * Checks the reckoning and the rules behind purchase arrivals without a page. Most functions under
 * test change the row or line they are given, so the tests look at that object afterwards.
 * `takeFigure` returns its message, while `takeDelivered` tells it through the shared toast, which
 * is cleared before it is read. Lines made by hand and lines from an order follow different rules
 * and are tested apart.
 */
import { expect, test } from 'vitest'
import { takeCounted, takeDelivered } from '@/business/purchasing/delivered'
import type { ArrivalLine, Material, OrderLine } from '@/business/purchasing/records'
import { shownToast } from '@/kit/notices/toast'
import { orderedGoods, orderedWays } from './arrivals/orderRules'
import { pricedLine, takeFigure } from './choice/priced'
import { byHand, costFaults, follow, handLine, lineFaults, priced, takeUnit } from './hand/handLine'
import type { HandLine } from './hand/records'
import { withHandler } from './service'

// The id may come in `purchaser` or in `purchaserId`, and the name in either of two fields.
// Whatever the shape, the id ends in `purchaserId` and the name in `purchaser`.
test.each([
  [{ purchaser: 'u5', purchaserName: '王五' }],
  [{ purchaserId: 'u5', purchaser: '王五', purchaserName: '王五' }],
  [{ purchaserId: 'u5', purchaser: '王五' }],
])('the handler of an arrival that comes with %j', handler =>
  expect(withHandler({ id: 'a1', arrivalNo: 'DH1', status: 'newing', ...handler })).toMatchObject({
    purchaserId: 'u5',
    purchaser: '王五',
  }),
)

const currency = { currencyCode: 'CNY', moneyDecimal: 2, unitDecimal: 4 }
const ordered = { id: 'L1', orderNo: 'CD1', rowIndex: 10, itemCode: 'M1', itemName: '螺栓', syQty: 100, returnQuantity: 0 }

// With 100 left and 10 allowed on top, 105 passes and 111 does not. The allowance may be a text
// such as "10.000000" or "10%". Without it 101 is refused, but it passes once something was
// returned. 2.345 is rounded to the 2 places of its unit, 2.35.
test.each<[typed: number, more: Partial<OrderLine>, quantity: unknown, told?: string]>([
  [105, { overCharge: 'Y', overChargeQty: 10, overChargeRate: 10 }, 105],
  [
    111,
    { overCharge: 'Y', overChargeQty: '10.000000', overChargeRate: '10%' },
    '',
    '物料[螺栓]的送货数量超出允许范围，超收比例为10%！',
  ],
  [101, {}, '', '物料[螺栓]的送货数量不能超过订单剩余数量！'],
  [101, { returnQuantity: 1 }, 101],
  [2.345, { unitMeasure: 2 }, 2.35],
])('of an order line, %d with %j becomes %j', (typed, more, quantity, told) => {
  const row = { line: { unitMeasure: 0, discountPrice: 2, ...ordered, ...more }, quantity: typed }
  expect(takeFigure(row, 'quantity', currency)).toBe(told)
  // A refused quantity is an empty text, which `Number` turns into 0, so the expected amount is
  // then 0 as well.
  expect(row).toMatchObject({ quantity, line: { arrivalAmount: Number(quantity) * 2 } })
})

// A typed price is rounded to 4 places and gives the amount: 1.0001 × 3 = 3.0003, kept as 3. A
// typed amount is rounded to 2 places and gives the price: 10 / 3 = 3.3333. Without a quantity
// there is nothing to divide by, and both stay.
test.each([
  [3, 'discountPrice' as const, { discountPrice: '1.00006', arrivalAmount: 9 }, { discountPrice: 1.0001, arrivalAmount: 3 }],
  [3, 'arrivalAmount' as const, { discountPrice: 1, arrivalAmount: '10.004' }, { discountPrice: 3.3333, arrivalAmount: 10 }],
  ['', 'arrivalAmount' as const, { discountPrice: 1, arrivalAmount: 10 }, { discountPrice: 1, arrivalAmount: 10 }],
])('%d pieces whose %s was typed', (quantity, figure, typed, now) => {
  const row = { line: { ...ordered, ...typed }, quantity }
  takeFigure(row, figure, currency)
  expect(row.line).toMatchObject(now)
})

test('an order line begins an arrival in all its units, with what it costs', () => {
  const units = { convertOrderUnitCode: 'BOX', convertOrderUnitName: '箱', convertCoefficient: 12.5, unitMeasure: 1 }
  const auxiliary = { auxiliaryUnitCode: 'PAL', coefficient: 0.01, auxiliaryUnitMeasure: 2 }
  // 3 boxes of 12.5 are 37.5 main units, and 37.5 × 0.01 = 0.375 is rounded to 0.38 pallets.
  expect(pricedLine({ ...ordered, ...units, ...auxiliary, discountPrice: 8, detailRemark: '急' }, 3)).toMatchObject({
    orderNo: 'CD1',
    orderRowIndex: 10,
    remark: '急',
    arrivalQuantity: 3,
    convertShipQuantity: 3,
    shipQuantity: 37.5,
    auxiliaryUnitQuantity: 0.38,
    arrivalPrice: 8,
    convertArrivalUnitCode: 'BOX',
    convertArrivalUnitName: '箱',
  })
  // A factor of 0 cannot convert anything, so the main quantity the line already has, 7, is kept.
  expect(pricedLine({ ...ordered, convertCoefficient: 0, shipQuantity: 7 }, 3)).toMatchObject({
    shipQuantity: 7,
    auxiliaryUnitQuantity: 0,
  })
})

const material: Material = { id: 'item-1', itemCode: 'M1', unitCode: '件', sgCode: 'W1', sgName: '原料仓', unitMeasure: 2 }
const pallets = { unitCode: '托', unitMeasure: '1', coefficient: '0.5' }
const boxes = { unitCode: '箱', coefficient: 0.1, fixedUnit: '1' }

// A unit that is not in the given list is left empty. The first auxiliary unit is taken unless the
// material names one, and the material's own factor (0.2) and fixed flag (0) win over those in the
// list (0.1 and "1"). A missing flag becomes "0".
test.each<[Partial<Material>, object]>([
  [{}, { id: '', convertArrivalUnitCode: '件', convertCoefficient: 1, convertShipQuantity: '', storageName: '原料仓' }],
  [{ unitCode: '吨' }, { convertArrivalUnitCode: '' }],
  [
    { auxiliaryInfo: [pallets, boxes] },
    { auxiliaryUnitCode: '托', auxiliaryUnitMeasure: 1, coefficient: 0.5, auxiliaryFixedUnit: '0' },
  ],
  [
    { auxiliaryInfo: [pallets, boxes], auxiliaryUnitCode: '箱', coefficient: 0.2 },
    { auxiliaryUnitCode: '箱', coefficient: 0.2, auxiliaryFixedUnit: '1' },
  ],
  [{ auxiliaryInfo: [boxes], auxiliaryUnitCode: '箱', auxiliaryFixedUnit: 0 }, { auxiliaryFixedUnit: 0 }],
])('a chosen material with %j becomes a line', (more, line) =>
  expect(handLine({ ...material, ...more }, ['件', '箱'], '')).toMatchObject(line),
)

/**
 * The price is set before the quantity is taken in, so that the amount can follow from both: 3 ×
 * 2.5 = 7.5.
 */
function handed(quantity: string, price = 2.5): HandLine {
  const line = { ...handLine({ ...material, auxiliaryInfo: [pallets] }, ['件'], ''), convertShipQuantity: quantity }
  priced(line, price, currency)
  takeDelivered(
    line,
    byHand(() => currency),
  )
  return line
}

// Too many digits before or after the point empty the quantity with a message. An empty field is
// emptied too, but silently.
test.each([
  ['3', { convertShipQuantity: 3, shipQuantity: 3, auxiliaryUnitQuantity: 1.5, arrivalAmount: 7.5 }],
  ['1234567890', { convertShipQuantity: '', shipQuantity: '', arrivalAmount: 0 }],
  ['0.123456789', { convertShipQuantity: '' }],
  ['', { convertShipQuantity: '' }],
])('without an order, %j is delivered', (quantity, line) => {
  shownToast.text = ''
  expect(handed(quantity)).toMatchObject(line)
  expect(shownToast.text).toBe(quantity && !line.convertShipQuantity ? '送货数量输入不合法！' : '')
})

// Without decimal places 2.5 becomes 3, and 0.4 becomes 0: as a delivery that is emptied, as a
// count it stays 0. The places belong to the main unit, so 2.5 cartons stay 2.5, while 2.5 ×
// 12.375 = 30.9375 is rounded to 30.94.
test.each<[string, unitMeasure: number, typed: string, delivered: object, counted: unknown]>([
  ['valves', 0, '2.5', { convertShipQuantity: 3, shipQuantity: 3, arrivalAmount: 6 }, 3],
  ['nuts', 0, '0.4', { convertShipQuantity: '', shipQuantity: '', arrivalAmount: 0 }, 0],
  ['resin in cartons', 2, '2.5', { convertShipQuantity: 2.5, shipQuantity: 30.94, arrivalAmount: 5 }, '2.5'],
])('without an order, %s come in the places of their unit', (_, unitMeasure, typed, delivered, counted) => {
  // For whole units this is `false`, and spreading `false` adds no fields.
  const inCartons = unitMeasure > 0 && { convertArrivalUnitCode: '箱', convertCoefficient: 12.375 }
  const line = { ...handLine({ ...material, unitMeasure }, ['件'], ''), ...inCartons, arrivalPrice: 2 }
  const ways = byHand(() => currency)
  Object.assign(line, { convertShipQuantity: typed, arrivalQuantity: typed })
  takeDelivered(line, ways)
  takeCounted(line, ways)
  expect(line).toMatchObject({ ...delivered, arrivalQuantity: counted })
})

test('goods that come in cartons cost as much as their pieces', () => {
  const line = handed('3')
  // The new unit has no factor yet, so the price falls to 0 until one is typed. With 12 in a
  // carton the price is 2.5 × 12 = 30, the 3 cartons hold 36 pieces or 18 pallets, and they cost
  // 90.
  takeUnit(line, '箱')
  priced(line, 2.5, currency)
  expect(line).toMatchObject({ convertArrivalUnitName: '箱', convertCoefficient: '', arrivalPrice: 0 })
  line.convertCoefficient = '12'
  priced(line, 2.5, currency)
  follow(line, currency)
  expect(line).toMatchObject({ shipQuantity: 36, auxiliaryUnitQuantity: 18, arrivalPrice: 30, arrivalAmount: 90 })
  // Back in the main unit, the factor is 1 again and no longer counts as the user's own.
  takeUnit(line, '件')
  expect(line).toMatchObject({ convertCoefficient: 1, cusCoefficientFlag: 0 })
})

test('all that is wrong with the lines and the costs is said', () => {
  // A price of 0 is no fault, so the first line is not named. An empty quantity is told twice, for
  // the typed unit and for the main unit. 1e15 lies above the highest price allowed.
  expect(lineFaults([handed('3', 0), handed(''), { ...handed('3'), convertCoefficient: 0, arrivalPrice: 1e15 }])).toEqual([
    '到货明细行[2]送货数量不可为空或0',
    '到货明细行[2]送货数量主不可为空或0',
    '到货明细行[3]转换系数不可为空或0',
    '到货明细行[3]采购价格超出取值范围[-99999999999999~99999999999999]',
  ])
  // A cost needs both its item and its amount; the second lacks the one, the third the other.
  expect(costFaults([{ costItem: '运费', costAmount: '20' }, { costItem: '装卸' }, { costAmount: 3 }])).toEqual([
    '费用明细行[2]未填写事项或费用',
    '费用明细行[3]未填写事项或费用',
  ])
})

// "Y" allows 10 + 2 = 12, so 12 still passes and 12.5 does not. "N" and an unknown setting both
// stop at 10. A quantity of 0 has a message of its own.
test.each<[overCharge: string | undefined, typed: number, quantity: unknown, told: string]>([
  ['Y', 12, 12, ''],
  ['Y', 12.5, '', '物料[螺栓]的送货数量超出允许范围，超收比例为20%！'],
  ['N', 10.5, '', '送货数量不能超过订单剩余数量'],
  [undefined, 10.5, '', '送货数量不能超过订单剩余数量'],
  ['N', 3.14159, 3.142, ''],
  ['N', 0, '', '送货数量须大于0'],
])('of an arrival with over-receipt %s, %d becomes %j', (overCharge, typed, quantity, told) => {
  const limits = { syQty: 10, overChargeQty: 2, overChargeRate: '20%', unitMeasure: 3, convertCoefficient: 2 }
  // The auxiliary quantity starts at 7, a value no row expects, so a figure that was not reckoned
  // again shows up.
  const pieces = { auxiliaryUnitCode: 'PC', auxiliaryUnitMeasure: 3, coefficient: '0.500000', auxiliaryUnitQuantity: 7 }
  const line = { id: 'A1', itemCode: 'M1', itemName: '螺栓', ...limits, ...pieces, convertShipQuantity: typed, arrivalPrice: 2 }
  shownToast.text = ''
  takeDelivered(
    line,
    orderedGoods(() => overCharge),
  )
  // Factor and price are both 2, so one number serves as main quantity and as amount; for 3.142 it
  // is 6.284, not rounded as the line names no money places.
  const amount = Number(quantity) * 2
  expect(line).toMatchObject({
    convertShipQuantity: quantity,
    convertArrivalQuantity: quantity,
    shipQuantity: amount,
    auxiliaryUnitQuantity: amount / 2,
    arrivalAmount: amount,
  })
  expect(shownToast.text).toBe(told)
})

test('how much may come counts when the goods are delivered, and all lines are named', () => {
  const line = (id: string, convertShipQuantity: number): ArrivalLine => ({ id, itemCode: 'M1', syQty: 10, convertShipQuantity })
  const lines = [line('A1', 3), line('A2', 0), line('A3', 11)]
  const { lineFault } = orderedWays(() => 'N')
  // 11 of 10 passes while the arrival is new, and is a fault only on delivery. The text names each
  // faulty line, but `line` is the first of them.
  expect(lineFault(lines, 'newing')).toEqual({ line: lines[1], text: '行[2]到货数量必须大于0！' })
  expect(lineFault(lines, 'delivery')?.text).toBe('行[2]到货数量必须大于0！,行[3]送货数量不能超过订单剩余数量')
  expect(lineFault([lines[0]], 'delivery')).toBeUndefined()
})
