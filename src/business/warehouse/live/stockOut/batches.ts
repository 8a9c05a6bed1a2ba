import { decimal, sumOf } from '@/utils/decimal'
import type { BatchAtPlace, QuantityPair, StockOutEntry } from '../service'

/** Stock of a batch on one shelf, with the quantity to issue. */
export interface BatchRow extends BatchAtPlace, QuantityPair {
  /** Unique key of the row, since a batch may be on several shelves. */
  key: string
  /** Id of the stored entry. Empty for a new entry. */
  stockOutBatchNoStockId: string
}

export interface BatchChoice {
  rows: BatchRow[]
  /** Selected rows, in the order of selection. */
  selectedRows: BatchRow[]
}

type Batch = Pick<BatchAtPlace, 'shelfAreaCode' | 'shelfCode' | 'inventoryTypeCode'> & { batchNo?: string | null }
const keyFields = ['batchNo', 'shelfAreaCode', 'shelfCode', 'inventoryTypeCode'] as const

/** A batch number may occur on several shelves and with several inventory types, so all four fields are compared. */
export const isSameBatch = (one: Batch, other: Batch) => keyFields.every(code => (one[code] || '') === (other[code] || ''))

/** Initial selection for a line: the stored entries or, if there are none, the batches that the service proposes. */
export function choiceFrom(
  stock: BatchAtPlace[],
  storedEntries: StockOutEntry[],
  proposedBatches: (BatchAtPlace & QuantityPair)[],
): BatchChoice {
  const rows = stock.map((batch, at): BatchRow => ({ ...batch, key: `${at}`, stockOutBatchNoStockId: '' }))
  const selectedRows: BatchRow[] = []
  const find = (batch: Batch) => rows.find(row => isSameBatch(row, batch) && !selectedRows.includes(row))
  for (const { quantity, auxiliaryQuantity, ...batch } of storedEntries) {
    const { stockOutBatchNoStockId } = batch
    let row = find(batch)
    if (!row) {
      // The stock may not include a batch that is reserved for this line.
      row = { ...batch, batchNo: batch.batchNo ?? '', availableQuantity: quantity, key: stockOutBatchNoStockId }
      rows.push(row)
    }
    selectedRows.push(Object.assign(row, { stockOutBatchNoStockId, quantity, auxiliaryQuantity }))
  }
  if (storedEntries.length) return { rows, selectedRows }
  for (const batch of proposedBatches) {
    const row = find(batch)
    const { quantity, auxiliaryQuantity } = batch
    if (row) selectedRows.push(Object.assign(row, { quantity, auxiliaryQuantity }))
  }
  return { rows, selectedRows }
}

export const totalOf = (entries: readonly QuantityPair[]): QuantityPair => ({
  quantity: sumOf(entries, ({ quantity }) => quantity),
  auxiliaryQuantity: sumOf(entries, ({ auxiliaryQuantity }) => auxiliaryQuantity),
})

/** Remaining part of a required quantity, at least 0. */
export const remainingOf = (need: unknown, usedQuantity: unknown) =>
  Math.max(0, decimal(need).minus(decimal(usedQuantity)).toNumber())
