import { cutDecimal, decimal, reserveDecimal, storedText } from '@/utils/decimal'
import { Remembered } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { Counted, EnteredCount, Quantity, Units } from './service'

/** Without known places nothing is rounded away. */
const places = (value: Quantity, measure: Units['unitMeasure']) =>
  isNull(measure) ? decimal(value).toNumber() : reserveDecimal(value, Number(measure))

const isSome = (quantity: Quantity) => decimal(quantity).gt(0)

/** Units without a relation count as alike. */
const relation = ({ coefficient }: Units) => (decimal(coefficient).eq(0) ? decimal(1) : decimal(coefficient))

/** What follows from a main quantity: it has the places of its unit, and the auxiliary one goes with it. */
export function fromMain(units: Units, typed: Quantity): Counted {
  if (isNull(typed)) return { quantity: '', auxiliaryQuantity: '' }
  const quantity = places(typed, units.unitMeasure)
  const auxiliary = units.auxiliaryUnitCode
    ? places(decimal(quantity).times(relation(units)).toNumber(), units.auxiliaryUnitMeasure)
    : ''
  return { quantity, auxiliaryQuantity: auxiliary }
}

/** The same for a quantity that is proposed: it has to be there, so its further digits are cut off. */
export const fromStock = (units: Units, quantity: Quantity): Counted =>
  fromMain(
    units,
    isNull(quantity) || isNull(units.unitMeasure) ? quantity : cutDecimal(quantity, Number(units.unitMeasure)).toNumber(),
  )

/** What follows from an auxiliary quantity: the main one only where the units have a fixed relation. */
export function fromAuxiliary(units: Units, { quantity }: Counted, typed: Quantity): Counted {
  if (String(units.fixedUnit) !== '1') return { quantity, auxiliaryQuantity: typed }
  if (isNull(typed)) return { quantity: '', auxiliaryQuantity: '' }
  if (decimal(typed).eq(0)) return { quantity, auxiliaryQuantity: typed }
  return { quantity: places(decimal(typed).div(relation(units)).toNumber(), units.unitMeasure), auxiliaryQuantity: typed }
}

/** An auxiliary quantity was typed. It was weighed where it neither follows from the main one nor changes it. */
export function noteWeight(units: Units, counted: EnteredCount) {
  const { quantity, auxiliaryQuantity: typed } = counted
  const follows = decimal(typed).eq(decimal(fromMain(units, quantity).auxiliaryQuantity))
  const isWeight = isSome(typed) && !follows && String(units.fixedUnit) !== '1'
  counted.weighed = isWeight ? new Remembered([['auxiliaryQuantity', typed]]) : undefined
}
/**
 * What follows from another count of goods that come in or lie there. Goods that were weighed as 97 kg stay that heavy, be they 10
 * pieces or 11. As long as there are none, they weigh nothing.
 */
export function keepingWeight({ weighed }: EnteredCount, { quantity, auxiliaryQuantity }: Counted): EnteredCount {
  const weight = isSome(quantity) ? weighed?.get('auxiliaryQuantity') : undefined
  return { quantity, auxiliaryQuantity: weight ?? auxiliaryQuantity, weighed }
}

const shown = (value: unknown) => storedText(value) || '--'

/** "5", or for a material with two units "5/2.5". */
export const bothQuantities = (units: Units, main: unknown, auxiliary: unknown) =>
  units.auxiliaryUnitCode || units.auxiliaryUnitName ? `${shown(main)}/${shown(auxiliary)}` : shown(main)

/** "件", or "件/箱". */
export const unitNames = (units: Units) => bothQuantities(units, units.unitName, units.auxiliaryUnitName)
