import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'
import { itemEntry } from '../links'

export const inspectionEntryScreens = (edition: InspectionEdition): ScreenTable => ({
  'components/checkItem/index': screen(() => import('./InspectionEntryWithBatch.vue'), { edition }, itemEntry),
})

/** Lumbrisk changes no items. */
export const plainInspectionEntry = (edition: InspectionEdition): ScreenTable => ({
  'components/checkItem/index': screen(() => import('./InspectionEntry.vue'), { edition }, itemEntry),
})
