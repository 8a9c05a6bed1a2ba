/*
 * Maps the page paths of the older inspections to components that are imported only when their
 * page is needed. Detail pages also pass the link definition that describes their query, so
 * callers and page agree on it.
 */
import { materialScreens } from '@/business/quality/lists/screens'
import { screen } from '@/kit/pages/screens'
import { badProducts, handledProducts, newTask, recordDetail, taskDetail } from './links'
import { olderMaterials } from './materials'
import type { Check } from './records'

/**
 * All kinds of checks share one list component, and `check` tells it which kind to show.
 */
const recordList = (check: Check) => screen(() => import('./lists/Records.vue'), { check })

/**
 * The material screens are spread first, so an entry below would replace one with the same path.
 */
export default {
  ...materialScreens(olderMaterials),
  'productionCheck/index': recordList('productionCheck'),
  'incomingCheck/index': recordList('incomingCheck'),
  'deliveryCheck/index': recordList('deliveryCheck'),
  'detailEdit/detail': screen(() => import('./record/RecordDetail.vue'), {}, recordDetail),
  'inspectTaskAssign/index': screen(() => import('./lists/Tasks.vue')),
  'inspectTaskAssign/detail': screen(() => import('./record/TaskDetail.vue'), {}, taskDetail),
  'inspectAudit/index': screen(() => import('./lists/Audits.vue')),
  'handleBad/index': screen(() => import('./lists/BadProducts.vue')),
  'components/badHandle/detail': screen(() => import('./handling/Handling.vue'), {}, badProducts),
  'handleBad/detail': screen(() => import('./handling/Handling.vue'), {}, handledProducts),
  'components/addTask/index': screen(() => import('./orders/NewTask.vue'), {}, newTask),
  'searchPage/index': screen(() => import('./orders/OrderSearch.vue')),
  'user/index': screen(() => import('./user/User.vue')),
  'password/index': screen(() => import('./user/Password.vue')),
}
