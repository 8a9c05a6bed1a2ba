import type { ItemStandard } from './records'
import type { ResultWays } from './results/way'
import type { InspectionService } from './service'

/** What an edition of the newer inspections does in its own way. */
export interface InspectionEdition {
  service: InspectionService
  /** How an inspector says what came out of the whole. */
  results?: ResultWays
  /** Whether an inspection can be entered item by item, if the service is not simply asked that. */
  hasItems?: (id: string) => Promise<boolean>
  /** How a measured value is written, if not rounded to the places that its item has. */
  written?: (value: string, standard: ItemStandard) => string
  /** Whose defects are offered for a kind of check, if not its own. */
  defectsFor?: (inspType: string) => { inspType?: string }
}
