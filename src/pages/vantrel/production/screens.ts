/*
 * Assembles the production pages of this edition. One edition object, with its service, places and
 * home, is passed both to the shared workshop screens and to the pages defined here, so they work
 * with the same backend paths and settings.
 */
import { currentUser } from '@/api/userInfo'
import type { WorkshopEdition } from '@/business/production/workshop/edition'
import { createWorkshopService } from '@/business/production/workshop/service'
import { workshopScreens } from '@/business/production/workshop/screens'
import { productionHome, recordList, reportPrint, taskWork } from '@/business/production/workshop/links'
import { screen, type ScreenTable } from '@/kit/pages/screens'
import { isSameId } from '@/utils/tool'
import { home } from './home'
import { places } from './places'
import { reportWithoutTask } from './withoutTask/links'

const edition: WorkshopEdition = {
  service: createWorkshopService('/ipem/ime/web'),
  places,
  home,
  // Only users on the pick list of the report may request more. A missing list counts as nobody.
  mayRequestMore: ({ reportByPickList }) => !!reportByPickList?.some(({ id }) => isSameId(id, currentUser().id)),
  omitsRequested: true,
}

/**
 * The shared screens are spread first, so an entry below replaces a shared one with the same path.
 */
export default {
  ...workshopScreens(edition),
  'production-report/index': screen(() => import('./HomePage.vue'), { edition }, productionHome),
  'production-report/components/noSourceReport/form': screen(
    () => import('./withoutTask/ReportForm.vue'),
    { edition },
    reportWithoutTask,
  ),
  'production-report/handle-task': screen(() => import('./TaskPage.vue'), { edition }, taskWork),
  'production-report/report-record': screen(() => import('./records/RecordPage.vue'), { edition }, recordList),
  'production-report/components/print-report': screen(() => import('./report/PrintReport.vue'), { edition }, reportPrint),
} satisfies ScreenTable
