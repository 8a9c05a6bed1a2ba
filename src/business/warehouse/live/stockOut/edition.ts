import type { Rule } from '@/utils/rules'
import { fromMain, fromStock } from '../quantities'
import { hasAuxiliary } from '../rules'
import type { Counted, Quantity, Units } from '../service'
import type { BatchRow } from './batches'

/** What a typed quantity is measured against. What is not there is not known yet. */
export interface Limits {
  /** What lies there. */
  availableQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
  /** What the line still asks for. */
  waitOutQuantity?: Quantity
  waitOutAuxiliaryQuantity?: Quantity
}

/** In what the editions differ when goods leave the newer warehouse. */
export interface LiveStockOutEdition {
  /** Told where the user works nowhere yet. */
  placeMissing: string
  /** What follows from a quantity once it is typed. */
  typed(units: Units, quantity: Quantity, limits: Limits): Counted
  /** What leaves of a batch when it is chosen, with so much still open, and when it no longer is. */
  chosen(row: BatchRow, units: Units, open: number): Counted
  dropped(row: BatchRow): Counted
  auxiliaryOfBatch: Rule<Counted & Units>
}

/** vantrel: what is still open is proposed, and only what is kept has to fit. */
export const proposingRest: LiveStockOutEdition = {
  placeMissing: '请先维护仓库信息',
  typed: fromMain,
  chosen: ({ availableQuantity }, units, open) => fromStock(units, Math.min(open, Number(availableQuantity ?? 0)) || ''),
  dropped: () => ({ quantity: '', auxiliaryQuantity: '' }),
  auxiliaryOfBatch: hasAuxiliary,
}
