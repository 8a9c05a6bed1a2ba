import { screen } from '@/kit/pages/screens'

/** Sales dashboard of kelvarn. Users see the cards for which they have a permission. */
export default {
  'home/index': screen(() => import('./SalesDashboard.vue')),
}
