import type { OfferedLine } from '@/business/purchasing/orders/offered'
import { toMainUnit } from '@/business/purchasing/quantities'
import type { OrderLine } from '@/business/purchasing/records'
import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { round } from '@/utils/round'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { amountOf } from '../money'
import type { Currency } from '../service'
import { inAuxiliaryUnits } from '../units'

/** Here a unit without places counts in whole ones. */
export const inPlaces = (value: unknown, { unitMeasure }: Pick<OrderLine, 'unitMeasure'>) =>
  reserveDecimal(value, Number(unitMeasure))

type Typed = { line: OrderLine; quantity: number }

const mayExceed = ({ overCharge }: OrderLine) => overCharge === 'Y'
/** What is open of the order, and what went back; `more` may come on top. */
const isAbove = ({ line, quantity }: Typed, more?: unknown) =>
  !isNull(line.syQty) && decimal(quantity).gt(decimal(line.syQty).plus(decimal(line.returnQuantity)).plus(decimal(more)))

/** How much can be delivered of the line of an order. */
const rules: Rule<Typed>[] = [
  [
    typed => mayExceed(typed.line) && isAbove(typed, typed.line.overChargeQty),
    ({ line }) => `物料[${line.itemName}]的送货数量超出允许范围，超收比例为${storedNumber(line.overChargeRate) ?? 0}%！`,
  ],
  [typed => !mayExceed(typed.line) && isAbove(typed), ({ line }) => `物料[${line.itemName}]的送货数量不能超过订单剩余数量！`],
]

type Figure = 'quantity' | 'discountPrice' | 'arrivalAmount'

/** Takes over what was typed for a line, and brings its other figures in step. The text says what cannot be delivered. */
export function takeFigure(row: OfferedLine, figure: Figure, { moneyDecimal, unitDecimal }: Currency): string | undefined {
  const { line } = row
  let fault: string | undefined
  if (figure === 'quantity' && !isNull(row.quantity)) {
    const quantity = inPlaces(row.quantity, line)
    fault = firstFailure(rules, { line, quantity })
    row.quantity = fault ? '' : quantity
  }
  if (figure === 'discountPrice') line.discountPrice = round(line.discountPrice, unitDecimal)
  if (figure === 'arrivalAmount') {
    line.arrivalAmount = round(line.arrivalAmount, moneyDecimal)
    // Before anybody has said how much comes, the price stays that of the order: with 0 the goods would arrive for nothing.
    if (decimal(row.quantity).gt(0))
      line.discountPrice = round(decimal(line.arrivalAmount).div(decimal(row.quantity)).toNumber(), unitDecimal)
  } else line.arrivalAmount = amountOf(row.quantity, line.discountPrice, moneyDecimal)
  return fault
}

/** An order line as it begins an arrival. */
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
