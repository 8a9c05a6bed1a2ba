import type { InventoryService } from '../service'
import type { LineCheck } from './checks'

/** How an edition counts its stock. */
export interface StockTakeEdition {
  service: InventoryService
  checks: LineCheck[]
  /** The screen that shows the serial numbers of a counted batch. */
  shownSerials?: string
}
