import { screen } from '@/kit/pages/screens'

/** The board of kelvarn: a user sees the cards to which he has a right. */
export default {
  'home/index': screen(() => import('./SalesDashboard.vue')),
}
