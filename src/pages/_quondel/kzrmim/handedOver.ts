import { movesByBatch, startToday, type StockMove } from '@/business/warehouse/moves'
import { placeOfStock } from '@/business/warehouse/places'
import type { StockMoveMaterial } from '@/business/warehouse/service'
import { storage } from '@/kit/storage'
import { addLines } from '@/utils/tool'

const key = '_mim_query_move_data'

/** A stock screen leaves a batch under the key and opens the form: it proposes to move all that lies there. */
export function startWithStock(): StockMove {
  const form = startToday()
  const stock = storage.get<StockMoveMaterial & { stockQuantity?: number }>(key)
  if (!stock) return form
  storage.remove(key)
  const line = { ...movesByBatch.lineFrom(stock, form), moveQuantity: stock.stockQuantity }
  addLines(form.lines, [line], movesByBatch.stockKey)
  return { ...form, out: placeOfStock(stock) }
}
