import type { InspectionService } from './service'

/** What an edition of the newer inspections does in its own way. */
export interface InspectionEdition {
  service: InspectionService
}
