import { decimal, reserveDecimal } from '@/utils/decimal'
import type { MaterialLine } from '../records'

/** The second unit of a line, if its relation to the main one is known. */
function secondUnit({ auxiliaryUnitCode, auxiliaryUnitList }: MaterialLine) {
  const unit = auxiliaryUnitList?.find(({ unitCode }) => unitCode === auxiliaryUnitCode)
  return unit && decimal(unit.coefficient).gt(0) ? unit : undefined
}

/** The quantity in the second unit once that in the main one was typed, or the unit has changed. */
export function followMain(line: MaterialLine) {
  const unit = secondUnit(line)
  if (!unit) return
  const { stockOutQuantity } = line
  line.auxiliaryQuantity =
    String(stockOutQuantity) &&
    reserveDecimal(decimal(stockOutQuantity).times(decimal(unit.coefficient)), Number(unit.unitMeasure))
}

/** The reverse: no more decimal places than can be asked for. */
export function followSecond(line: MaterialLine) {
  const unit = secondUnit(line)
  if (unit) line.stockOutQuantity = reserveDecimal(decimal(line.auxiliaryQuantity).div(decimal(unit.coefficient)), 6)
}
