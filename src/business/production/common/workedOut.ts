import type { Quantity } from '../records'
import { coefficientOf, isSet, quantityOfShots, shotsFor } from './formulas'
import type { PalletsAndShots, Side } from './quantitySides'

type Figure = Side | 'coefficient' | keyof PalletsAndShots

/** Figures that follow from one another. What was typed stays until it is typed anew. */
export interface LinkedFigures extends Partial<Record<Figure, Quantity>> {
  /** Those that were worked out, with what stood there before. Not sent. */
  workedOut?: Partial<Record<string, Quantity>>
}

/** Whether it was typed, or comes from the task or the product. */
export const isGiven = (line: LinkedFigures, figure: Figure) => isSet(line[figure]) && !(figure in (line.workedOut ?? {}))

export function workOut(line: LinkedFigures, figure: Figure, value: Quantity) {
  line.workedOut = { [figure]: line[figure], ...line.workedOut }
  line[figure] = value
}
/** It stays from now on, as after somebody has typed it. */
export function takeAsTyped(line: LinkedFigures, figure: string) {
  const { [figure]: _before, ...others } = line.workedOut ?? {}
  if (line.workedOut) line.workedOut = others
}

/** What both quantities say; without one of them, what it was before. */
export function measureCoefficient(line: LinkedFigures) {
  const { mainQuantity, secondQuantity, workedOut = {} } = line
  if (isSet(mainQuantity) && isSet(secondQuantity))
    return workOut(line, 'coefficient', coefficientOf(secondQuantity, mainQuantity))
  if ('coefficient' in workedOut) line.coefficient = workedOut.coefficient
  takeAsTyped(line, 'coefficient')
}

/** The shots of a mould make one quantity, which is given to its `places`; the pieces are the other. */
export function followShots(line: LinkedFigures, from: Side, made: Side, weight: Quantity | undefined, places: number) {
  const each = from === made ? weight : line.modeCavity
  if (!isSet(each)) return
  workOut(line, 'modeNum', shotsFor(line[from], each))
  if (from !== made && isSet(weight)) workOut(line, made, quantityOfShots(line.modeNum, weight, places))
}
