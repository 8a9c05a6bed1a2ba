import type { Quantity } from '@/business/workOrders/records'
import { exactMainQuantity, isCounted, type CountedQuantity } from '@/business/workOrders/report/units'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { SecondUnit } from '../records'

const isOn = (mark: unknown) => String(mark) === '1'

export const firstUnit = (units: SecondUnit[]): SecondUnit | undefined =>
  units.find(({ defaultUnit }) => isOn(defaultUnit)) ?? units[0]
export const isFixed = (unit?: SecondUnit) => isOn(unit?.fixedUnit)

/** Whether quantities can be converted with a coefficient. */
export const canConvert = (coefficient?: Quantity | null) => decimal(coefficient).gt(0)

/**
 * Convert a quantity to the second unit, and one in the second unit to the main unit. The coefficient belongs to the main unit of
 * the product, whatever unit is chosen for the report. An empty quantity stays empty.
 */
export const toSecond = (quantity: CountedQuantity, coefficient?: Quantity | null): Quantity =>
  isCounted(quantity) ? reserveDecimal(exactMainQuantity(quantity).times(decimal(coefficient)), 6) : ''
export const fromSecond = (value: Quantity, coefficient?: Quantity | null): CountedQuantity => ({
  value: validatenull(value) ? '' : reserveDecimal(decimal(value).div(decimal(coefficient)), 6),
})
