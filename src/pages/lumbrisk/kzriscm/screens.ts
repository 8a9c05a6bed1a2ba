import { screen } from '@/kit/pages/screens'
import { placeForList, safetyCheck } from './links'
import { productDetail } from './products/links'

/**
 * Safety checks: somebody walks through a factory (`checks`), chooses one place after the other (`pickers`) and notes what is
 * unsafe there (`entry`). Also what the tenant makes and sells, to be shown to somebody (`products`).
 */
export default {
  'safety_manage/safety_check/index': screen(() => import('./checks/SafetyCheckList.vue')),
  'safety_manage/safety_check/detail': screen(() => import('./checks/SafetyCheckDetail.vue'), {}, safetyCheck),
  'safety_manage/safety_check/select_address': screen(() => import('./pickers/SelectPlace.vue'), {}, placeForList),
  'safety_manage/safety_check/select_issue': screen(() => import('./pickers/SelectProblem.vue')),
  'components/selectUserList': screen(() => import('./pickers/SelectWorkers.vue')),
  // unconfirmed
  'product_manage/product_show/index': screen(() => import('./products/ProductList.vue')),
  'product_manage/product_show/detail': screen(() => import('./products/ProductDetail.vue'), {}, productDetail),
}
