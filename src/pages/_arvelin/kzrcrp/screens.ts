import { screen } from '@/kit/pages/screens'

export default {
  'syntheticalBoard/index': screen(() => import('./synthetical/SyntheticalBoard.vue')),
  'wagesBoard/index': screen(() => import('./wages/WagesBoard.vue')),
}
