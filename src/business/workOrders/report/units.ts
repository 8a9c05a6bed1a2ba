import { decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { Quantity, ReportUnit } from '../records'

/** A quantity in the unit in which it was typed, so that it is still exact when the user selects that unit again. */
export interface CountedQuantity {
  value: Quantity
  unit?: ReportUnit
}

export const isMain = (unit?: ReportUnit) => !unit || String(unit.unitType) === '1'

/** How many of a unit are in one main unit. A unit without a coefficient is not converted. */
function perMain(unit?: ReportUnit): Decimal {
  const coefficient = decimal(unit?.coefficient)
  return isMain(unit) || coefficient.lte(0) ? decimal(1) : coefficient
}

const isSameUnit = (one?: ReportUnit, other?: ReportUnit) => (isMain(one) && isMain(other)) || one?.unitCode === other?.unitCode

export const isCounted = ({ value }: CountedQuantity) => !validatenull(value)

/** A quantity in the main unit, not rounded. */
export const exactMainQuantity = ({ value, unit }: CountedQuantity) => decimal(value).div(perMain(unit))

/** Sum of quantities, in a unit. */
export const totalIn = (unit: ReportUnit | undefined, ...quantities: CountedQuantity[]) =>
  reserveDecimal(quantities.reduce((sum, quantity) => sum.plus(exactMainQuantity(quantity)), decimal(0)).times(perMain(unit)), 6)

/** Sum of quantities in the main unit, which the service uses. */
export const toMainUnit = (...quantities: CountedQuantity[]) => totalIn(undefined, ...quantities)

/** A quantity in the given unit. It is exact if it was typed in that unit. */
export function countedIn(quantity: CountedQuantity, unit?: ReportUnit): Quantity {
  return !isCounted(quantity) || isSameUnit(quantity.unit, unit) ? quantity.value : totalIn(unit, quantity)
}
