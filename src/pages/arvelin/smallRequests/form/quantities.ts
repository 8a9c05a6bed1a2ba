import { decimal, reserveDecimal } from '@/utils/decimal'
import type { MaterialLine } from '../records'

/** Second unit of a line. Undefined if it has no coefficient. */
function secondUnit({ auxiliaryUnitCode, auxiliaryUnitList }: MaterialLine) {
  const unit = auxiliaryUnitList?.find(({ unitCode }) => unitCode === auxiliaryUnitCode)
  return unit && decimal(unit.coefficient).gt(0) ? unit : undefined
}

/** Calculates the quantity in the second unit, after the main quantity or the unit has changed. */
export function updateSecondQuantity(line: MaterialLine) {
  const unit = secondUnit(line)
  if (!unit) return
  const { stockOutQuantity } = line
  line.auxiliaryQuantity =
    String(stockOutQuantity) &&
    reserveDecimal(decimal(stockOutQuantity).times(decimal(unit.coefficient)), Number(unit.unitMeasure))
}

/** Calculates the main quantity from the one in the second unit, with at most six decimal places. */
export function updateMainQuantity(line: MaterialLine) {
  const unit = secondUnit(line)
  if (unit) line.stockOutQuantity = reserveDecimal(decimal(line.auxiliaryQuantity).div(decimal(unit.coefficient)), 6)
}
