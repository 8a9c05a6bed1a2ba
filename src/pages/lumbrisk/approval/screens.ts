import { standardCentre } from '@/business/approval/standardCentre'
import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('@/business/approval/ApprovalCentre.vue'), { centre: standardCentre }),
}
