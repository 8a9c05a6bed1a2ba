import type { ItemStandard } from './records'
import type { VerdictForms } from './results/formSettings'
import type { InspectionService } from './service'

/** What an edition of the newer inspections does differently. */
export interface InspectionEdition {
  service: InspectionService
  /** Settings of the forms for the overall result. */
  results?: VerdictForms
  /** Whether an inspection has items to enter. Default: asks the service. */
  hasItems?: (id: string) => Promise<boolean>
  /** Formats a measured value. Default: rounds it to the decimal places of its item. */
  formatValue?: (value: string, standard: ItemStandard) => string
  /** Query for the defects of a check type. Default: only the defects of that type. */
  defectsFor?: (inspType: string) => { inspType?: string }
}
