import type { OfferedLine } from '@/business/purchasing/orders/offeredLine'
import { toMainUnit } from '@/business/purchasing/quantities'
import type { OrderLine } from '@/business/purchasing/records'
import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { round } from '@/utils/round'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { amountOf } from '../money'
import type { Currency } from '../service'
import { inAuxiliaryUnits } from '../units'

/** Rounds a quantity to the decimal places of its unit, or to a whole number if these are unknown. */
export const roundToPlaces = (value: unknown, { unitMeasure }: Pick<OrderLine, 'unitMeasure'>) =>
  reserveDecimal(value, Number(unitMeasure))

type TypedQuantity = { line: OrderLine; quantity: number }

const mayExceed = ({ overCharge }: OrderLine) => overCharge === 'Y'
/** Whether a quantity exceeds the open and the returned quantity of the order line, plus the `allowance`. */
const isAbove = ({ line, quantity }: TypedQuantity, allowance?: unknown) =>
  !isNull(line.syQty) && decimal(quantity).gt(decimal(line.syQty).plus(decimal(line.returnQuantity)).plus(decimal(allowance)))

/** Limits of the quantity that can be delivered for an order line. */
const rules: Rule<TypedQuantity>[] = [
  [
    typed => mayExceed(typed.line) && isAbove(typed, typed.line.overChargeQty),
    ({ line }) => `物料[${line.itemName}]的送货数量超出允许范围，超收比例为${storedNumber(line.overChargeRate) ?? 0}%！`,
  ],
  [typed => !mayExceed(typed.line) && isAbove(typed), ({ line }) => `物料[${line.itemName}]的送货数量不能超过订单剩余数量！`],
]

type Figure = 'quantity' | 'discountPrice' | 'arrivalAmount'

/** Applies a typed figure to a line and updates the others. Returns a message if the quantity cannot be delivered. */
export function applyFigure(row: OfferedLine, figure: Figure, { moneyDecimal, unitDecimal }: Currency): string | undefined {
  const { line } = row
  let fault: string | undefined
  if (figure === 'quantity' && !isNull(row.quantity)) {
    const quantity = roundToPlaces(row.quantity, line)
    fault = firstFailure(rules, { line, quantity })
    row.quantity = fault ? '' : quantity
  }
  if (figure === 'discountPrice') line.discountPrice = round(line.discountPrice, unitDecimal)
  if (figure === 'arrivalAmount') {
    line.arrivalAmount = round(line.arrivalAmount, moneyDecimal)
    // Without a quantity, the price of the order is kept: dividing by 0 would make it 0.
    if (decimal(row.quantity).gt(0))
      line.discountPrice = round(decimal(line.arrivalAmount).div(decimal(row.quantity)).toNumber(), unitDecimal)
  } else line.arrivalAmount = amountOf(row.quantity, line.discountPrice, moneyDecimal)
  return fault
}

/** Converts an order line into a line of a new arrival. */
export function pricedLine(line: OrderLine, quantity: number) {
  const shipQuantity = toMainUnit(quantity, line)
  return {
    ...line,
    orderRowIndex: line.rowIndex,
    remark: line.detailRemark,
    convertShipQuantity: quantity,
    arrivalQuantity: quantity,
    arrivalPrice: line.discountPrice,
    shipQuantity,
    auxiliaryUnitQuantity: inAuxiliaryUnits(shipQuantity, line),
    convertArrivalUnitName: line.convertOrderUnitName,
    convertArrivalUnitCode: line.convertOrderUnitCode,
  }
}
