import type { PlaceLookups } from '@/components/places'
import type { ProductionSettings } from './records'
import type { HomeEdition } from './home/edition'
import type { WorkshopService } from './service'

/** Options of vantrel and lumbrisk, where tasks are worked on a page with tabs. */
export interface WorkshopEdition {
  service: WorkshopService
  home: HomeEdition
  /** Lookups for the places from which material is taken. */
  places: PlaceLookups
  /** Whether the user may request more material than a task needs. Undefined if nobody may. */
  mayRequestMore?: (settings: ProductionSettings) => boolean
  /** Whether a request for all materials leaves out those that were already requested. */
  omitsRequested?: boolean
  /** Address of the list of material requests, if the workshop submits them itself. */
  requestList?: string
  /** Hint in the search field for free moulds. Undefined if they cannot be searched. */
  mouldHint?: string
}
