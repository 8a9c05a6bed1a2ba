import type { Rule } from '@/utils/rules'
import { fromMain, fromStock } from '../quantities'
import { hasAuxiliary } from '../rules'
import type { Counted, Quantity, Units } from '../service'
import type { BatchRow } from './batches'

/** Limits for an entered quantity. Undefined as long as they are unknown. */
export interface Limits {
  /** Stock, in both units. */
  availableQuantity?: Quantity
  auxiliaryStockQuantity?: Quantity
  /** Remaining quantity of the line, in both units. */
  waitOutQuantity?: Quantity
  waitOutAuxiliaryQuantity?: Quantity
}

/** Settings by which the editions of the newer warehouse differ when goods are issued. */
export interface LiveStockOutEdition {
  /** Message if the user has not chosen a warehouse yet. */
  placeMissing: string
  /** Computes both quantities from an entered main quantity. */
  typed(units: Units, quantity: Quantity, limits: Limits): Counted
  /**
   * Quantities of a batch after it was selected, and after it was deselected (`dropped`). `open`: remaining quantity of the line.
   */
  chosen(row: BatchRow, units: Units, open: number): Counted
  dropped(row: BatchRow): Counted
  auxiliaryOfBatch: Rule<Counted & Units>
}

/** vantrel: the remaining quantity is proposed. Limits are only checked when an entry is stored. */
export const proposingRest: LiveStockOutEdition = {
  placeMissing: '请先维护仓库信息',
  typed: fromMain,
  chosen: ({ availableQuantity }, units, open) => fromStock(units, Math.min(open, Number(availableQuantity ?? 0)) || ''),
  dropped: () => ({ quantity: '', auxiliaryQuantity: '' }),
  auxiliaryOfBatch: hasAuxiliary,
}
