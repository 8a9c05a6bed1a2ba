import { setTyped, isCalculated, setCalculated, type LinkedFigures, type QuantityField } from '@/utils/linkedFigures'
import type { Quantity } from '../records'
import { isSet, quantityOfShots, quantityOnPallets, shotsFor } from './formulas'

const sides: Partial<Record<string, QuantityField>> = { 1: 'mainQuantity', 2: 'secondQuantity' }
/**
 * Quantity that pallets or mould shots determine, by the switch of the process: "1" the main one, "2" the auxiliary one.
 * Undefined for "0".
 */
export const sideOf = (mode = '') => sides[mode]

/** How a quantity is distributed over pallets, and the mould shots that made it. */
export interface PalletsAndShots {
  /** Quantity on a full pallet, number of full pallets, and quantity on the last one. */
  palletsPerNum?: Quantity
  palletsNum?: Quantity
  surplusPalletsNum?: Quantity
  /** Number of mould shots, pieces per shot, and weight of a shot. */
  modeNum?: Quantity
  modeCavity?: Quantity
  modeWeight?: Quantity
  /** Counter of the mould before and after the work. */
  startModule?: Quantity
  endModule?: Quantity
}
export type ReportedFigures = LinkedFigures & PalletsAndShots

/**
 * Computes a quantity from its pallets. The result counts as typed, unless neither the quantity nor the number of pallets was
 * typed.
 */
export function updateFromPallets(line: ReportedFigures, side: QuantityField, places: number) {
  const { palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isComputed = isSet(palletsNum) && isCalculated(line, 'palletsNum') && isCalculated(line, side)
  const setFigure = isComputed ? setCalculated : setTyped
  setFigure(line, side, quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, places))
}

/**
 * Computes the number of mould shots from the quantity `from`. `shotSide` is the quantity to which the weight of a shot refers,
 * with `places` decimals; the other quantity is the number of pieces. If the pieces changed, the quantity at `shotSide` follows
 * from the shots.
 */
export function updateShots(
  line: ReportedFigures,
  from: QuantityField,
  shotSide: QuantityField,
  weight: Quantity | undefined,
  places: number,
) {
  const each = from === shotSide ? weight : line.modeCavity
  if (!isSet(each)) return
  setCalculated(line, 'modeNum', shotsFor(line[from], each))
  if (from !== shotSide && isSet(weight)) setCalculated(line, shotSide, quantityOfShots(line.modeNum, weight, places))
}
