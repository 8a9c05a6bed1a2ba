import { decimal } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { StockOutBatchEntry, StockOutWork, StockOutWorkLine } from '../service'
import { hasBatches, isSameStock, stilStockOutQuantity } from './work'

/** Proposes what is still to leave, as far as there is stock. */
export function proposeQuantity(line: StockOutWorkLine) {
  if (!decimal(line.temporaryStorageStockOutQuantity).eq(0)) return
  const left = stilStockOutQuantity(line)
  const stock = decimal(line.stockQuantity)
  line.temporaryStorageStockOutQuantity = stock.gte(left) ? left : Math.max(0, stock.toNumber())
}

/** Goods without batches may come as one that has no number. */
const withNumberedBatches = (line: StockOutWorkLine): StockOutWorkLine => ({
  ...line,
  stockOutWorkDetailBatchVoList: (line.stockOutWorkDetailBatchVoList ?? []).filter(({ batchNo }) => batchNo),
})

/** The batches as they were proposed `before`. Nothing: there is no longer enough of each. */
function sameBatches(before: StockOutWorkLine, now: StockOutWorkLine): StockOutBatchEntry[] | undefined {
  const lying = now.stockOutWorkDetailBatchVoList
  const proposed = before.stockOutWorkDetailBatchVoList
  const same = proposed.flatMap(({ quantity, ...batch }) => {
    const found = lying.find(other => isSameStock(other, batch))
    return found && decimal(found.availableQuantity).gte(decimal(quantity)) ? [{ ...found, quantity }] : []
  })
  return same.length === proposed.length && !!same.length === !!lying.length ? same : undefined
}

/**
 * The lines with what is proposed for those of which nobody has kept anything yet. What was proposed `before` stays: others book goods
 * all the time, and nothing else may leave than the user has seen.
 */
export function withProposals(work: StockOutWork, before?: StockOutWork | null): StockOutWork {
  const isKept = (line: StockOutWorkLine) => !decimal(line.temporaryStorageStockOutQuantity).eq(0)
  const propose = (line: StockOutWorkLine): StockOutWorkLine => {
    if (isKept(line)) return line
    const shown = before?.stockOutWorkDetailVoList?.find(({ id }) => isSameId(id, line.id))
    // What somebody had kept for it has left since.
    if (shown && isKept(shown) && !before?.proposedFor?.some(id => isSameId(id, line.id))) return line
    const batches = shown && sameBatches(shown, line)
    if (batches) {
      const { temporaryStorageStockOutQuantity } = shown
      return { ...line, temporaryStorageStockOutQuantity, stockOutWorkDetailBatchVoList: batches }
    }
    const proposed = { ...line }
    if (!hasBatches(line)) proposeQuantity(proposed)
    return proposed
  }
  const lines = work.stockOutWorkDetailVoList?.map(withNumberedBatches)
  const proposedFor = lines?.filter(line => !isKept(line)).map(({ id }) => id)
  return { ...work, proposedFor, stockOutWorkDetailVoList: lines?.map(propose) }
}
