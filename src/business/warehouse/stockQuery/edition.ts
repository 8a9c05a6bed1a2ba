import type { Place, PlaceLookups } from '@/components/places'
import type { InventoryService } from '../service'

/** How an edition looks up its stock. */
export interface StockQueryEdition {
  service: InventoryService
  places: PlaceLookups
  /** Sent with every query, such as the wish to see no empty stock. */
  fixed?: { notDisplayZeroStock: boolean }
  /** Where the user may choose to see empty stock too; it is left out at first. */
  zeroStockList?: { label: string; value: 'true' | 'false' }[]
  /** Looks for the first factory's stock at first. */
  startPlace?(): Promise<Place>
  /**
   * What a scanned code stands for in a search; nothing when the user was told that it is unknown. `counts` tells whether
   * the user still waits for it.
   */
  keyWordOf?(code: string, counts: () => boolean): Promise<string | undefined>
  /** The screen with the batches of a row. */
  batches?: string
}

/** kelvarn and vantrel. */
export const zeroStockList: StockQueryEdition['zeroStockList'] = [
  { label: '显示', value: 'false' },
  { label: '不显示', value: 'true' },
]
