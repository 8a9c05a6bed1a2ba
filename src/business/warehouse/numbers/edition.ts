import type { InventoryService } from '../service'

/** How an edition enters batch and serial numbers. */
export interface NumberEdition {
  service: InventoryService
  /** Said of a code that is no label of what is entered. */
  unreadable: string
  /** Whether a line may have several batches with the same number. */
  mayRepeat?(): Promise<boolean>
  /** A scanned piece may leave with a batch though it is not known to lie there. */
  takesAnyPiece?: true
}
