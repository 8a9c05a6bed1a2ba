import {
  updateLinkedQuantity,
  setTyped,
  undoCalculation,
  isCalculated,
  setCalculated,
  type LinkedFigures,
  type QuantityField,
} from '@/utils/linkedFigures'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { hasVariableCoefficient, number } from './countedFields'

type Line = SalesOrderLine
type Follow = (line: LinkedFigures, enteredSide: QuantityField, convert: (to: QuantityField) => number) => void

/** For units with a fixed coefficient: each quantity is calculated from the other. */
const followRelation: Follow = (line, enteredSide, convert) => {
  // Marks the main quantity as calculated, so that a reopened panel knows in which unit the user counts.
  if (enteredSide === 'secondQuantity' && !isNull(line.secondQuantity))
    return setCalculated(line, 'mainQuantity', convert('mainQuantity'))
  setTyped(line, 'mainQuantity')
  if (number(line.coefficient)) line.secondQuantity = convert('secondQuantity') || ''
}

/** For goods that are both counted and weighed: entered quantities stay, and the coefficient is calculated from them. */
const followWeight: Follow = (line, enteredSide, convert) => {
  // A weight of 0 counts as an empty field.
  const isWeighed = enteredSide === 'secondQuantity' && !!number(line.secondQuantity)
  const sourceSide = isWeighed ? enteredSide : 'mainQuantity'
  // The weight was removed, so a quantity that was calculated from it gets its previous value again.
  if (sourceSide !== enteredSide) undoCalculation(line, 'mainQuantity')
  setTyped(line, sourceSide)
  if (number(line[sourceSide]))
    updateLinkedQuantity(line, sourceSide, { convert, canFillEmpty: true, canCalculateCoefficient: true })
  else if (!isCalculated(line, 'coefficient')) line.secondQuantity = ''
  // Marks the coefficient as calculated, so that the weight stays when the pieces are counted later.
  if (isWeighed) setCalculated(line, 'coefficient')
}

/** Recalculates a line after a quantity was entered in the main or the auxiliary unit. `name`: the field of the coefficient. */
export function convertUnits(
  line: Line,
  enteredField: 'omQuantity' | 'fzQuantity',
  name: 'coefficient' | 'fzCoefficient',
  placesOf: (measure: Line['unitMeasure']) => number,
): Partial<Line> {
  const figures: LinkedFigures = {
    mainQuantity: line.omQuantity,
    secondQuantity: line.fzQuantity,
    coefficient: number(line[name]) ? line[name] : line.fzCoefficient,
    calculatedFields: line.calculatedFields,
  }
  const convert = (to: QuantityField) =>
    to === 'mainQuantity'
      ? round(number(figures.secondQuantity) / number(figures.coefficient), placesOf(line.unitMeasure))
      : round(number(figures.mainQuantity) * number(figures.coefficient), placesOf(line.fzUnitMeasure))
  const isWeighed = hasVariableCoefficient(line)
  const follow = isWeighed ? followWeight : followRelation
  follow(figures, enteredField === 'fzQuantity' ? 'secondQuantity' : 'mainQuantity', convert)
  const { mainQuantity: omQuantity, secondQuantity: fzQuantity, coefficient, calculatedFields } = figures
  return {
    ...(omQuantity !== line.omQuantity && { omQuantity }),
    fzQuantity,
    ...(isWeighed && { [name]: coefficient }),
    calculatedFields,
  }
}
