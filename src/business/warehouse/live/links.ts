import { pageLink } from '@/kit/pages/link'
import type { StockInType, StockOutType } from '../service'
import type { LiveDocument, LiveType } from './service'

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
