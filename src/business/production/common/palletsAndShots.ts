import { give, isWorkedOut, workOut, type LinkedFigures, type Side } from '@/utils/linkedFigures'
import type { Quantity } from '../records'
import { isSet, quantityOfShots, quantityOnPallets, shotsFor } from './formulas'

const sides: Partial<Record<string, Side>> = { 1: 'mainQuantity', 2: 'secondQuantity' }
/** What pallets or moulds count, as a process says it: "0" nothing, "1" the main quantity, "2" the auxiliary one. */
export const sideOf = (mode = '') => sides[mode]

/** How a quantity lies on pallets, and with how many shots of a mould it was made. */
export interface PalletsAndShots {
  /** How many go on a full pallet, how many pallets are full, and what lies on the last one. */
  palletsPerNum?: Quantity
  palletsNum?: Quantity
  surplusPalletsNum?: Quantity
  /** The shots of the mould, how many pieces each makes, and what it weighs. */
  modeNum?: Quantity
  modeCavity?: Quantity
  modeWeight?: Quantity
  /** What the counter of the mould showed before and after. */
  startModule?: Quantity
  endModule?: Quantity
}
export type ReportedFigures = LinkedFigures & PalletsAndShots

/** The pallets say how much there is. As long as their number only follows from a quantity that nobody has typed, it stays open. */
export function givePallets(line: ReportedFigures, side: Side, places: number) {
  const { palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isOpen = isSet(palletsNum) && isWorkedOut(line, 'palletsNum') && isWorkedOut(line, side)
  const take = isOpen ? workOut : give
  take(line, side, quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, places))
}

/** The shots of a mould make one quantity, which is given to its `places`; the pieces are the other. */
export function followShots(line: ReportedFigures, from: Side, made: Side, weight: Quantity | undefined, places: number) {
  const each = from === made ? weight : line.modeCavity
  if (!isSet(each)) return
  workOut(line, 'modeNum', shotsFor(line[from], each))
  if (from !== made && isSet(weight)) workOut(line, made, quantityOfShots(line.modeNum, weight, places))
}
