import { screen } from '@/kit/pages/screens'
import { batchChoice, materialChoice, materialIssue, orderDetail, orderForm, receipt, vendorChoice } from './links'

/**
 * Processing by vendors, without a work order. An order is written (`orders`), and its material is issued (`issue`). The returned
 * goods are received (`receipt`), or sent straight on to the next vendor (`continuing`).
 */
export default {
  'work-procedure/index': screen(() => import('./orders/OrderList.vue')),
  'work-procedure/addOrEdit': screen(() => import('./orders/OrderForm.vue'), {}, orderForm),
  'work-procedure/detail': screen(() => import('./orders/OrderDetail.vue'), {}, orderDetail),
  'work-procedure/issueMaterials': screen(() => import('./issue/IssueScreen.vue'), {}, materialIssue),
  'work-procedure/ReceivingMaterials': screen(() => import('./receipt/ReceivingMaterials.vue'), {}, receipt),
  'work-procedure/continueOutsourcing': screen(() => import('./continuing/ContinueOutsourcing.vue')),

  'work-procedure/chooseProductOrOrder': screen(() => import('./choices/ChooseProductOrOrder.vue')),
  'work-procedure/chooseMaterial': screen(() => import('./choices/ChooseMaterial.vue'), {}, materialChoice),
  'work-procedure/chooseVendor': screen(() => import('./continuing/ChooseVendor.vue'), {}, vendorChoice),
  'work-procedure/chooseBatchNo': screen(() => import('./issue/ChooseBatchNo.vue'), {}, batchChoice),
}
