import type { InventoryService } from '../service'
import type { LineCheck } from './checks'

/** Settings of an edition for stock takes. */
export interface StockTakeEdition {
  service: InventoryService
  checks: LineCheck[]
  /** Address of the page with the serial numbers of a counted batch. */
  serialPage?: string
}
