import type { ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from './edition'
import { inspectionEntryScreens } from './entry/screens'
import { inspectionListsScreens } from './lists/screens'
import { inspectionResultsScreens } from './results/screens'

/** All screens of the newer inspections. */
export const inspectionScreens = (edition: InspectionEdition): ScreenTable => ({
  ...inspectionListsScreens(edition),
  ...inspectionEntryScreens(edition),
  ...inspectionResultsScreens(edition),
})
