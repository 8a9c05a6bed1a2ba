/*
 * Registers two screens, the approval centre set up with standardCentre and the details page tied
 * to applicationPage.
 */
import { standardCentre } from '@/business/approval/standardCentre'
import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('@/business/approval/ApprovalCentre.vue'), { centre: standardCentre }),
  'details/index': screen(() => import('./Detail.vue'), {}, applicationPage),
}
