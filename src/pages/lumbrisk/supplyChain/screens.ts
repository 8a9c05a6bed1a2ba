import { screen } from '@/kit/pages/screens'
import { placeForList, safetyCheck } from './links'
import { productDetail } from './products/links'

/**
 * Safety checks: their list and details (`checks`), the form for the check of one place (`entry`), and the pages for selecting
 * places, problems and workers (`pickers`). Also the products that the tenant shows to customers (`products`).
 */
export default {
  'safety_manage/safety_check/index': screen(() => import('./checks/SafetyCheckList.vue')),
  'safety_manage/safety_check/detail': screen(() => import('./checks/SafetyCheckDetail.vue'), {}, safetyCheck),
  'safety_manage/safety_check/select_address': screen(() => import('./pickers/SelectPlace.vue'), {}, placeForList),
  'safety_manage/safety_check/select_issue': screen(() => import('./pickers/SelectProblem.vue')),
  'components/selectUserList': screen(() => import('./pickers/SelectWorkers.vue')),
  // unconfirmed: the address of the list
  'product_manage/product_show/index': screen(() => import('./products/ProductList.vue')),
  'product_manage/product_show/detail': screen(() => import('./products/ProductDetail.vue'), {}, productDetail),
}
