import { cutDecimal, decimal, decimalsOf, reserveDecimal, sumOf } from '@/utils/decimal'
import type { Quantity } from '../records'

/**
 * Splits a total by weights, into parts that add up to it exactly. The remainder after rounding goes to the first parts, so that
 * parts with equal weights differ by one in the last digit at most. If all weights are 0, the total is split evenly.
 */
export function shareOut(total: Quantity, weights: Quantity[], places: number): number[] {
  const weightSum = decimal(sumOf(weights, weight => weight))
  const exactTotal = decimal(reserveDecimal(total, Math.max(places, decimalsOf(total))))
  const isEven = weightSum.eq(0)
  const parts = weights.map(weight =>
    cutDecimal(isEven ? exactTotal.div(weights.length) : exactTotal.times(decimal(weight)).div(weightSum), places).toNumber(),
  )
  const step = decimal(1).div(decimal(10 ** places))
  let remainder = exactTotal.minus(decimal(sumOf(parts, part => part)))
  return parts.map((part, at) => {
    // A part with the weight 0 gets nothing of the remainder.
    if (remainder.lte(0) || (!isEven && decimal(weights[at]).eq(0))) return part
    const increment = remainder.lt(step) ? remainder : step
    remainder = remainder.minus(increment)
    return decimal(part).plus(increment).toNumber()
  })
}
