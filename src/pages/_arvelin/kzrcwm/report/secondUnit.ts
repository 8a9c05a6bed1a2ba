import type { Quantity } from '@/business/workOrders/records'
import { exactMain, isCounted, type Counted } from '@/business/workOrders/report/units'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { SecondUnit } from '../records'

const isOn = (mark: unknown) => String(mark) === '1'

export const firstUnit = (units: SecondUnit[]): SecondUnit | undefined =>
  units.find(({ defaultUnit }) => isOn(defaultUnit)) ?? units[0]
export const isFixed = (unit?: SecondUnit) => isOn(unit?.fixedUnit)

/** Without a coefficient, nobody knows how many of one are how many of the other. */
export const converts = (coefficient?: Quantity | null) => decimal(coefficient).gt(0)

/**
 * What a quantity comes to in the second unit, and the other way round, then in the main one: the coefficient belongs to the product,
 * whatever unit is chosen for the report. Nothing stays nothing.
 */
export const toSecond = (counted: Counted, coefficient?: Quantity | null): Quantity =>
  isCounted(counted) ? reserveDecimal(exactMain(counted).times(decimal(coefficient)), 6) : ''
export const fromSecond = (value: Quantity, coefficient?: Quantity | null): Counted => ({
  value: validatenull(value) ? '' : reserveDecimal(decimal(value).div(decimal(coefficient)), 6),
})
