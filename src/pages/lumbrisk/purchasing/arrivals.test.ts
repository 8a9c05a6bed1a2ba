/*
 * Runs the quantity, price and unit rules of purchase arrivals on plain line objects, without a
 * page or a server. The cases follow three ways to a line: choosing order lines, entering a line
 * by hand, and correcting the delivered quantity of an order line. The tested functions change the
 * line in place, so most tests build a fresh one, apply one figure and compare the rest. Rejected
 * quantities are seen as an emptied field plus a message, which is either returned or read from
 * the shared toast.
 */
import { expect, test } from 'vitest'
import { applyCountedQuantity, applyDeliveredQuantity } from '@/business/purchasing/deliveredQuantity'
import type { ArrivalLine, Material, OrderLine } from '@/business/purchasing/records'
import { shownToast } from '@/kit/notices/toast'
import { orderDelivery, orderChecks } from './arrivals/orderRules'
import { pricedLine, applyFigure } from './choice/priced'
import { manualDelivery, costFaults, updateFigures, handLine, lineFaults, applyPrice, applyUnit } from './hand/handLine'
import type { HandLine } from './hand/records'
import { withHandler } from './service'

// Without `purchaserId`, `purchaser` holds the ID and `purchaserName` the name. With
// `purchaserId`, `purchaser` is already the name and must not be taken for an ID.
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
const orderLine = { id: 'L1', orderNo: 'CD1', rowIndex: 10, itemCode: 'M1', itemName: '螺栓', syQty: 100, returnQuantity: 0 }

// The limit is `syQty` plus `returnQuantity`, plus `overChargeQty` if `overCharge` is "Y". So 105
// is within 100 + 0 + 10, 111 is not, and 101 passes only when one piece was returned. Limits may
// arrive as text such as "10.000000", and the message shows the rate without a doubled percent
// sign.
test.each<[typedValue: number, more: Partial<OrderLine>, quantity: unknown, fault?: string]>([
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
])('a delivered quantity of %d with %j becomes %j', (typedValue, more, quantity, fault) => {
  // `more` is spread last so that a case can replace the whole-number `unitMeasure`.
  const row = { line: { unitMeasure: 0, discountPrice: 2, ...orderLine, ...more }, quantity: typedValue }
  expect(applyFigure(row, 'quantity', currency)).toBe(fault)
  // A rejected quantity is '', which `Number` turns into 0, so the amount must drop to 0 as well.
  expect(row).toMatchObject({ quantity, line: { arrivalAmount: Number(quantity) * 2 } })
})

// Price and amount drive each other. A price of 1.00006 is rounded to 1.0001, and 3 pieces give
// 3.0003, stored as 3. An amount of 10.004 becomes 10, and 10 / 3 gives the price 3.3333. With no
// quantity there is nothing to divide by, so the price stays 1.
test.each([
  [3, 'discountPrice' as const, { discountPrice: '1.00006', arrivalAmount: 9 }, { discountPrice: 1.0001, arrivalAmount: 3 }],
  [3, 'arrivalAmount' as const, { discountPrice: 1, arrivalAmount: '10.004' }, { discountPrice: 3.3333, arrivalAmount: 10 }],
  ['', 'arrivalAmount' as const, { discountPrice: 1, arrivalAmount: 10 }, { discountPrice: 1, arrivalAmount: 10 }],
])('price and amount of %d pieces after typing %s', (quantity, figure, typedValue, expected) => {
  const row = { line: { ...orderLine, ...typedValue }, quantity }
  applyFigure(row, figure, currency)
  expect(row.line).toMatchObject(expected)
})

