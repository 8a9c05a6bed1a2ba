import { cutDecimal, decimal, type Decimal } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'

/** Digits behind the point that quantities and packs are kept with. */
const places = 6

/**
 * How a quantity is packed: goods that are weighed in small packs of so many grams, all others in full boxes of so many pieces
 * and what is left over. Without the size of a pack there are none.
 */
export function packCount(quantity: unknown, grammage: unknown, subIndustryItemB: boolean): { packs: Decimal; left: Decimal } {
  if (subIndustryItemB) return { packs: packetsOf(quantity, grammage).round(places), left: decimal(0) }
  const size = decimal(grammage)
  const packs = cutDecimal(decimal(quantity).div(size), 0)
  return { packs, left: decimal(quantity).minus(packs.times(size)).round(places) }
}
