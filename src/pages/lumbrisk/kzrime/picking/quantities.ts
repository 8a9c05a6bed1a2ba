import { enoughOfPlan, placesOf } from '@/business/production/common/formulas'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Quantity, RequestLine } from './records'

type Usage = Pick<RequestLine, 'baseUsage' | 'lossRate'>

/** How much a product takes, with what gets lost on the way. */
const usageOf = ({ baseUsage, lossRate }: Usage) => decimal(baseUsage).times(decimal(lossRate).div(100).plus(1))

/** For how many products a quantity is enough: to four places, as a text that keeps its zeros where nothing gets lost. */
function productsFor(line: Usage, quantity: Quantity | undefined): Quantity {
  const products = decimal(quantity).div(usageOf(line))
  return decimal(line.lossRate).eq(0) ? decimal(reserveDecimal(products, 4)).toFixed(4) : reserveDecimal(products, 4)
}

/** The quantity in the auxiliary unit; nothing where there is no such unit. */
export function inAuxiliaryUnit({ auxiliaryUnit, coefficient, unitMeasure }: RequestLine, quantity: Quantity | undefined) {
  if (!auxiliaryUnit) return undefined
  const converted = reserveDecimal(decimal(quantity).times(decimal(coefficient)), placesOf(unitMeasure))
  return Math.max(0, converted)
}

/**
 * What a task needs for so many products. The service itself proposes it where nothing gets lost. `isLimited`: no more may be asked for than
 * the task still needs.
 */
export const neededFor = (
  line: Usage & Pick<RequestLine, 'meteringUnitMeasure' | 'demandQty' | 'commitQty'>,
  products: Quantity | undefined,
  proposed: Quantity | undefined,
  isLimited: boolean,
) =>
  decimal(line.lossRate).eq(0)
    ? decimal(proposed).toNumber()
    : enoughOfPlan(usageOf(line), products, placesOf(line.meteringUnitMeasure), isLimited ? line : undefined)

/** What follows from the quantity of a line. */
export const followingFrom = (line: RequestLine, quantity = line.applyPickQty) => ({
  pickNumber: productsFor(line, quantity),
  auxiliaryUnitQty: inAuxiliaryUnit(line, quantity) ?? line.auxiliaryUnitQty,
})
