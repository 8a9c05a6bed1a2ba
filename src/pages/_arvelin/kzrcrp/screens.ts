import { screen } from '@/kit/pages/screens'

/** The boards of arvelin: cards that the tenant's configuration names, and what people earn. */
export default {
  'syntheticalBoard/index': screen(() => import('./synthetical/SyntheticalBoard.vue')),
  'wagesBoard/index': screen(() => import('./wages/WagesBoard.vue')),
}
