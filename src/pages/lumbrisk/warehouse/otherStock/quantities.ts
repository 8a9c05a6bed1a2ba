import { roundToMeasure } from '@/components/batches/packs'
import { decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

export type Quantity = number | string | null | undefined

/** Units of a material and the relation between them. */
export interface Units {
  /** Decimal places of the main unit. */
  unitMeasure?: number | string | null
  auxiliaryUnitMeasure?: number | string | null
  /** Number of auxiliary units in one main unit. */
  coefficient?: number | string | null
  /** "0": typing the auxiliary quantity does not change the main quantity. */
  fixedUnit?: string | number
}

/** Whether quantities can be converted. A coefficient of 0 means that there is none. */
export const hasCoefficient = ({ coefficient }: Units) => decimal(coefficient).gt(0)

/** Rounds a quantity in both units. Both are empty if the main quantity is 0. */
export const roundBoth = (units: Units, main: Decimal, auxiliary: Decimal): [main: Quantity, auxiliary: Quantity] =>
  main.gt(0) ? [roundToMeasure(main, units), reserveDecimal(auxiliary, Number(units.auxiliaryUnitMeasure))] : ['', '']

/** Returns the quantities in both units after the auxiliary quantity was typed. */
export function fromAuxiliary(units: Units, main: Quantity, auxiliary: Quantity): [main: Quantity, auxiliary: Quantity] {
  if (String(units.fixedUnit) === '0' || validatenull(units.unitMeasure)) return [main, auxiliary]
  if (!hasCoefficient(units)) return [main, '']
  return roundBoth(units, decimal(auxiliary).div(decimal(units.coefficient)), decimal(auxiliary))
}
