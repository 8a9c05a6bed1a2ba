import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { WorkshopEdition } from './edition'
import { productionHome, workingDocuments } from './links'

/** Production screens of vantrel and lumbrisk, except for the task page, which each of them defines itself. */
export const workshopScreens = (edition: WorkshopEdition): ScreenTable => ({
  'production-report/index': screen(() => import('./home/WorkshopHome.vue'), { edition }, productionHome),
  'production-report/sop': screen(() => import('./home/WorkingDocuments.vue'), { edition }, workingDocuments),
})
