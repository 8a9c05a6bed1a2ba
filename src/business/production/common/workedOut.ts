import type { Quantity } from '../records'
import { coefficientOf, isSet, mainOf, quantityOfShots, quantityOnPallets, secondOf, shotsFor } from './formulas'
import type { PalletsAndShots, Side } from './quantitySides'

type Figure = Side | 'coefficient' | keyof PalletsAndShots

/** Figures that follow from one another. What was typed stays until it is typed anew. */
export interface LinkedFigures extends Partial<Record<Figure, Quantity>> {
  /** "1": the coefficient belongs to the auxiliary unit, and either quantity follows from the other. */
  fixedUnit?: string
  /** Those that were worked out, with what stood there before. Not sent. A map, in which no form finds a change. */
  workedOut?: ReadonlyMap<string, Quantity | undefined>
}

export const isWorkedOut = (line: LinkedFigures, figure: Figure) => !!line.workedOut?.has(figure)
/** Whether it was typed, or comes from the task or the product. */
export const isGiven = (line: LinkedFigures, figure: Figure) => isSet(line[figure]) && !isWorkedOut(line, figure)

export function workOut(line: LinkedFigures, figure: Figure, value: Quantity) {
  if (!isWorkedOut(line, figure)) line.workedOut = new Map(line.workedOut).set(figure, line[figure])
  line[figure] = value
}
/** It stays from now on, as after somebody has typed it. */
export function give(line: LinkedFigures, figure: Figure, value = line[figure]) {
  line[figure] = value
  if (line.workedOut?.has(figure)) line.workedOut = new Map([...line.workedOut].filter(([name]) => name !== figure))
}
export function giveBack(line: LinkedFigures, figure: Figure) {
  if (line.workedOut?.has(figure)) give(line, figure, line.workedOut.get(figure))
}
/** The pallets say how much there is. As long as their number only follows from a quantity that nobody has typed, it stays open. */
export function givePallets(line: LinkedFigures, side: Side, places: number) {
  const { palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isOpen = isSet(palletsNum) && isWorkedOut(line, 'palletsNum') && isWorkedOut(line, side)
  const take = isOpen ? workOut : give
  take(line, side, quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, places))
}

/** What both quantities say; without one of them, what it was before. */
export function measureCoefficient(line: LinkedFigures) {
  const { mainQuantity, secondQuantity } = line
  if (isSet(mainQuantity) && isSet(secondQuantity)) workOut(line, 'coefficient', coefficientOf(secondQuantity, mainQuantity))
  else giveBack(line, 'coefficient')
}

interface Linking {
  placesOf: (side: Side) => number
  /** Whether a main quantity that nobody has typed follows from an auxiliary one where the unit does not say how. */
  estimates?: boolean
  /** Whether the coefficient follows once both quantities were typed. */
  measures: boolean
}
/** The other quantity follows, or the coefficient once both were typed. */
export function followCoefficient(line: LinkedFigures, from: Side, { placesOf, estimates = false, measures }: Linking) {
  const isMain = from === 'mainQuantity'
  if (isMain && !isSet(line.mainQuantity)) return workOut(line, 'secondQuantity', 0)
  // Without both quantities nothing has measured it.
  if (!isMain && !(isSet(line.mainQuantity) && isSet(line.secondQuantity))) giveBack(line, 'coefficient')
  // It went with the main quantity, and comes back with it.
  if (isMain && !isSet(line.secondQuantity)) giveBack(line, 'secondQuantity')
  const other = isMain ? 'secondQuantity' : 'mainQuantity'
  const isOpen = !isGiven(line, other) && (isMain || estimates || isWorkedOut(line, other))
  const follows = isOpen || ((isMain || line.fixedUnit === '1') && isGiven(line, 'coefficient'))
  if (follows && isSet(line.coefficient))
    workOut(line, other, (isMain ? secondOf : mainOf)(line[from], line.coefficient, placesOf(other)))
  else if (measures || isWorkedOut(line, 'coefficient')) measureCoefficient(line)
}
/** From which quantity the other follows after the coefficient was typed: the one that was typed, or the main one. */
export const typedSide = (line: LinkedFigures): Side =>
  isGiven(line, 'secondQuantity') && !isGiven(line, 'mainQuantity') ? 'secondQuantity' : 'mainQuantity'

/** The shots of a mould make one quantity, which is given to its `places`; the pieces are the other. */
export function followShots(line: LinkedFigures, from: Side, made: Side, weight: Quantity | undefined, places: number) {
  const each = from === made ? weight : line.modeCavity
  if (!isSet(each)) return
  workOut(line, 'modeNum', shotsFor(line[from], each))
  if (from !== made && isSet(weight)) workOut(line, made, quantityOfShots(line.modeNum, weight, places))
}
