import { sideOf, type ReportedFigures } from '../../common/palletsAndShots'
import type { ProcessSystem, Quantity } from '../../records'

/** A reported quantity in both of its units, and how it follows from pallets and from the shots of a mould. */
export interface CountedRow extends ReportedFigures {
  /** Decimal places of the main and of the auxiliary unit. */
  mainUnitMeasure?: Quantity
  unitMeasure?: Quantity
}

export type TypedFigure = Extract<
  keyof CountedRow,
  'mainQuantity' | 'secondQuantity' | 'coefficient' | 'palletsPerNum' | 'palletsNum' | 'surplusPalletsNum' | 'modeWeight'
>

export interface CountingRules extends Pick<ProcessSystem, 'repMode' | 'repPallets'> {
  /** Where no unit fixes it, the coefficient follows from both quantities: before an inspection, and in a record. */
  measures: boolean
}

/** The quantity that the shots of a mould make. Nothing: the coefficient links the two. */
export const mouldSide = ({ repMode }: Pick<CountingRules, 'repMode'>) => sideOf(repMode)
/** The quantity that lies on pallets. */
export const palletSide = ({ repPallets }: Pick<CountingRules, 'repPallets'>) => sideOf(repPallets)
/** How many there are, how much lies on a full one, and what on the last one. */
export const isOfPallets = (figure: keyof CountedRow) => figure.toLowerCase().includes('pallets')
