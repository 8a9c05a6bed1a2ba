import { screen } from '@/kit/pages/screens'

/** The boards of arvelin: one with key figures on the cards that the tenant has configured, and one with wages. */
export default {
  'syntheticalBoard/index': screen(() => import('./synthetical/SyntheticalBoard.vue')),
  'wagesBoard/index': screen(() => import('./wages/WagesBoard.vue')),
}
