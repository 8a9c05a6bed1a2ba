import { sideOf, type ReportedFigures } from '../../common/palletsAndShots'
import type { ProcessSystem, Quantity } from '../../records'

/** A reported quantity in both units, with its pallets and mould shots. */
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
  /** Whether the coefficient is computed from both quantities if no unit fixes it: before an inspection, and in records. */
  canCalculateCoefficient: boolean
}

/** Quantity that the mould shots determine. Undefined if the coefficient links both quantities. */
export const mouldSide = ({ repMode }: Pick<CountingRules, 'repMode'>) => sideOf(repMode)
/** Quantity that is counted by pallets. */
export const palletSide = ({ repPallets }: Pick<CountingRules, 'repPallets'>) => sideOf(repPallets)
/** Whether a figure is about pallets: their number, the quantity on a full one, or that on the last one. */
export const isOfPallets = (figure: keyof CountedRow) => figure.toLowerCase().includes('pallets')
