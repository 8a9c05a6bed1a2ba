import type { StockBatch } from '@/business/warehouse/live/service'
import type { StockMoveItemQuery, StockMoveMaterial } from '@/business/warehouse/service'
import { pageLink } from '@/kit/pages/link'
import type { Take } from './stockTake/take'

/** The stock at a place, to be ticked. `batchNoEq`: only that batch; `selected`: what the form has already. */
export const stockBatches = pageLink<{ item: Partial<StockMoveItemQuery>; selected?: StockMoveMaterial[] }, StockBatch[]>(
  './selectItem',
  'handleDataItem',
  { item: true },
)

/** A correction of stock or of its place: new, or the one with that number. */
export const stockAdjustment = pageLink<{ moveNo?: string }>('./addForm', 'back')

/** The stock of a take, to be counted. */
export const countTake = pageLink<{ item: Pick<Take, 'id'>; type?: string }>('./modify', 'back', { item: true })

export const newTake = pageLink<object>('./add', 'back')
