import type { Quantity } from '@/business/purchasing/records'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Currency } from '../service'
import type { OrderFormLine } from './records'

const isSome = (value: unknown) => decimal(value).gt(0)
/** Where nobody knows the places of a unit, no digit is lost. */
const inPlaces = (value: unknown, places?: number | string | null) =>
  isNull(places) ? decimal(value).toNumber() : reserveDecimal(value, Number(places))

/** What follows from how much is bought, and from its price. */
export function follow(line: OrderFormLine, { moneyDecimal }: Currency) {
  const { convertOrderQuantity: typed, convertCoefficient, coefficient } = line
  // The places are those of the main unit.
  const places = line.convertOrderUnitCode === line.unitCode ? line.unitMeasure : undefined
  line.convertOrderQuantity = isSome(typed) ? inPlaces(typed, places) : ''
  const main = inPlaces(numMulti(line.convertOrderQuantity, convertCoefficient), line.unitMeasure) || ''
  // As long as the quantity stays, so does what was counted apart.
  if (!decimal(main).eq(decimal(line.orderQuantity)))
    line.auxiliaryOrderQuantity =
      main && line.auxiliaryUnitCode ? inPlaces(numMulti(main, coefficient), line.auxiliaryUnitMeasure) : ''
  line.orderQuantity = main
  line.purchaseAmount = round(numMulti(line.discountPrice, line.convertOrderQuantity), moneyDecimal)
}

/** Takes over what the supplier asks for a main unit. Nothing is known of it with 0. */
export function takePrice(line: OrderFormLine, price: Quantity, currency: Currency) {
  const wasUnknown = !isSome(line.purchasePrice)
  const asked = round(numMulti(price, line.convertCoefficient), currency.unitDecimal)
  line.purchasePrice = asked
  // Somebody who could not wait has typed his own.
  if (wasUnknown && isSome(line.discountPrice)) takeDiscountPrice(line, currency)
  else if (asked) takeDiscount(line, currency)
  follow(line, currency)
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

/** Nothing is left of the prices of another unit. How many main units the new one has, only the user knows. */
export function takeUnit(line: OrderFormLine, unit: string) {
  const isMain = unit === line.unitCode
  Object.assign(line, {
    convertOrderUnitCode: unit,
    convertOrderUnitName: isMain ? line.unitName : unit,
    convertCoefficient: isMain ? 1 : '',
    cusCoefficientFlag: isMain ? 0 : 1,
    purchasePrice: 0,
    discountPrice: 0,
  })
}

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
