import { decimal, reserveDecimal, storedNumber } from './decimal'

type Quantity = number | string | null | undefined
/** The two units in which goods are counted. */
export type Side = 'mainQuantity' | 'secondQuantity'

/** Figures that a form remembers of a line. They are in a map, and so not among the fields that are compared to find changes, or sent. */
export class Remembered extends Map<string, Quantity> {
  toJSON() {
    return undefined
  }
}
interface Remembering {
  /** Those that were worked out, with what stood there before. */
  workedOut?: Remembered
}
/** Figures that follow from one another. What was typed stays until it is typed anew. */
export interface LinkedFigures extends Partial<Record<Side | 'coefficient', Quantity>>, Remembering {
  /** "1": the coefficient belongs to the auxiliary unit, and either quantity follows from the other. */
  fixedUnit?: string
}
type Figure<Line> = keyof Line & string

export const isWorkedOut = ({ workedOut }: Remembering, figure: string) => !!workedOut?.has(figure)
/** Whether it was typed, or came with the line. */
export const isGiven = <Line extends Remembering>(line: Line, figure: Figure<Line>) =>
  !!storedNumber(line[figure]) && !isWorkedOut(line, figure)

/** It follows from others from now on, and may be worked out anew. */
export function workOut<Line extends Remembering>(line: Line, figure: Figure<Line>, value = line[figure] as Quantity) {
  if (!isWorkedOut(line, figure)) line.workedOut = new Remembered(line.workedOut).set(figure, line[figure] as Quantity)
  Object.assign(line, { [figure]: value })
}
/** It stays from now on, as after somebody has typed it. */
export function give<Line extends Remembering>(line: Line, figure: Figure<Line>, value = line[figure] as Quantity) {
  Object.assign(line, { [figure]: value })
  if (line.workedOut?.has(figure)) line.workedOut = new Remembered([...line.workedOut].filter(([name]) => name !== figure))
}
export function giveBack<Line extends Remembering>(line: Line, figure: Figure<Line>) {
  // A field that the service had left out is empty again.
  if (line.workedOut?.has(figure)) give(line, figure, line.workedOut.get(figure) ?? null)
}

/** How many auxiliary units are in a main one. */
export const coefficientOf = (second: Quantity, main: Quantity) => reserveDecimal(decimal(second).div(decimal(main)), 6)
const hasBoth = ({ mainQuantity, secondQuantity }: LinkedFigures) =>
  !!storedNumber(mainQuantity) && !!storedNumber(secondQuantity)

/** What both quantities say; without one of them, what it was before. */
export function measureCoefficient(line: LinkedFigures) {
  if (hasBoth(line)) workOut(line, 'coefficient', coefficientOf(line.secondQuantity, line.mainQuantity))
  else giveBack(line, 'coefficient')
}

interface Linking {
  /** The other quantity, by the coefficient that the line has. */
  convert: (to: Side) => Quantity
  /** Whether a main quantity that nobody has typed follows from an auxiliary one where the unit does not say how. */
  estimates?: boolean
  /** Whether the coefficient follows once both quantities were typed. */
  measures: boolean
}
/**
 * After one quantity was typed, the other follows by the coefficient: 4 pieces of 2.5 kg weigh 10 kg. Once both were typed, the
 * coefficient follows from them: 4 pieces and 11 kg are 2.75 kg each.
 */
export function followCoefficient(line: LinkedFigures, from: Side, { convert, estimates = false, measures }: Linking) {
  const isMain = from === 'mainQuantity'
  const other = isMain ? 'secondQuantity' : 'mainQuantity'
  // Without both quantities nothing has measured it.
  if (!hasBoth(line)) giveBack(line, 'coefficient')
  if (isMain && !storedNumber(line.mainQuantity)) return workOut(line, 'secondQuantity', 0)
  const isOpen = isWorkedOut(line, other) || (estimates && !storedNumber(line[other]))
  // A coefficient that was typed, or came with the line, holds, and even a typed quantity follows it: the main one only in a fixed unit.
  const isBound = isGiven(line, 'coefficient') && (isMain || line.fixedUnit === '1')
  if (storedNumber(line.coefficient) && (isOpen || isBound)) workOut(line, other, convert(other))
  else if (measures) measureCoefficient(line)
}
/** From which quantity the other follows after the coefficient was typed: the one that was typed, or the main one. */
export const typedSide = (line: LinkedFigures): Side =>
  isGiven(line, 'secondQuantity') && !isGiven(line, 'mainQuantity') ? 'secondQuantity' : 'mainQuantity'
