import { decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { Quantity, ReportUnit } from '../records'

/** A quantity as it was typed, in the unit in which it was. So it is exact again when the user turns back to that unit. */
export interface Counted {
  value: Quantity
  unit?: ReportUnit
}

export const isMain = (unit?: ReportUnit) => !unit || String(unit.unitType) === '1'

/** How many of the unit are in a main one. One that does not say so cannot be converted. */
function perMain(unit?: ReportUnit): Decimal {
  const coefficient = decimal(unit?.coefficient)
  return isMain(unit) || coefficient.lte(0) ? decimal(1) : coefficient
}

const isSameUnit = (one?: ReportUnit, other?: ReportUnit) => (isMain(one) && isMain(other)) || one?.unitCode === other?.unitCode

export const isCounted = ({ value }: Counted) => !validatenull(value)

/** In the main unit, and not rounded yet. */
export const exactMain = ({ value, unit }: Counted) => decimal(value).div(perMain(unit))

/** What quantities come to together, in a unit. */
export const totalIn = (unit: ReportUnit | undefined, ...counted: Counted[]) =>
  reserveDecimal(counted.reduce((sum, one) => sum.plus(exactMain(one)), decimal(0)).times(perMain(unit)), 6)

/** In the main unit, as the service keeps it. */
export const toMainUnit = (...counted: Counted[]) => totalIn(undefined, ...counted)

/** In the unit that is chosen now. */
export function countedIn(counted: Counted, unit?: ReportUnit): Quantity {
  return !isCounted(counted) || isSameUnit(counted.unit, unit) ? counted.value : totalIn(unit, counted)
}
