import { movesByBatch, startToday } from '@/business/warehouse/moves/edition'
import type { StockMove } from '@/business/warehouse/moves/move'
import { placeOfStock } from '@/business/warehouse/places'
import type { BatchStockRow } from '@/business/warehouse/service'
import { storage } from '@/kit/storage'
import { addLines } from '@/utils/tool'

const key = '_mim_query_move_data'

const movableStock = (stock: BatchStockRow) => {
  const { materialNo, modelName, modelSpec, batchNo, inventoryTypeCode } = stock
  const { availableQuantity, auxiliaryStockQuantity, stockQuantity } = stock
  const quantities = { availableQuantity, auxiliaryStockQuantity, stockQuantity }
  return { ...placeOfStock(stock), materialNo, modelName, modelSpec, batchNo, inventoryTypeCode, ...quantities }
}

/** Stores a batch for the move form that opens next. */
export const storeForMove = (stock: BatchStockRow) => storage.set(key, movableStock(stock))

/** Creates a new move. If a batch was selected on a stock screen, its complete movable quantity is proposed. */
export function startWithStock(): StockMove {
  const form = startToday()
  const stock = storage.get<ReturnType<typeof movableStock>>(key)
  if (!stock) return form
  storage.remove(key)
  // Reserved stock cannot be moved, so the available quantity comes first.
  const line = { ...movesByBatch.lineFrom(stock, form), moveQuantity: stock.availableQuantity ?? stock.stockQuantity ?? '' }
  addLines(form.lines, [line], movesByBatch.stockKey)
  return { ...form, out: placeOfStock(stock) }
}
