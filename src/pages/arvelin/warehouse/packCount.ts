import { cutDecimal, decimal, type Decimal } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'

/** Decimal places of quantities and packs. */
const decimalPlaces = 6

/**
 * Number of packs for a quantity: small packs of `grammage` grams for weighed goods, else full boxes of `grammage` pieces, with
 * the remainder in `remainder`. Without a pack size, there are 0 packs.
 */
export function packCount(quantity: unknown, grammage: unknown, isWeighed: boolean): { packs: Decimal; remainder: Decimal } {
  if (isWeighed) return { packs: packetsOf(quantity, grammage).round(decimalPlaces), remainder: decimal(0) }
  const size = decimal(grammage)
  const packs = cutDecimal(decimal(quantity).div(size), 0)
  return { packs, remainder: decimal(quantity).minus(packs.times(size)).round(decimalPlaces) }
}
