import { followCoefficient, give, giveBack, isWorkedOut, workOut, type LinkedFigures } from '@/utils/linkedFigures'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { isFree, number } from './counted'

type Line = SalesOrderLine

/**
 * What follows from a quantity in the main or the auxiliary unit: that in the other one. Of goods that are counted and weighed, what was
 * typed in both stays, and says their coefficient. `name`: the field in which that stands.
 */
export function followUnits(
  line: Line,
  typed: 'omQuantity' | 'fzQuantity',
  name: 'coefficient' | 'fzCoefficient',
  placesOf: (measure: Line['unitMeasure']) => number,
): Partial<Line> {
  const linked: LinkedFigures = {
    mainQuantity: line.omQuantity,
    secondQuantity: line.fzQuantity,
    coefficient: number(line[name]) ? line[name] : line.fzCoefficient,
    workedOut: line.workedOut,
  }
  // What is weighed never weighs 0: that is as good as emptied.
  const isWeight = typed === 'fzQuantity' && (isFree(line) ? !!number(line.fzQuantity) : !isNull(line.fzQuantity))
  const convert = () =>
    isWeight
      ? round(number(linked.secondQuantity) / number(linked.coefficient), placesOf(line.unitMeasure))
      : round(number(linked.mainQuantity) * number(linked.coefficient), placesOf(line.fzUnitMeasure))
  const isKnown = number(linked.mainQuantity) && number(linked.coefficient)
  if (!isFree(line)) {
    // A panel that opens again has to know in which unit he has counted.
    if (!isWeight) give(linked, 'mainQuantity')
    else if (number(linked.coefficient)) workOut(linked, 'mainQuantity', convert())
    const { workedOut } = linked
    return isWeight ? { omQuantity: convert(), workedOut } : { fzQuantity: isKnown ? convert() : '', workedOut }
  }

  // Without the weight from which it followed, nobody has said how much there is.
  if (typed === 'fzQuantity' && !isWeight) giveBack(linked, 'mainQuantity')
  const from = isWeight ? 'secondQuantity' : 'mainQuantity'
  give(linked, from)
  if (number(linked[from])) followCoefficient(linked, from, { convert, estimates: true, measures: true })
  else if (!isWorkedOut(linked, 'coefficient')) linked.secondQuantity = ''
  // What was weighed before anybody has counted stays too.
  if (isWeight) workOut(linked, 'coefficient', linked.coefficient)
  const { mainQuantity: omQuantity, secondQuantity: fzQuantity, coefficient, workedOut } = linked
  return { ...(omQuantity !== line.omQuantity && { omQuantity }), fzQuantity, [name]: coefficient, workedOut }
}
