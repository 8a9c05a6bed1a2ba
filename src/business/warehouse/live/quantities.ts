import { toRaw } from 'vue'
import { cutDecimal, decimal, reserveDecimal, storedText } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Counted, Quantity, Units } from './service'

/** Without known places nothing is rounded away. */
const places = (value: Quantity, measure: Units['unitMeasure']) =>
  isNull(measure) ? decimal(value).toNumber() : reserveDecimal(value, Number(measure))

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

/** Auxiliary quantities that were typed, and neither follow from the main one nor change it. */
const weighed = new WeakMap<Counted, Quantity>()
export function noteWeight(units: Units, counted: Counted) {
  const { quantity, auxiliaryQuantity: typed } = counted
  const follows = decimal(typed).eq(decimal(fromMain(units, quantity).auxiliaryQuantity))
  if (follows || isNull(typed) || String(units.fixedUnit) === '1') weighed.delete(toRaw(counted))
  else weighed.set(toRaw(counted), typed)
}
/**
 * What follows from another count of goods that come in or lie there: what was weighed stays. Without a count there is no weight either,
 * until the next one.
 */
export function keepingWeight(counted: Counted, following: Counted): Counted {
  const weight = weighed.get(toRaw(counted))
  const isReplaced = !isNull(counted.auxiliaryQuantity) && counted.auxiliaryQuantity !== weight
  return weight === undefined || isReplaced || isNull(following.quantity)
    ? following
    : { ...following, auxiliaryQuantity: weight }
}

const shown = (value: unknown) => storedText(value) || '--'

/** "5", or for a material with two units "5/2.5". */
export const bothQuantities = (units: Units, main: unknown, auxiliary: unknown) =>
  units.auxiliaryUnitCode || units.auxiliaryUnitName ? `${shown(main)}/${shown(auxiliary)}` : shown(main)

/** "件", or "件/箱". */
export const unitNames = (units: Units) => bothQuantities(units, units.unitName, units.auxiliaryUnitName)
