import type { StockBatch } from '@/business/warehouse/live/service'
import type { StockMoveItemQuery, StockMoveMaterial } from '@/business/warehouse/service'
import { pageLink } from '@/kit/pages/link'
import type { StockTake } from './stockTake/take'

/** Selection of the stock at a place. `batchNoEq` limits it to one batch; `selected` is the stock already in the form. */
export const stockBatches = pageLink<{ item: Partial<StockMoveItemQuery>; selected?: StockMoveMaterial[] }, StockBatch[]>(
  './selectItem',
  'handleDataItem',
  { item: true },
)

/** Form of a stock adjustment. Without `moveNo`, a new one. */
export const stockAdjustment = pageLink<{ moveNo?: string }>('./addForm', 'back')

/** Page to count the stock of a stock take. */
export const liveStockTake = pageLink<{ item: Pick<StockTake, 'id'>; type?: string }>('./modify', 'back', { item: true })

export const newStockTake = pageLink<object>('./add', 'back')
