import type { Quantity } from '@/business/purchasing/records'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Currency } from '../service'
import { factorOf } from '../units'
import type { OrderFormLine } from './records'

/** Fields of a line that depend on each other. */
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

export const isPositive = (value: unknown) => decimal(value).gt(0)
/** Rounds a value, unless the decimal places of the unit are unknown. */
const roundToPlaces = (value: unknown, places?: number | string | null) =>
  isNull(places) ? decimal(value).toNumber() : reserveDecimal(value, Number(places))

/** Converts the main quantity into purchase units, with 8 decimal places at most. */
const toPurchaseUnits = ({ orderQuantity, convertCoefficient }: OrderFormLine) =>
  reserveDecimal(decimal(orderQuantity).div(decimal(convertCoefficient)), 8) || ''

/** Updates the quantities and the amount after the purchase quantity or the price has changed. */
export function updateFigures(line: OrderFormLine, { moneyDecimal }: Currency) {
  const { convertOrderQuantity: typedQuantity, convertCoefficient, coefficient } = line
  // Decimal places are only known for the main unit.
  const places = line.convertOrderUnitCode === line.unitCode ? line.unitMeasure : undefined
  line.convertOrderQuantity = isPositive(typedQuantity) ? roundToPlaces(typedQuantity, places) : ''
  // The main quantity is kept if the purchase quantity was calculated from it: a rounded quotient would not convert back exactly.
  const isCalculatedFromMain = decimal(line.convertOrderQuantity).eq(decimal(toPurchaseUnits(line)))
  const mainQuantity = isCalculatedFromMain
    ? line.orderQuantity
    : roundToPlaces(numMulti(line.convertOrderQuantity, convertCoefficient), line.unitMeasure) || ''
  // The auxiliary quantity is kept if the main quantity is unchanged or if there is no coefficient.
  if (isPositive(coefficient) && !decimal(mainQuantity).eq(decimal(line.orderQuantity)))
    line.auxiliaryOrderQuantity =
      mainQuantity && line.auxiliaryUnitCode ? roundToPlaces(numMulti(mainQuantity, coefficient), line.auxiliaryUnitMeasure) : ''
  line.orderQuantity = mainQuantity
  line.purchaseAmount = round(numMulti(line.discountPrice, line.convertOrderQuantity), moneyDecimal)
}

/** Updates the other quantities after the auxiliary quantity was typed, if the units have a fixed relation. */
export function applyAuxiliary(line: OrderFormLine, currency: Currency) {
  const { auxiliaryOrderQuantity: typedQuantity, coefficient } = line
  if (String(line.auxiliaryFixedUnit) !== '1' || !isPositive(coefficient)) return
  line.orderQuantity = roundToPlaces(decimal(typedQuantity).div(decimal(coefficient)), line.unitMeasure) || ''
  line.convertOrderQuantity = toPurchaseUnits(line)
  updateFigures(line, currency)
}

/** Calculates a missing purchase quantity from the main quantity after the coefficient was typed. */
export function applyFactor(line: OrderFormLine) {
  if (!isPositive(line.convertOrderQuantity)) line.convertOrderQuantity = toPurchaseUnits(line)
}

/** Price per main unit. */
export const mainPrice = ({ discountPrice, convertCoefficient }: OrderFormLine) =>
  decimal(discountPrice).div(decimal(convertCoefficient)).toFixed()

/**
 * Sets the list price from the price per main unit, which is 0 if unknown. `ownPrice`: price of the line if it does not follow
 * the list.
 */
export function applyPrice(line: OrderFormLine, price: Quantity, currency: Currency, ownPrice?: Quantity) {
  line.purchasePrice = round(numMulti(price, line.convertCoefficient), currency.unitDecimal)
  line.discountPrice = ownPrice ?? 0
  if (ownPrice === undefined) applyDiscount(line, currency)
  else applyDiscountPrice(line, currency)
}

/** Updates the price after the discount was typed. An empty field means no discount. */
export function applyDiscount(line: OrderFormLine, currency: Currency) {
  if (isNull(line.discountRate)) line.discountRate = 100
  if (isPositive(line.purchasePrice))
    line.discountPrice = round(decimal(line.purchasePrice).times(decimal(line.discountRate)).div(100), currency.unitDecimal)
  updateFigures(line, currency)
}

/** Updates the discount after the price was typed. */
export function applyDiscountPrice(line: OrderFormLine, currency: Currency) {
  line.discountPrice = round(line.discountPrice, currency.unitDecimal)
  if (isPositive(line.purchasePrice))
    line.discountRate = reserveDecimal(decimal(line.discountPrice).div(decimal(line.purchasePrice)).times(100), 2)
  updateFigures(line, currency)
}

/** Changes the purchase unit. The price can only be updated once the coefficient is known. */
export function applyUnit(line: OrderFormLine, unit: string) {
  const isMain = unit === line.unitCode
  Object.assign(line, {
    convertOrderUnitCode: unit,
    convertOrderUnitName: isMain ? line.unitName : unit,
    ...factorOf(isMain),
  })
}

/** Whether a line has entries that `resetLine` would clear. */
export const hasEntries = ({ convertOrderQuantity, auxiliaryOrderQuantity, purchasePrice, discountPrice }: OrderFormLine) =>
  isPositive(convertOrderQuantity) || isPositive(auxiliaryOrderQuantity) || !decimal(discountPrice).eq(decimal(purchasePrice))

/** Clears quantities and prices, which do not apply to another supplier or order date. */
export const resetLine = (line: OrderFormLine) =>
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
