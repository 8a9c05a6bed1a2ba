import type { Quantity } from '../records'

/** The two units in which a product is counted. */
export type Side = 'mainQuantity' | 'secondQuantity'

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
