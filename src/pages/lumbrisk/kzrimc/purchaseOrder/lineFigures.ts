import type { Quantity } from '@/business/purchasing/records'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Currency } from '../service'
import { factorOf } from '../units'
import type { OrderFormLine } from './records'

/** All that depends on one another. */
export const lineFigures: (keyof OrderFormLine)[] = [
  'convertOrderQuantity',
  'orderQuantity',
  'auxiliaryOrderQuantity',
  'convertOrderUnitCode',
  'convertOrderUnitName',
  'convertCoefficient',
  'purchasePrice',
  'discountRate',
  'discountPrice',
  'purchaseAmount',
]

export const isSome = (value: unknown) => decimal(value).gt(0)
/** Where nobody knows the places of a unit, no digit is lost. */
const inPlaces = (value: unknown, places?: number | string | null) =>
  isNull(places) ? decimal(value).toNumber() : reserveDecimal(value, Number(places))

/** The main quantity in purchase units. A third of a box has to end somewhere. */
const inPurchaseUnits = ({ orderQuantity, convertCoefficient }: OrderFormLine) =>
  reserveDecimal(decimal(orderQuantity).div(decimal(convertCoefficient)), 8) || ''

/** What follows from how much is bought, and from its price. */
export function follow(line: OrderFormLine, { moneyDecimal }: Currency) {
  const { convertOrderQuantity: typed, convertCoefficient, coefficient } = line
  // The places are those of the main unit.
  const places = line.convertOrderUnitCode === line.unitCode ? line.unitMeasure : undefined
  line.convertOrderQuantity = isSome(typed) ? inPlaces(typed, places) : ''
  // A quotient that was cut off does not lead back to the same quantity.
  const isInStep = decimal(line.convertOrderQuantity).eq(decimal(inPurchaseUnits(line)))
  const main = isInStep
    ? line.orderQuantity
    : inPlaces(numMulti(line.convertOrderQuantity, convertCoefficient), line.unitMeasure) || ''
  // As long as the quantity stays, so does what was counted in the auxiliary unit. Without a coefficient it is counted apart.
  if (isSome(coefficient) && !decimal(main).eq(decimal(line.orderQuantity)))
    line.auxiliaryOrderQuantity =
      main && line.auxiliaryUnitCode ? inPlaces(numMulti(main, coefficient), line.auxiliaryUnitMeasure) : ''
  line.orderQuantity = main
  line.purchaseAmount = round(numMulti(line.discountPrice, line.convertOrderQuantity), moneyDecimal)
}

/** The quantity in the auxiliary unit was typed. Where a main unit always has as many of them, the others follow. */
export function takeAuxiliary(line: OrderFormLine, currency: Currency) {
  const { auxiliaryOrderQuantity: typed, coefficient } = line
  if (String(line.auxiliaryFixedUnit) !== '1' || !isSome(coefficient)) return
  line.orderQuantity = inPlaces(decimal(typed).div(decimal(coefficient)), line.unitMeasure) || ''
  line.convertOrderQuantity = inPurchaseUnits(line)
  follow(line, currency)
}

/** The factor of the purchase unit was typed. What was counted in another unit by then is bought in this one. */
export function takeFactor(line: OrderFormLine) {
  if (!isSome(line.convertOrderQuantity)) line.convertOrderQuantity = inPurchaseUnits(line)
}

/** What a line costs for each main unit. */
export const mainPrice = ({ discountPrice, convertCoefficient }: OrderFormLine) =>
  decimal(discountPrice).div(decimal(convertCoefficient)).toFixed()

/** Takes over what the supplier asks for a main unit, or 0 where nothing is known of it. `own`: what the line costs all the same. */
export function takePrice(line: OrderFormLine, price: Quantity, currency: Currency, own?: Quantity) {
  line.purchasePrice = round(numMulti(price, line.convertCoefficient), currency.unitDecimal)
  line.discountPrice = own ?? 0
  if (own === undefined) takeDiscount(line, currency)
  else takeDiscountPrice(line, currency)
}

/** The discount was typed, and the price follows. Emptied, there is none. */
export function takeDiscount(line: OrderFormLine, currency: Currency) {
  if (isNull(line.discountRate)) line.discountRate = 100
  if (isSome(line.purchasePrice))
    line.discountPrice = round(decimal(line.purchasePrice).times(decimal(line.discountRate)).div(100), currency.unitDecimal)
  follow(line, currency)
}

/** The price was typed, and the discount follows. */
export function takeDiscountPrice(line: OrderFormLine, currency: Currency) {
  line.discountPrice = round(line.discountPrice, currency.unitDecimal)
  if (isSome(line.purchasePrice))
    line.discountRate = reserveDecimal(decimal(line.discountPrice).div(decimal(line.purchasePrice)).times(100), 2)
  follow(line, currency)
}

/** Its price follows once it is known how many main units this one has. */
export function takeUnit(line: OrderFormLine, unit: string) {
  const isMain = unit === line.unitCode
  Object.assign(line, {
    convertOrderUnitCode: unit,
    convertOrderUnitName: isMain ? line.unitName : unit,
    ...factorOf(isMain),
  })
}

/** Whether something was entered that `startAnew` would take back. */
export const isEntered = ({ convertOrderQuantity, auxiliaryOrderQuantity, purchasePrice, discountPrice }: OrderFormLine) =>
  isSome(convertOrderQuantity) || isSome(auxiliaryOrderQuantity) || !decimal(discountPrice).eq(decimal(purchasePrice))

/** With another supplier or on another day nothing holds of what was agreed. */
export const startAnew = (line: OrderFormLine) =>
  Object.assign(line, {
    convertOrderQuantity: '',
    orderQuantity: '',
    auxiliaryOrderQuantity: '',
    purchasePrice: 0,
    discountRate: 100,
    discountPrice: 0,
    purchaseAmount: 0,
    vendorMaterialSpec: undefined,
    vendorProductName: undefined,
  })
