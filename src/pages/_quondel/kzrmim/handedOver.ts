import { movesByBatch, startToday } from '@/business/warehouse/moves/edition'
import type { StockMove } from '@/business/warehouse/moves/move'
import { placeOfStock } from '@/business/warehouse/places'
import type { BatchStockRow } from '@/business/warehouse/service'
import { storage } from '@/kit/storage'
import { addLines } from '@/utils/tool'

const key = '_mim_query_move_data'

const handedOver = (stock: BatchStockRow) => {
  const { materialNo, modelName, modelSpec, batchNo, inventoryTypeCode } = stock
  const { availableQuantity, auxiliaryStockQuantity, stockQuantity } = stock
  const quantities = { availableQuantity, auxiliaryStockQuantity, stockQuantity }
  return { ...placeOfStock(stock), materialNo, modelName, modelSpec, batchNo, inventoryTypeCode, ...quantities }
}

/** Leaves a batch for the form that opens next. */
export const handOver = (stock: BatchStockRow) => storage.set(key, handedOver(stock))

/** A new move. If a stock screen has left a batch, all that can be moved of it is proposed. */
export function startWithStock(): StockMove {
  const form = startToday()
  const stock = storage.get<ReturnType<typeof handedOver>>(key)
  if (!stock) return form
  storage.remove(key)
  // What is reserved cannot be moved.
  const line = { ...movesByBatch.lineFrom(stock, form), moveQuantity: stock.availableQuantity ?? stock.stockQuantity ?? '' }
  addLines(form.lines, [line], movesByBatch.stockKey)
  return { ...form, out: placeOfStock(stock) }
}
