import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { WorkshopEdition } from './edition'
import { productionHome, workingDocuments } from './links'

/** The screens of production as vantrel and lumbrisk have them, but for that of a task, which each puts together itself. */
export const workshopScreens = (edition: WorkshopEdition): ScreenTable => ({
  'production-report/index': screen(() => import('./home/WorkshopHome.vue'), { edition }, productionHome),
  'production-report/sop': screen(() => import('./home/WorkingDocuments.vue'), { edition }, workingDocuments),
})
