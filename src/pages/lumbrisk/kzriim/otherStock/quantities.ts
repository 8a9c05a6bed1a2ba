import { toUnit } from '@/components/batches/packs'
import { decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

export type Quantity = number | string | null | undefined

/** How a material is counted. */
export interface Units {
  /** Decimal places. */
  unitMeasure?: number | string | null
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in a main one. */
  coefficient?: number | string | null
  /** "0": the main quantity does not follow the auxiliary one. */
  fixedUnit?: string | number
}

/** Nothing is converted with a relation of 0, which stands for none. */
export const isRelated = ({ coefficient }: Units) => decimal(coefficient).gt(0)

/** The quantities in both units. Nothing in one unit is nothing in the other. */
export const inUnits = (units: Units, main: Decimal, auxiliary: Decimal): [main: Quantity, auxiliary: Quantity] =>
  main.gt(0) ? [toUnit(main, units), reserveDecimal(auxiliary, Number(units.auxiliaryUnitMeasure))] : ['', '']

/** The quantities in both units once the auxiliary one was typed. */
export function fromAuxiliary(units: Units, main: Quantity, typed: Quantity): [main: Quantity, auxiliary: Quantity] {
  if (String(units.fixedUnit) === '0' || validatenull(units.unitMeasure)) return [main, typed]
  if (!isRelated(units)) return [main, '']
  return inUnits(units, decimal(typed).div(decimal(units.coefficient)), decimal(typed))
}
