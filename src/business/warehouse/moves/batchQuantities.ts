import { decimalsOf, storedNumber } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { MoveLine } from './move'
import { enteredQuantityRules } from './rules'

/** Converts a value to a number. Empty and invalid values count as 0. */
const toNumber = (value: unknown) => Number(value ?? 0) || 0
/** Stock as a limit. An unknown stock sets no limit. */
const stockLimit = (value: unknown) => (isNull(value) ? Infinity : toNumber(value))
/** Auxiliary stock as a limit. If only the main stock is known, there is no auxiliary stock. */
const auxiliaryStockLimit = ({ availableQuantity, auxiliaryStockQuantity }: MoveLine) =>
  isNull(availableQuantity) ? stockLimit(auxiliaryStockQuantity) : toNumber(auxiliaryStockQuantity)

/** Calculated in floating point like the stored stock, since an exact result could differ from it in the last digit. */
const roundTo = (value: number, places: unknown) => Number(value.toFixed(toNumber(places) || 2))
/** Conversions between the two quantities of a batch. */
export const auxiliaryFromMain = ({ moveQuantity, coefficient, auxiliaryUnitMeasure }: MoveLine) =>
  roundTo(toNumber(moveQuantity) * toNumber(coefficient), auxiliaryUnitMeasure)
export const mainFromAuxiliary = ({ auxiliaryMoveQuantity, coefficient, unitMeasure }: MoveLine) =>
  roundTo(toNumber(auxiliaryMoveQuantity) / toNumber(coefficient), unitMeasure)

const tooManyDecimals = (quantity: keyof MoveLine, limit: keyof MoveLine): Rule<MoveLine> => [
  line => toNumber(line[limit]) > 0 && decimalsOf(line[quantity]) > toNumber(line[limit]),
  line => `移出数量不能超过${line[limit]}位小数！`,
]
const mainDecimals = tooManyDecimals('moveQuantity', 'unitMeasure')
const auxiliaryRules: Rule<MoveLine>[] = [
  [line => toNumber(line.auxiliaryMoveQuantity) > auxiliaryStockLimit(line), '移出数量（辅）不能大于库存数量（辅）！'],
  tooManyDecimals('auxiliaryMoveQuantity', 'auxiliaryUnitMeasure'),
]

/**
 * Handles an entered main quantity: returns an error message, or updates the auxiliary quantity. If the whole stock is moved, it
 * is moved in both units.
 */
export function applyMainQuantity(line: MoveLine, rules = enteredQuantityRules): string | undefined {
  const fault = firstFailure([...rules, mainDecimals], line)
  if (fault) return fault
  const { auxiliaryStockQuantity: auxiliaryStock } = line
  const auxiliaryQuantity = auxiliaryFromMain(line)
  if (auxiliaryQuantity) line.auxiliaryMoveQuantity = Math.min(auxiliaryQuantity, auxiliaryStockLimit(line))
  if (!isNull(auxiliaryStock) && toNumber(line.moveQuantity) >= stockLimit(line.availableQuantity))
    line.auxiliaryMoveQuantity = auxiliaryStock!
  return undefined
}

/**
 * Handles an entered auxiliary quantity: returns an error message, or updates the main quantity if the units have a fixed
 * relation or the whole stock is moved.
 */
export function applyAuxiliaryQuantity(line: MoveLine): string | undefined {
  const fault = firstFailure(auxiliaryRules, line)
  if (fault) return fault
  const { availableQuantity: mainStock } = line
  if (String(line.fixedUnit) === '1' && toNumber(line.coefficient)) {
    const mainQuantity = mainFromAuxiliary(line)
    if (mainQuantity) line.moveQuantity = Math.min(mainQuantity, stockLimit(mainStock))
  }
  const enteredQuantity = toNumber(line.auxiliaryMoveQuantity)
  if (enteredQuantity && !isNull(mainStock) && enteredQuantity >= auxiliaryStockLimit(line)) line.moveQuantity = mainStock!
  return undefined
}

/** Available part of the auxiliary stock. Reserved goods are only known in the main unit, so the same share is deducted. */
function freeAuxiliary({ availableQuantity, stockQuantity, auxiliaryStockQuantity }: MoveLine): number {
  const [available, total, auxiliary] = [availableQuantity, stockQuantity, auxiliaryStockQuantity].map(toNumber)
  return available < total ? Math.floor((auxiliary * available) / total) : auxiliary
}

/**
 * Warning if the user has reduced one quantity of a batch, while the other one still is the whole stock. `name`: name of the
 * quantity on the page.
 */
export function wholeStockWarning(line: MoveLine, name: string): string | undefined {
  const { moveQuantity, availableQuantity, auxiliaryMoveQuantity, auxiliaryStockQuantity } = line
  const isWholeStock = (quantity: unknown, stock: unknown) => toNumber(stock) > 0 && toNumber(quantity) >= toNumber(stock)
  const isReduced = (quantity: unknown, stock: unknown) => !isNull(quantity) && toNumber(quantity) < toNumber(stock)
  const warning = (quantity: string, stock: unknown) => `${line.materialNo}的${quantity}仍为全部库存${storedNumber(stock)}`
  if (isWholeStock(moveQuantity, availableQuantity) && isReduced(auxiliaryMoveQuantity, freeAuxiliary(line)))
    return warning(name, availableQuantity)
  // Only without a coefficient: a calculated auxiliary quantity may equal the whole stock because of rounding.
  if (
    !toNumber(line.coefficient) &&
    isWholeStock(auxiliaryMoveQuantity, auxiliaryStockQuantity) &&
    isReduced(moveQuantity, availableQuantity)
  )
    return warning(`${name}（辅）`, auxiliaryStockQuantity)
  return undefined
}