// 3 boxes of 12.5 give 37.5 in the main unit, and 37.5 * 0.01 = 0.375 is rounded to 0.38 pallets.
// With a coefficient of 0 the `shipQuantity` already in the line is kept.
test('a new arrival line has the units and the price of its order line', () => {
  const units = { convertOrderUnitCode: 'BOX', convertOrderUnitName: '箱', convertCoefficient: 12.5, unitMeasure: 1 }
  const auxiliary = { auxiliaryUnitCode: 'PAL', coefficient: 0.01, auxiliaryUnitMeasure: 2 }
  expect(pricedLine({ ...orderLine, ...units, ...auxiliary, discountPrice: 8, detailRemark: '急' }, 3)).toMatchObject({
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
  expect(pricedLine({ ...orderLine, convertCoefficient: 0, shipQuantity: 7 }, 3)).toMatchObject({
    shipQuantity: 7,
    auxiliaryUnitQuantity: 0,
  })
})

const material: Material = { id: 'item-1', itemCode: 'M1', unitCode: '件', sgCode: 'W1', sgName: '原料仓', unitMeasure: 2 }
const pallets = { unitCode: '托', unitMeasure: '1', coefficient: '0.5' }
const boxes = { unitCode: '箱', coefficient: 0.1, fixedUnit: '1' }

// A main unit outside the offered units leaves the delivery unit empty. If the material names no
// auxiliary unit, the first in its list applies, with its text figures turned into numbers. If it
// names one, its own coefficient wins (0.2, not 0.1) and only the missing fixed flag is taken from
// the list. A flag of 0 counts as present.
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
])('a selected material with %j becomes a line', (more, line) =>
  expect(handLine({ ...material, ...more }, ['件', '箱'], '')).toMatchObject(line),
)

/**
 * Builds a line as the page would: typed text goes in unchecked, then the delivery rules check it
 * and derive the other figures. One piece is half a pallet.
 */
function manualLine(quantity: string, price = 2.5): HandLine {
  const line = { ...handLine({ ...material, auxiliaryInfo: [pallets] }, ['件'], ''), convertShipQuantity: quantity }
  applyPrice(line, price, currency)
  applyDeliveredQuantity(
    line,
    manualDelivery(() => currency),
  )
  return line
}

// At most nine digits before the point and eight after it are accepted. An empty quantity is no
// format fault, so it shows no message.
test.each([
  ['3', { convertShipQuantity: 3, shipQuantity: 3, auxiliaryUnitQuantity: 1.5, arrivalAmount: 7.5 }],
  ['1234567890', { convertShipQuantity: '', shipQuantity: '', arrivalAmount: 0 }],
  ['0.123456789', { convertShipQuantity: '' }],
  ['', { convertShipQuantity: '' }],
])('the typed quantity %j of a manual line', (quantity, line) => {
  // The toast is shared by all cases, so a message from the previous one would otherwise remain.
  shownToast.text = ''
  expect(manualLine(quantity)).toMatchObject(line)
  expect(shownToast.text).toBe(quantity && !line.convertShipQuantity ? '送货数量输入不合法！' : '')
})

// In the main unit 2.5 becomes 3, and 0.4 becomes 0, which a delivered quantity shows as empty but
// a counted one as 0. Cartons keep 2.5, and only the result 2.5 * 12.375 = 30.9375 is rounded, to
// 30.94.
test.each<[string, unitMeasure: number, typedValue: string, delivered: object, counted: unknown]>([
  ['valves', 0, '2.5', { convertShipQuantity: 3, shipQuantity: 3, arrivalAmount: 6 }, 3],
  ['nuts', 0, '0.4', { convertShipQuantity: '', shipQuantity: '', arrivalAmount: 0 }, 0],
  ['resin in cartons', 2, '2.5', { convertShipQuantity: 2.5, shipQuantity: 30.94, arrivalAmount: 5 }, '2.5'],
])('the quantity of %s in a manual line is rounded by its unit', (_, unitMeasure, typedValue, delivered, counted) => {
  const inCartons = unitMeasure > 0 && { convertArrivalUnitCode: '箱', convertCoefficient: 12.375 }
  const line = { ...handLine({ ...material, unitMeasure }, ['件'], ''), ...inCartons, arrivalPrice: 2 }
  const delivery = manualDelivery(() => currency)
  Object.assign(line, { convertShipQuantity: typedValue, arrivalQuantity: typedValue })
  applyDeliveredQuantity(line, delivery)
  applyCountedQuantity(line, delivery)
  expect(line).toMatchObject({ ...delivered, arrivalQuantity: counted })
})

