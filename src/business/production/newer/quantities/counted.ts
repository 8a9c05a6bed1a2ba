import type { ProcessSystem, Quantity } from '../../records'

/** A reported quantity in both of its units, and how it follows from pallets and from the shots of a mould. */
export interface CountedRow {
  mainQuantity?: Quantity
  secondQuantity?: Quantity
  /** Auxiliary units in a main one. */
  coefficient?: Quantity
  /** "1": it belongs to the unit, and either quantity follows from the other; "0": it is measured. */
  fixedUnit?: string
  /** Decimal places of the main and of the auxiliary unit. */
  mainUnitMeasure?: Quantity
  unitMeasure?: Quantity
  /** How many go on a full pallet, how many pallets are full, and what lies on the last one. */
  palletsPerNum?: Quantity
  palletsNum?: Quantity
  surplusPalletsNum?: Quantity
  /** The shots of the mould, how many pieces each makes, and what it weighs. */
  modeNum?: Quantity
  modeCavity?: Quantity
  modeWeight?: Quantity
}

export type TypedFigure = Extract<
  keyof CountedRow,
  'mainQuantity' | 'secondQuantity' | 'coefficient' | 'palletsPerNum' | 'palletsNum' | 'surplusPalletsNum' | 'modeWeight'
>

export interface CountingRules extends Pick<ProcessSystem, 'repMode' | 'repPallets'> {
  /** It goes to an inspection. */
  isChecked: boolean
}

const sides = { 1: 'mainQuantity', 2: 'secondQuantity' } as const
export type Side = (typeof sides)[1 | 2]
const sideOf = (mode?: string) => sides[mode as unknown as 1 | 2] as Side | undefined

/** The quantity that the shots of a mould make. Nothing: the coefficient links the two. */
export const mouldSide = ({ repMode }: Pick<CountingRules, 'repMode'>) => sideOf(repMode)
/** The quantity that lies on pallets. */
export const palletSide = ({ repPallets }: Pick<CountingRules, 'repPallets'>) => sideOf(repPallets)
