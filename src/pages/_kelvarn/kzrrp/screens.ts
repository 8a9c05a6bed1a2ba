import { screen } from '@/kit/pages/screens'

export default {
  'home/index': screen(() => import('./SalesDashboard.vue')),
}
