import { screen } from '@/kit/pages/screens'

/**
 * The documents of lumbrisk are approved through a service of their own, `api/flowable`. On the page of a document
 * `ApprovalPopup` asks on which way it is sent, and `ActionPopup` lets an approver decide on it.
 */
export default {
  index: screen(() => import('./Centre.vue')),
}
