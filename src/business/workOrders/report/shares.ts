import { cutDecimal, decimal, decimalsOf, reserveDecimal, sumOf } from '@/utils/decimal'
import type { Quantity } from '../records'

/**
 * Shares out a total by weights, into parts that add up to it exactly. What the places leave over goes to the first ones, so that
 * equal weights differ by one last digit at most. Without any weight all get the same.
 */
export function shareOut(total: Quantity, weights: Quantity[], places: number): number[] {
  const all = decimal(sumOf(weights, weight => weight))
  const exact = decimal(reserveDecimal(total, Math.max(places, decimalsOf(total))))
  const isEven = all.eq(0)
  const parts = weights.map(weight =>
    cutDecimal(isEven ? exact.div(weights.length) : exact.times(decimal(weight)).div(all), places).toNumber(),
  )
  const step = decimal(1).div(decimal(10 ** places))
  let left = exact.minus(decimal(sumOf(parts, part => part)))
  return parts.map((part, at) => {
    // Whoever has made nothing gets nothing of the rest.
    if (left.lte(0) || (!isEven && decimal(weights[at]).eq(0))) return part
    const more = left.lt(step) ? left : step
    left = left.minus(more)
    return decimal(part).plus(more).toNumber()
  })
}
