import { screen } from '@/kit/pages/screens'

/**
 * Documents of lumbrisk are approved through a service of their own, `api/flowable`. On the page of a document, the user selects
 * the approval flow in `ApprovalPopup`, and approvers decide in `ActionPopup`.
 */
export default {
  index: screen(() => import('./Centre.vue')),
}
