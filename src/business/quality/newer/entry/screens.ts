/*
 * Builds the tables of screens for entering and reading inspection items. Both share the reading
 * page and hand the edition to their components, which are imported on demand.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'
import { finishedItems, itemEntry } from '../links'

const readingScreens = (edition: InspectionEdition): ScreenTable => ({
  'components/checkItem/detail': screen(() => import('./FinishedItems.vue'), { edition }, finishedItems),
})

/**
 * The entry path is the same in both tables, so an edition takes one of them.
 */
export const inspectionEntryScreens = (edition: InspectionEdition): ScreenTable => ({
  ...readingScreens(edition),
  'components/checkItem/index': screen(() => import('./InspectionEntryWithBatch.vue'), { edition }, itemEntry),
})

/** For lumbrisk, where the list of items has no actions to delete or pass them. */
export const plainInspectionEntry = (edition: InspectionEdition): ScreenTable => ({
  ...readingScreens(edition),
  'components/checkItem/index': screen(() => import('./InspectionEntry.vue'), { edition }, itemEntry),
})
