import { cutDecimal, decimal, reserveDecimal, shortenNumbers } from '@/utils/decimal'
import { CalculatedFields } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { QuantityPair, EnteredQuantityPair, Quantity, Units } from './service'

/** Rounds a quantity to the decimal places of its unit. If they are unknown, all digits stay. */
const roundToUnit = (value: Quantity, measure: Units['unitMeasure']) =>
  isNull(measure) ? decimal(value).toNumber() : reserveDecimal(value, Number(measure))

const isPositive = (quantity: Quantity) => decimal(quantity).gt(0)

/** Auxiliary units in one main unit. Without a coefficient, both units count as equal. */
const conversionFactor = ({ coefficient }: Units) => (decimal(coefficient).eq(0) ? decimal(1) : decimal(coefficient))

/** Rounds a main quantity to its unit and computes the auxiliary quantity from it. */
export function fromMain(units: Units, enteredQuantity: Quantity): QuantityPair {
  if (isNull(enteredQuantity)) return { quantity: '', auxiliaryQuantity: '' }
  const quantity = roundToUnit(enteredQuantity, units.unitMeasure)
  const auxiliaryQuantity = units.auxiliaryUnitCode
    ? roundToUnit(decimal(quantity).times(conversionFactor(units)).toNumber(), units.auxiliaryUnitMeasure)
    : ''
  return { quantity, auxiliaryQuantity }
}

/**
 * Computes both quantities for a proposal. Excess digits are cut off instead of rounded, so that it does not exceed the stock.
 */
export const fromStock = (units: Units, quantity: Quantity): QuantityPair =>
  fromMain(
    units,
    isNull(quantity) || isNull(units.unitMeasure) ? quantity : cutDecimal(quantity, Number(units.unitMeasure)).toNumber(),
  )

/**
 * Computes both quantities from an entered auxiliary quantity. The main quantity only changes if the units have a fixed relation.
 */
export function fromAuxiliary(units: Units, { quantity }: QuantityPair, enteredQuantity: Quantity): QuantityPair {
  if (String(units.fixedUnit) !== '1') return { quantity, auxiliaryQuantity: enteredQuantity }
  if (isNull(enteredQuantity)) return { quantity: '', auxiliaryQuantity: '' }
  if (decimal(enteredQuantity).eq(0)) return { quantity, auxiliaryQuantity: enteredQuantity }
  return {
    quantity: roundToUnit(decimal(enteredQuantity).div(conversionFactor(units)).toNumber(), units.unitMeasure),
    auxiliaryQuantity: enteredQuantity,
  }
}

/** Remembers an entered auxiliary quantity as weighed, if it neither follows from the main quantity nor changes it. */
export function noteWeight(units: Units, entry: EnteredQuantityPair) {
  const { quantity, auxiliaryQuantity: enteredQuantity } = entry
  const follows = decimal(enteredQuantity).eq(decimal(fromMain(units, quantity).auxiliaryQuantity))
  const isWeight = isPositive(enteredQuantity) && !follows && String(units.fixedUnit) !== '1'
  entry.weighed = isWeight ? new CalculatedFields([['auxiliaryQuantity', enteredQuantity]]) : undefined
}
/**
 * Computes both quantities after the main quantity has changed. Goods that were weighed as 97 kg keep this weight, whether there
 * are 10 or 11 pieces. If there are none, the weight does not apply.
 */
export function keepWeight({ weighed }: EnteredQuantityPair, { quantity, auxiliaryQuantity }: QuantityPair): EnteredQuantityPair {
  const weight = isPositive(quantity) ? weighed?.get('auxiliaryQuantity') : undefined
  return { quantity, auxiliaryQuantity: weight ?? auxiliaryQuantity, weighed }
}

const displayText = (value: unknown) => shortenNumbers(value) || '--'

/** "5", or for a material with two units "5/2.5". */
export const bothQuantities = (units: Units, main: unknown, auxiliary: unknown) =>
  units.auxiliaryUnitCode || units.auxiliaryUnitName ? `${displayText(main)}/${displayText(auxiliary)}` : displayText(main)

/** "件", or "件/箱". */
export const unitNames = (units: Units) => bothQuantities(units, units.unitName, units.auxiliaryUnitName)
