import { fromMain } from '@/business/warehouse/live/quantities'
import type { QuantityPair, Units } from '@/business/warehouse/live/service'
import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/**
 * Whether the quantity in the auxiliary unit is missing. 0 is valid if the goods are too few for a whole unit, or if `maximum` is
 * 0.
 */
export function lacksAuxiliary(entry: QuantityPair & Units, maximum = Infinity): boolean {
  const auxiliary = decimal(entry.auxiliaryQuantity)
  if (!entry.auxiliaryUnitCode || auxiliary.gt(0)) return false
  if (isNull(entry.auxiliaryQuantity) || auxiliary.lt(0)) return true
  return maximum > 0 && decimal(fromMain(entry, entry.quantity).auxiliaryQuantity).gt(0)
}
