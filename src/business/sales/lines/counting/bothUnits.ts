import { followCoefficient, give, giveBack, isWorkedOut, workOut, type LinkedFigures, type Side } from '@/utils/linkedFigures'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { isFree, number } from './counted'

type Line = SalesOrderLine
type Follow = (line: LinkedFigures, typed: Side, convert: (to: Side) => number) => void

/** The units have a fixed relation: either quantity follows from the other one. */
const followRelation: Follow = (line, typed, convert) => {
  // A panel that opens again has to know in which unit he has counted.
  if (typed === 'secondQuantity' && !isNull(line.secondQuantity)) return workOut(line, 'mainQuantity', convert('mainQuantity'))
  give(line, 'mainQuantity')
  if (number(line.coefficient)) line.secondQuantity = convert('secondQuantity') || ''
}

/** Goods that are counted and weighed: what was typed of both stays, and says their coefficient. */
const followWeight: Follow = (line, typed, convert) => {
  // What is weighed never weighs 0: that is as good as emptied.
  const isWeighed = typed === 'secondQuantity' && !!number(line.secondQuantity)
  const from = isWeighed ? typed : 'mainQuantity'
  // Without the weight from which it followed, nobody has said how much there is.
  if (from !== typed) giveBack(line, 'mainQuantity')
  give(line, from)
  if (number(line[from])) followCoefficient(line, from, { convert, estimates: true, measures: true })
  else if (!isWorkedOut(line, 'coefficient')) line.secondQuantity = ''
  // What was weighed before anybody has counted stays too.
  if (isWeighed) workOut(line, 'coefficient')
}

/** What follows from a quantity in the main or the auxiliary unit. `name`: the field in which the coefficient stands. */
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
  const convert = (to: Side) =>
    to === 'mainQuantity'
      ? round(number(linked.secondQuantity) / number(linked.coefficient), placesOf(line.unitMeasure))
      : round(number(linked.mainQuantity) * number(linked.coefficient), placesOf(line.fzUnitMeasure))
  const weighs = isFree(line)
  const follow = weighs ? followWeight : followRelation
  follow(linked, typed === 'fzQuantity' ? 'secondQuantity' : 'mainQuantity', convert)
  const { mainQuantity: omQuantity, secondQuantity: fzQuantity, coefficient, workedOut } = linked
  return {
    ...(omQuantity !== line.omQuantity && { omQuantity }),
    fzQuantity,
    ...(weighs && { [name]: coefficient }),
    workedOut,
  }
}
