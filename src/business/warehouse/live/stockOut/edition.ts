import type { Rule } from '@/utils/rules'
import { fromMain, fromStock } from '../quantities'
import { hasAuxiliary } from '../rules'
import type { QuantityPair, Quantity, Units } from '../service'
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
  missingPlaceText: string
  /** Computes both quantities from an entered main quantity. */
  quantitiesOfInput(units: Units, quantity: Quantity, limits: Limits): QuantityPair
  /** `open`: remaining quantity of the line. */
  quantitiesOfSelected(row: BatchRow, units: Units, open: number): QuantityPair
  quantitiesOfDeselected(row: BatchRow): QuantityPair
  batchAuxiliaryRule: Rule<QuantityPair & Units>
}

/** vantrel: the remaining quantity is proposed. Limits are only checked when an entry is stored. */
export const editionWithProposals: LiveStockOutEdition = {
  missingPlaceText: '请先维护仓库信息',
  quantitiesOfInput: fromMain,
  quantitiesOfSelected: ({ availableQuantity }, units, open) =>
    fromStock(units, Math.min(open, Number(availableQuantity ?? 0)) || ''),
  quantitiesOfDeselected: () => ({ quantity: '', auxiliaryQuantity: '' }),
  batchAuxiliaryRule: hasAuxiliary,
}
