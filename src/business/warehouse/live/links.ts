import { pageLink } from '@/kit/pages/link'
import type { StockInType, StockMoveItemQuery, StockMoveMaterial, StockOutType } from '../service'
import type { LiveDocument, LiveType, StockBatch } from './service'

/** The goods of a document that come in. `scanBatchInfo`: the label by which it was found; its batch is put away at once. */
export const liveStockIn = pageLink<{ item: LiveDocument; type: StockInType; scanBatchInfo?: Record<string, unknown> }>(
  '../purchase_G3/modify',
  'back',
  { item: true, type: true },
)

/** The goods of a document that leave. */
export const liveStockOut = pageLink<{ item: LiveDocument; type: StockOutType }>('../shipment_G3/modify', 'back', {
  item: true,
  type: true,
})

export const liveDetail = pageLink<{ item: LiveDocument; type: LiveType }>('./detail', 'back', { item: true, type: true })

/** The stock at a place, to be ticked. `batchNoEq`: only that batch; `selected`: what the form has already. */
export const stockBatches = pageLink<{ item: Partial<StockMoveItemQuery>; selected?: StockMoveMaterial[] }, StockBatch[]>(
  './selectItem',
  'handleDataItem',
  { item: true },
)

/** A correction of stock or of its place: new, or the one with that number. */
export const stockAdjustment = pageLink<{ moveNo?: string }>('./addForm', 'back')
