import { pageLink } from '@/kit/pages/link'
import type { StockInType, StockOutType } from '../service'
import type { LiveDocument, LiveType } from './service'

/**
 * Page on which the goods of a document are received. `scanBatchInfo`: content of the label that led to the document; its batch
 * is received first.
 */
export const liveStockIn = pageLink<{ item: LiveDocument; type: StockInType; scanBatchInfo?: Record<string, unknown> }>(
  '../purchase_G3/modify',
  'back',
  { item: true, type: true },
)

/** Page on which the goods of a document are issued. */
export const liveStockOut = pageLink<{ item: LiveDocument; type: StockOutType }>('../shipment_G3/modify', 'back', {
  item: true,
  type: true,
})

export const liveDetail = pageLink<{ item: LiveDocument; type: LiveType }>('./detail', 'back', { item: true, type: true })
