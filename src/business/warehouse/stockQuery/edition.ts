import type { Place, PlaceLookups } from '@/components/places'
import type { InventoryService } from '../service'

/** Settings of an edition for the stock query. */
export interface StockQueryEdition {
  service: InventoryService
  places: PlaceLookups
  /** Fields sent with every query, such as whether empty stock is hidden. */
  fixedFields?: { notDisplayZeroStock: boolean }
  /** Options of the filter for empty stock, which is hidden by default. Undefined if there is no such filter. */
  zeroStockList?: { label: string; value: 'true' | 'false' }[]
  /** Returns the place by which the list is filtered initially. */
  startPlace?(): Promise<Place>
  /**
   * Returns the search text for a scanned code. Undefined if the code is unknown; the user has been told then. `isAwaited`: whether
   * the user is still waiting for the result.
   */
  keyWordOf?(code: string, isAwaited: () => boolean): Promise<string | undefined>
  /** Address of the page with the batches of a row. */
  batchPage?: string
}

/** kelvarn and vantrel. */
export const zeroStockList: StockQueryEdition['zeroStockList'] = [
  { label: '显示', value: 'false' },
  { label: '不显示', value: 'true' },
]
