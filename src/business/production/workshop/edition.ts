import type { PlaceLookups } from '@/components/places'
import type { ProductionSettings } from './records'
import type { HomeEdition } from './home/edition'
import type { WorkshopService } from './service'

/** What vantrel and lumbrisk do in their own way where a task is worked on a page with tabs. */
export interface WorkshopEdition {
  service: WorkshopService
  home: HomeEdition
  /** Where material is taken from. */
  places: PlaceLookups
  /** Whether the user may ask for more material than a task needs. Nothing: nobody may. */
  mayRequestMore?: (settings: ProductionSettings) => boolean
  /** A request for all that a task needs leaves out what was asked for already. */
  skipsRequested?: boolean
  /** The address of the requests for material, where the workshop itself hands them in. */
  requestList?: string
  /** By what free moulds are searched, where they are. */
  mouldHint?: string
}
