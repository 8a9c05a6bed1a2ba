import type { InventoryService } from '../service'

/** Settings of an edition for batch and serial numbers. */
export interface NumberEdition {
  service: InventoryService
  /** Error message for a code that is not a suitable label. */
  unreadable: string
  /** Whether a line may have several batches with the same number. */
  mayRepeat?(): Promise<boolean>
  /** Whether scanned serial numbers are accepted that are not in the stock of the batch. */
  canAddUnknownSerials?: true
}
