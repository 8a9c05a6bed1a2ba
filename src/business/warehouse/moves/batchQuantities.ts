import { decimalsOf, storedNumber } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { MoveLine } from './move'
import { typedQuantity } from './rules'

/** Nothing, and what is no number, counts as 0. */
const read = (value: unknown) => Number(value ?? 0) || 0
/** What the service does not say of its stock is no limit. */
const inStock = (value: unknown) => (isNull(value) ? Infinity : read(value))
/** Goods that have no second unit have a stock in the first one alone. */
const auxiliaryInStock = ({ availableQuantity, auxiliaryStockQuantity }: MoveLine) =>
  isNull(availableQuantity) ? inStock(auxiliaryStockQuantity) : read(auxiliaryStockQuantity)

/** The stock was always computed in floating point like this: a figure computed otherwise would differ from it in the last place. */
const rounded = (result: number, places: unknown) => Number(result.toFixed(read(places) || 2))
/** What a quantity of the batch comes to in its other unit. */
export const auxiliaryFromMain = ({ moveQuantity, coefficient, auxiliaryUnitMeasure }: MoveLine) =>
  rounded(read(moveQuantity) * read(coefficient), auxiliaryUnitMeasure)
export const mainFromAuxiliary = ({ auxiliaryMoveQuantity, coefficient, unitMeasure }: MoveLine) =>
  rounded(read(auxiliaryMoveQuantity) / read(coefficient), unitMeasure)

const tooManyDecimals = (quantity: keyof MoveLine, limit: keyof MoveLine): Rule<MoveLine> => [
  line => read(line[limit]) > 0 && decimalsOf(line[quantity]) > read(line[limit]),
  line => `移出数量不能超过${line[limit]}位小数！`,
]
const mainDecimals = tooManyDecimals('moveQuantity', 'unitMeasure')
const auxiliaryRules: Rule<MoveLine>[] = [
  [line => read(line.auxiliaryMoveQuantity) > auxiliaryInStock(line), '移出数量（辅）不能大于库存数量（辅）！'],
  tooManyDecimals('auxiliaryMoveQuantity', 'auxiliaryUnitMeasure'),
]

/** The main quantity was typed: gives the fault, or fills in the auxiliary one. Whoever moves all of one moves all of both. */
export function mainTyped(line: MoveLine, rules = typedQuantity): string | undefined {
  const fault = firstFailure([...rules, mainDecimals], line)
  if (fault) return fault
  const { auxiliaryStockQuantity: all } = line
  const derived = auxiliaryFromMain(line)
  if (derived) line.auxiliaryMoveQuantity = Math.min(derived, auxiliaryInStock(line))
  if (!isNull(all) && read(line.moveQuantity) >= inStock(line.availableQuantity)) line.auxiliaryMoveQuantity = all!
  return undefined
}

/** The auxiliary quantity was typed: the main one follows only where the units have a fixed relation. */
export function auxiliaryTyped(line: MoveLine): string | undefined {
  const fault = firstFailure(auxiliaryRules, line)
  if (fault) return fault
  const { availableQuantity: all } = line
  if (String(line.fixedUnit) === '1' && read(line.coefficient)) {
    const derived = mainFromAuxiliary(line)
    if (derived) line.moveQuantity = Math.min(derived, inStock(all))
  }
  const typed = read(line.auxiliaryMoveQuantity)
  if (typed && !isNull(all) && typed >= auxiliaryInStock(line)) line.moveQuantity = all!
  return undefined
}

/** What can be taken of the auxiliary stock, which may count what is reserved: that is known of the main one only. */
function freeAuxiliary({ availableQuantity, stockQuantity, auxiliaryStockQuantity }: MoveLine): number {
  const [free, all, auxiliary] = [availableQuantity, stockQuantity, auxiliaryStockQuantity].map(read)
  return free < all ? Math.floor((auxiliary * free) / all) : auxiliary
}

/**
 * One quantity of a batch was made less, and the other, which does not follow it, is still all there is: says so of that one. `name`:
 * what the page calls them.
 */
export function overlookedQuantity(line: MoveLine, name: string): string | undefined {
  const { moveQuantity, availableQuantity, auxiliaryMoveQuantity, auxiliaryStockQuantity } = line
  const isAll = (typed: unknown, stock: unknown) => read(stock) > 0 && read(typed) >= read(stock)
  const isLess = (typed: unknown, stock: unknown) => !isNull(typed) && read(typed) < read(stock)
  const still = (quantity: string, stock: unknown) => `${line.materialNo}的${quantity}仍为全部库存${storedNumber(stock)}`
  if (isAll(moveQuantity, availableQuantity) && isLess(auxiliaryMoveQuantity, freeAuxiliary(line)))
    return still(name, availableQuantity)
  // With a relation the auxiliary quantity was computed, and is all there is because so little stays.
  if (!read(line.coefficient) && isAll(auxiliaryMoveQuantity, auxiliaryStockQuantity) && isLess(moveQuantity, availableQuantity))
    return still(`${name}（辅）`, auxiliaryStockQuantity)
  return undefined
}
