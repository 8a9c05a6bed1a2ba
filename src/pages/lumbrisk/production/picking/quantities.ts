import { quantityWithinPlan, placesOf } from '@/business/production/common/formulas'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Quantity, RequestLine } from './records'

type Usage = Pick<RequestLine, 'baseUsage' | 'lossRate'>

/** Material that one product needs, including the loss. */
const usageOf = ({ baseUsage, lossRate }: Usage) => decimal(baseUsage).times(decimal(lossRate).div(100).plus(1))

/**
 * Number of products that a quantity suffices for, with 4 decimal places. Without a loss rate it is a text with trailing zeros.
 */
function productsFor(line: Usage, quantity: Quantity | undefined): Quantity {
  const products = decimal(quantity).div(usageOf(line))
  return decimal(line.lossRate).eq(0) ? decimal(reserveDecimal(products, 4)).toFixed(4) : reserveDecimal(products, 4)
}

/** Converts a quantity into the auxiliary unit. Undefined without such a unit. */
export function inAuxiliaryUnit({ auxiliaryUnit, coefficient, unitMeasure }: RequestLine, quantity: Quantity | undefined) {
  if (!auxiliaryUnit) return undefined
  const converted = reserveDecimal(decimal(quantity).times(decimal(coefficient)), placesOf(unitMeasure))
  return Math.max(0, converted)
}

/**
 * Material that a task needs for a number of products. Without a loss rate, the service proposes the quantity. `isLimited`: the
 * quantity must not exceed the open need of the task.
 */
export const requiredQuantity = (
  line: Usage & Pick<RequestLine, 'meteringUnitMeasure' | 'demandQty' | 'commitQty'>,
  products: Quantity | undefined,
  proposedQuantity: Quantity | undefined,
  isLimited: boolean,
) =>
  decimal(line.lossRate).eq(0)
    ? decimal(proposedQuantity).toNumber()
    : quantityWithinPlan(usageOf(line), products, placesOf(line.meteringUnitMeasure), isLimited ? line : undefined)

/** Fields that are calculated from the quantity of a line. */
export const derivedQuantities = (line: RequestLine, quantity = line.applyPickQty) => ({
  pickNumber: productsFor(line, quantity),
  auxiliaryUnitQty: inAuxiliaryUnit(line, quantity) ?? line.auxiliaryUnitQty,
})
