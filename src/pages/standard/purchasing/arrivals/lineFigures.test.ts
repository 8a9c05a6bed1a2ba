/*
 * Checks how the figures of an arrival line follow from each other: quantity, packages, rest,
 * auxiliary quantity and amount. Each case puts input into a line and calls `applyFigure`, which
 * updates the other figures in place. The first table checks results after one or more inputs, the
 * second the limits and messages for quantities that were calculated rather than typed.
 */
import { expect, test } from 'vitest'
import { shipmentRules, someDelivered } from '@/business/purchasing/quantities'
import { shownToast } from '@/kit/notices/toast'
import { deepClone } from '@/utils/tool'
import { applyFigure, deliveryWith, type Figure } from './lineFigures'
import type { PricedLine } from './records'

/**
 * `unitMeasure` is the number of decimal places: with 2, an input of 3.456 becomes 3.45.
 */
const kilograms: PricedLine = { id: '1', itemCode: 'M-1', unitMeasure: 2, shipQuantity: 10 }
const pieces: PricedLine = { ...kilograms, unitMeasure: 0 }
/**
 * These figures agree with each other: 2 × 12 + 1 = 25.
 */
const packageFigures = { shipQuantity: 25, packageSize: 12, boxNum: 2, remainder: 1 }
const priceFigures = { arrivalPrice: 1.5, coefficient: 0.5 }

const withoutOrder = deliveryWith([someDelivered])
const withOrder = deliveryWith(shipmentRules)

type Input = { [field in Figure]?: number | string }
type Result = Partial<PricedLine>

test.each<[string, PricedLine, Input, Result]>([
  ['digits that the unit does not have are cut off', kilograms, { shipQuantity: '3.456' }, { shipQuantity: 3.45 }],
  ['whole pieces', pieces, { shipQuantity: '3.9' }, { shipQuantity: 3 }],
  [
    'all else follows from the quantity',
    { ...kilograms, ...packageFigures, ...priceFigures },
    { shipQuantity: '40' },
    { auxiliaryUnitQuantity: 20, boxNum: 3, remainder: 4, arrivalAmount: 60 },
  ],
  ['decimal fractions', kilograms, { shipQuantity: '0.7', packageSize: '0.1' }, { boxNum: 7, remainder: 0 }],
  [
    'more packages',
    { ...kilograms, ...packageFigures, ...priceFigures },
    { boxNum: '3' },
    { shipQuantity: 37, remainder: 1, auxiliaryUnitQuantity: 18.5, arrivalAmount: 55.5 },
  ],
  ['packages before anybody says how much is in one', pieces, { boxNum: '3', packageSize: '8' }, { shipQuantity: 24, boxNum: 3 }],
  ['packages of a quantity that is known', { ...pieces, shipQuantity: 25 }, { packageSize: '12' }, packageFigures],
  [
    'another size of packages that nobody has counted',
    { ...pieces, ...packageFigures },
    { shipQuantity: '500', packageSize: '50' },
    { shipQuantity: 500, boxNum: 10 },
  ],
  ['nothing beside the full packages', { ...pieces, ...packageFigures }, { remainder: '0' }, { shipQuantity: 24, boxNum: 2 }],
  ['an emptied rest', { ...pieces, ...packageFigures }, { remainder: '' }, packageFigures],
  [
    'another size of packages that were counted, with an emptied rest',
    { ...pieces, packageSize: 12 },
    { boxNum: '3', remainder: '', packageSize: '15' },
    { shipQuantity: 45, boxNum: 3 },
  ],
  ['no packages any more', { ...pieces, ...packageFigures }, { packageSize: '' }, { shipQuantity: 25, boxNum: 0, remainder: 0 }],
  [
    'the auxiliary quantity',
    { ...kilograms, ...packageFigures, ...priceFigures },
    { auxiliaryUnitQuantity: '6' },
    { shipQuantity: 12, boxNum: 1, remainder: 0, arrivalAmount: 18 },
  ],
  [
    'places of the auxiliary unit',
    { ...kilograms, coefficient: 0.05, auxiliaryUnitMeasure: 0 },
    { auxiliaryUnitQuantity: '2.7' },
    { auxiliaryUnitQuantity: 2, shipQuantity: 40 },
  ],
  ['cents for what is counted in pieces', pieces, { arrivalPrice: '0.359' }, { arrivalPrice: 0.35, arrivalAmount: 3.5 }],
])('the figures of a line are updated together: %s', (_, line, input, expected) => {
  let currentLine = line
  // The order of the keys is the order of typing, and it matters: the same figures entered in
  // another order may give another result.
  for (const [field, value] of Object.entries(input)) {
    // The form may replace a line by a copy.
    currentLine = deepClone({ ...currentLine, [field]: value })
    applyFigure(currentLine, field as Figure, withoutOrder)
  }
  expect(currentLine).toMatchObject(expected)
})

test.each<[string, Input, typeof withoutOrder, string, Result]>([
  [
    'too many packages',
    { boxNum: '9' },
    withOrder,
    '送货数量不能大于订单剩余数量',
    { shipQuantity: '', boxNum: 9, arrivalAmount: 0 },
  ],
  ['too much in auxiliary units', { auxiliaryUnitQuantity: 16 }, withOrder, '送货数量不能大于订单剩余数量', { shipQuantity: '' }],
  ['as much without an order', { boxNum: '9' }, withoutOrder, '', { shipQuantity: 109 }],
  ['nothing', { auxiliaryUnitQuantity: '' }, withoutOrder, '送货数量须大于0', { shipQuantity: '', boxNum: 0 }],
])('a calculated quantity is checked like a typed one: %s', (_, input, quantitySettings, message, expected) => {
  // 25 of the 30 that may be delivered are entered. 9 packages make 109 and 16 auxiliary units
  // make 32, so both exceed the order.
  const line = { ...kilograms, ...packageFigures, ...priceFigures, syQty: 30, ...input }
  // The toast is shared by all cases; without this, an earlier message could pass for the current
  // one.
  shownToast.text = ''
  applyFigure(line, Object.keys(input)[0] as Figure, quantitySettings)
  // A refused quantity is emptied, but the typed package count stays so that the user can correct
  // it.
  expect(line).toMatchObject(expected)
  expect(shownToast.text).toBe(message)
})
