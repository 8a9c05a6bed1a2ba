import { decimal, reserveDecimal, storedNumber } from './decimal'

type Quantity = number | string | null | undefined
/** The quantity in the main unit or in the auxiliary one. */
export type QuantityField = 'mainQuantity' | 'secondQuantity'

/**
 * Calculated fields of a line, each with the value from before. As a map that has no JSON it is neither compared to find changes
 * nor sent.
 */
export class CalculatedFields extends Map<string, Quantity> {
  toJSON() {
    return undefined
  }
}
interface WithCalculatedFields {
  /** Fields whose values were calculated, each with the value from before. */
  calculatedFields?: CalculatedFields
}
/** Two quantities and their coefficient, which are calculated from one another. A typed value stays until the user changes it. */
export interface LinkedFigures extends Partial<Record<QuantityField | 'coefficient', Quantity>>, WithCalculatedFields {
  /** "1": the coefficient belongs to the auxiliary unit, and each quantity is calculated from the other. */
  fixedUnit?: string
}
type Figure<Line> = keyof Line & string

export const isCalculated = ({ calculatedFields }: WithCalculatedFields, figure: string) => !!calculatedFields?.has(figure)
/** Whether a value was typed or came with the line, and was not calculated. */
export const hasOwnValue = <Line extends WithCalculatedFields>(line: Line, figure: Figure<Line>) =>
  !!storedNumber(line[figure]) && !isCalculated(line, figure)

/** Sets a calculated value. It may be recalculated later. */
export function setCalculated<Line extends WithCalculatedFields>(
  line: Line,
  figure: Figure<Line>,
  value = line[figure] as Quantity,
) {
  if (!isCalculated(line, figure))
    line.calculatedFields = new CalculatedFields(line.calculatedFields).set(figure, line[figure] as Quantity)
  Object.assign(line, { [figure]: value })
}
/** Sets a value that is not recalculated, as if the user had typed it. */
export function setTyped<Line extends WithCalculatedFields>(line: Line, figure: Figure<Line>, value = line[figure] as Quantity) {
  Object.assign(line, { [figure]: value })
  if (line.calculatedFields?.has(figure))
    line.calculatedFields = new CalculatedFields([...line.calculatedFields].filter(([name]) => name !== figure))
}
export function undoCalculation<Line extends WithCalculatedFields>(line: Line, figure: Figure<Line>) {
  // A field that the service had left out is empty again.
  if (line.calculatedFields?.has(figure)) setTyped(line, figure, line.calculatedFields.get(figure) ?? null)
}

/** Number of auxiliary units in one main unit. */
export const coefficientOf = (second: Quantity, main: Quantity) => reserveDecimal(decimal(second).div(decimal(main)), 6)
const hasBoth = ({ mainQuantity, secondQuantity }: LinkedFigures) =>
  !!storedNumber(mainQuantity) && !!storedNumber(secondQuantity)

/** Calculates the coefficient from both quantities. If one is missing, the previous coefficient is restored. */
export function calculateCoefficient(line: LinkedFigures) {
  if (hasBoth(line)) setCalculated(line, 'coefficient', coefficientOf(line.secondQuantity, line.mainQuantity))
  else undoCalculation(line, 'coefficient')
}

interface ConversionOptions {
  /** Calculates the other quantity with the coefficient of the line. */
  convert: (to: QuantityField) => Quantity
  /** Whether an empty quantity is calculated from the typed one. */
  canFillEmpty?: boolean
  /** Whether the coefficient is calculated once both quantities were typed. */
  canCalculateCoefficient: boolean
}
/**
 * Updates a line after one of its quantities was typed. The other one is calculated with the coefficient: 4 pieces of 2.5 kg
 * weigh 10 kg. If both were typed, the coefficient is calculated from them: 4 pieces and 11 kg are 2.75 kg each.
 */
export function updateLinkedQuantity(
  line: LinkedFigures,
  from: QuantityField,
  { convert, canFillEmpty = false, canCalculateCoefficient }: ConversionOptions,
) {
  const isMain = from === 'mainQuantity'
  const other = isMain ? 'secondQuantity' : 'mainQuantity'
  // A coefficient that was calculated from both quantities is not valid without them.
  if (!hasBoth(line)) undoCalculation(line, 'coefficient')
  if (isMain && !storedNumber(line.mainQuantity)) return setCalculated(line, 'secondQuantity', 0)
  const canRecalculate = isCalculated(line, other) || (canFillEmpty && !storedNumber(line[other]))
  // A coefficient that was typed or came with the line also changes a typed quantity; the main quantity only in a fixed unit.
  const isCoefficientFixed = hasOwnValue(line, 'coefficient') && (isMain || line.fixedUnit === '1')
  if (storedNumber(line.coefficient) && (canRecalculate || isCoefficientFixed)) setCalculated(line, other, convert(other))
  else if (canCalculateCoefficient) calculateCoefficient(line)
}
/** The quantity from which the other one is calculated after the coefficient was typed: the typed one, else the main one. */
export const typedQuantityField = (line: LinkedFigures): QuantityField =>
  hasOwnValue(line, 'secondQuantity') && !hasOwnValue(line, 'mainQuantity') ? 'secondQuantity' : 'mainQuantity'
