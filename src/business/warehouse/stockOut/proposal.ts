import { decimal } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { StockOutBatchEntry, StockOutWork, StockOutWorkLine } from '../service'
import { hasBatches, isSameStock, remainingQuantity } from './work'

/** Fills in the remaining quantity of a line, limited by its stock. A quantity that is set already stays. */
export function proposeQuantity(line: StockOutWorkLine) {
  if (!decimal(line.temporaryStorageStockOutQuantity).eq(0)) return
  const remaining = remainingQuantity(line)
  const stockQuantity = decimal(line.stockQuantity)
  line.temporaryStorageStockOutQuantity = stockQuantity.gte(remaining) ? remaining : Math.max(0, stockQuantity.toNumber())
}

/** Drops batches without a number, which stand for goods without batches. */
const withNumberedBatches = (line: StockOutWorkLine): StockOutWorkLine => ({
  ...line,
  stockOutWorkDetailBatchVoList: (line.stockOutWorkDetailBatchVoList ?? []).filter(({ batchNo }) => batchNo),
})

/** Batches of the previous proposal, with their current stock. Undefined if they can no longer be issued as proposed. */
function sameBatches(previousLine: StockOutWorkLine, currentLine: StockOutWorkLine): StockOutBatchEntry[] | undefined {
  const availableBatches = currentLine.stockOutWorkDetailBatchVoList
  const proposedBatches = previousLine.stockOutWorkDetailBatchVoList
  const keptBatches = proposedBatches.flatMap(({ quantity, ...batch }) => {
    const match = availableBatches.find(batchInStock => isSameStock(batchInStock, batch))
    return match && decimal(match.availableQuantity).gte(decimal(quantity)) ? [{ ...match, quantity }] : []
  })
  return keptBatches.length === proposedBatches.length && !!keptBatches.length === !!availableBatches.length
    ? keptBatches
    : undefined
}

/**
 * Proposes quantities for the lines that have no saved one. The previous proposal is kept as long as its batches are available:
 * stock changes all the time, but only what the user has seen may be issued.
 */
export function withProposals(work: StockOutWork, previousWork?: StockOutWork | null): StockOutWork {
  const hasSavedQuantity = (line: StockOutWorkLine) => !decimal(line.temporaryStorageStockOutQuantity).eq(0)
  const propose = (line: StockOutWorkLine): StockOutWorkLine => {
    if (hasSavedQuantity(line)) return line
    const previousLine = previousWork?.stockOutWorkDetailVoList?.find(({ id }) => isSameId(id, line.id))
    // Its saved quantity has been issued in the meantime.
    if (previousLine && hasSavedQuantity(previousLine) && !previousWork?.proposedFor?.some(id => isSameId(id, line.id)))
      return line
    const batches = previousLine && sameBatches(previousLine, line)
    if (batches) {
      const { temporaryStorageStockOutQuantity } = previousLine
      return { ...line, temporaryStorageStockOutQuantity, stockOutWorkDetailBatchVoList: batches }
    }
    const proposal = { ...line }
    if (!hasBatches(line)) proposeQuantity(proposal)
    return proposal
  }
  const lines = work.stockOutWorkDetailVoList?.map(withNumberedBatches)
  const proposedFor = lines?.filter(line => !hasSavedQuantity(line)).map(({ id }) => id)
  return { ...work, proposedFor, stockOutWorkDetailVoList: lines?.map(propose) }
}