// Changing to cartons empties the coefficient, so the price is 0 until one is typed. With 12
// pieces per carton it is 2.5 * 12 = 30, and 3 cartons cost 90.
test('the price of a carton follows from the price of its pieces', () => {
  const line = manualLine('3')
  applyUnit(line, '箱')
  applyPrice(line, 2.5, currency)
  expect(line).toMatchObject({ convertArrivalUnitName: '箱', convertCoefficient: '', arrivalPrice: 0 })
  line.convertCoefficient = '12'
  applyPrice(line, 2.5, currency)
  // `applyPrice` leaves the quantities alone, so the 36 pieces and 18 pallets need this call.
  updateFigures(line, currency)
  expect(line).toMatchObject({ shipQuantity: 36, auxiliaryUnitQuantity: 18, arrivalPrice: 30, arrivalAmount: 90 })
  applyUnit(line, '件')
  expect(line).toMatchObject({ convertCoefficient: 1, cusCoefficientFlag: 0 })
})

// A price of 0 is no fault. An empty quantity is reported twice, since the main quantity derived
// from it is empty too. The third line keeps its earlier `shipQuantity`, so only its coefficient
// and price are faulty.
test('all faults of the lines and the costs are reported', () => {
  expect(
    lineFaults([manualLine('3', 0), manualLine(''), { ...manualLine('3'), convertCoefficient: 0, arrivalPrice: 1e15 }]),
  ).toEqual([
    '到货明细行[2]送货数量不可为空或0',
    '到货明细行[2]送货数量主不可为空或0',
    '到货明细行[3]转换系数不可为空或0',
    '到货明细行[3]采购价格超出取值范围[-99999999999999~99999999999999]',
  ])
  expect(costFaults([{ costItem: '运费', costAmount: '20' }, { costItem: '装卸' }, { costAmount: 3 }])).toEqual([
    '费用明细行[2]未填写事项或费用',
    '费用明细行[3]未填写事项或费用',
  ])
})

// The limit is 10, or 10 + 2 with "Y", and reaching it exactly is allowed. An unknown setting
// counts as no over-receipt.
test.each<[overCharge: string | undefined, typedValue: number, quantity: unknown, fault: string]>([
  ['Y', 12, 12, ''],
  ['Y', 12.5, '', '物料[螺栓]的送货数量超出允许范围，超收比例为20%！'],
  ['N', 10.5, '', '送货数量不能超过订单剩余数量'],
  [undefined, 10.5, '', '送货数量不能超过订单剩余数量'],
  ['N', 3.14159, 3.142, ''],
  ['N', 0, '', '送货数量须大于0'],
])('with over-receipt %s, a delivered quantity of %d becomes %j', (overCharge, typedValue, quantity, fault) => {
  const limits = { syQty: 10, overChargeQty: 2, overChargeRate: '20%', unitMeasure: 3, convertCoefficient: 2 }
  const pieces = { auxiliaryUnitCode: 'PC', auxiliaryUnitMeasure: 3, coefficient: '0.500000', auxiliaryUnitQuantity: 7 }
  const line = {
    id: 'A1',
    itemCode: 'M1',
    itemName: '螺栓',
    ...limits,
    ...pieces,
    convertShipQuantity: typedValue,
    arrivalPrice: 2,
  }
  shownToast.text = ''
  applyDeliveredQuantity(
    line,
    orderDelivery(() => overCharge),
  )
  // Coefficient and price are both 2, so one figure serves as main quantity and amount. The
  // auxiliary quantity is half of it, replacing the initial 7.
  const amount = Number(quantity) * 2
  expect(line).toMatchObject({
    convertShipQuantity: quantity,
    convertArrivalQuantity: quantity,
    shipQuantity: amount,
    auxiliaryUnitQuantity: amount / 2,
    arrivalAmount: amount,
  })
  expect(shownToast.text).toBe(fault)
})

// Row 3 exceeds its limit of 10 but passes while the status is "newing". The returned `line` is
// the first faulty one, while the text names each faulty row, counted from 1.
test('the limit of the order is only checked on delivery, and all faulty lines are reported', () => {
  const line = (id: string, convertShipQuantity: number): ArrivalLine => ({ id, itemCode: 'M1', syQty: 10, convertShipQuantity })
  const lines = [line('A1', 3), line('A2', 0), line('A3', 11)]
  const { lineFault } = orderChecks(() => 'N')
  expect(lineFault(lines, 'newing')).toEqual({ line: lines[1], text: '行[2]到货数量必须大于0！' })
  expect(lineFault(lines, 'delivery')?.text).toBe('行[2]到货数量必须大于0！,行[3]送货数量不能超过订单剩余数量')
  expect(lineFault([lines[0]], 'delivery')).toBeUndefined()
})
