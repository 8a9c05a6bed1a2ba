import { decimal, sumOf } from '@/utils/decimal'
import type { BatchAtPlace, Counted, StockOutEntry } from '../service'

/** A batch at its place, with what is to leave of it. */
export interface BatchRow extends BatchAtPlace, Counted {
  /** Tells the rows apart: one batch may lie on several shelves. */
  key: string
  /** Of one that the service keeps already, else an empty text. */
  stockOutBatchNoStockId: string
}

export interface BatchChoice {
  rows: BatchRow[]
  /** In the order in which they were chosen. */
  chosen: BatchRow[]
}

type Batch = Pick<BatchAtPlace, 'shelfAreaCode' | 'shelfCode' | 'inventoryTypeCode'> & { batchNo?: string | null }
const codes = ['batchNo', 'shelfAreaCode', 'shelfCode', 'inventoryTypeCode'] as const

/** A batch is known by all four: its number may lie on several shelves, and in several conditions. */
export const isSameBatch = (one: Batch, other: Batch) => codes.every(code => (one[code] || '') === (other[code] || ''))

/** Begins with what is kept for a line; where nothing is, with what the service proposes. */
export function choiceFrom(stock: BatchAtPlace[], kept: StockOutEntry[], proposed: (BatchAtPlace & Counted)[]): BatchChoice {
  const rows = stock.map((batch, at): BatchRow => ({ ...batch, key: `${at}`, stockOutBatchNoStockId: '' }))
  const chosen: BatchRow[] = []
  const find = (batch: Batch) => rows.find(row => isSameBatch(row, batch) && !chosen.includes(row))
  for (const { quantity, auxiliaryQuantity, ...batch } of kept) {
    const { stockOutBatchNoStockId } = batch
    let row = find(batch)
    if (!row) {
      // The stock may no longer list what is promised to this very line.
      row = { ...batch, batchNo: batch.batchNo ?? '', availableQuantity: quantity, key: stockOutBatchNoStockId }
      rows.push(row)
    }
    chosen.push(Object.assign(row, { stockOutBatchNoStockId, quantity, auxiliaryQuantity }))
  }
  if (kept.length) return { rows, chosen }
  for (const batch of proposed) {
    const row = find(batch)
    const { quantity, auxiliaryQuantity } = batch
    if (row) chosen.push(Object.assign(row, { quantity, auxiliaryQuantity }))
  }
  return { rows, chosen }
}

export const totalOf = (entries: readonly Counted[]): Counted => ({
  quantity: sumOf(entries, ({ quantity }) => quantity),
  auxiliaryQuantity: sumOf(entries, ({ auxiliaryQuantity }) => auxiliaryQuantity),
})

/** What is left of a need. */
export const openOf = (need: unknown, taken: unknown) => Math.max(0, decimal(need).minus(decimal(taken)).toNumber())
