/*
 * Maps page paths to the components that show them. The workshop screens shared with other code
 * come from `workshopScreens`, and the entries below add reporting, picking and returns.
 * Components are loaded through dynamic imports, so their code is only fetched when needed. Where
 * a link object is passed as the last argument, it is the same one that other pages use to open
 * the screen, which keeps both sides on the same parameters and results.
 */
import { createWorkshopService } from '@/business/production/workshop/service'
import { workshopScreens } from '@/business/production/workshop/screens'
import { recordList, taskWork } from '@/business/production/workshop/links'
import { screen, type ScreenTable } from '@/kit/pages/screens'
import { home } from './home'
import { places } from './basics'
import { lineSideMaterials, requestDetail, tasksOrMaterials, tasksToPick } from './picking/links'
import { returnable, returnDetail, scannedReturnable } from './returns/links'

/**
 * Passed to the shared screens and to both report pages, so they work with a single service
 * instance.
 */
const edition = {
  service: createWorkshopService('/ypem/ime/web'),
  places,
  home,
  requestList: '../producePicking/index',
  mouldHint: '模具编码/名称/SN号',
}

/**
 * The shared screens are spread first, so an entry below with the same path replaces theirs.
 * `satisfies` checks the table without widening the type of its keys.
 */
export default {
  ...workshopScreens(edition),
  'production-report/handle-task': screen(() => import('./TaskPage.vue'), { edition }, taskWork),
  'production-report/report-record': screen(() => import('./records/RecordPage.vue'), { edition }, recordList),
  'production-progress/index': screen(() => import('./progress/ProgressList.vue')),
  'producePicking/index': screen(() => import('./picking/RequestList.vue')),
  'producePicking/picking': screen(() => import('./picking/RequestForm.vue'), { getSettings: edition.service.getSettings }),
  'producePicking/detail': screen(() => import('./picking/RequestDetail.vue'), {}, requestDetail),
  'producePicking/byOrder': screen(() => import('./picking/TasksToPick.vue'), {}, tasksToPick),
  'producePicking/nonQuota': screen(() => import('./picking/TasksOrMaterials.vue'), {}, tasksOrMaterials),
  'producePicking/lineEdge': screen(() => import('./picking/LineSideMaterials.vue'), {}, lineSideMaterials),
  'producePicking/materialPage': screen(() => import('./picking/LabelPage.vue')),
  'production-return/index': screen(() => import('./returns/ReturnList.vue')),
  'production-return/form': screen(() => import('./returns/ReturnForm.vue')),
  'production-return/detail': screen(() => import('./returns/ReturnDetail.vue'), {}, returnDetail),
  'production-return/selectMaterial': screen(() => import('./returns/SelectMaterial.vue'), {}, returnable),
  'production-return/scanMaterial': screen(() => import('./returns/ScanMaterial.vue'), {}, scannedReturnable),
} satisfies ScreenTable
