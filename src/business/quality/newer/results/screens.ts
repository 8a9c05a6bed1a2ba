/*
 * Maps one component path to a page that is loaded on demand and receives the given edition.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'
import { totalsEntry } from '../links'

export const inspectionResultsScreens = (edition: InspectionEdition): ScreenTable => ({
  'components/simpleFill/index': screen(() => import('./TotalsPage.vue'), { edition }, totalsEntry),
})
