import { screen } from '@/kit/pages/screens'
import type { StockTakeEdition } from './edition'

export { stockTakeChecks, sumFirstChecks } from './checks'

/** The screens of an edition's stock takes. */
export const stockTakeScreens = (edition: StockTakeEdition) => ({
  'takeTock/index': screen(() => import('./StockTakeList.vue'), { edition }),
  'takeTock/modify': screen(() => import('./StockTake.vue'), { edition }, ['id']),
  'takeTock/detail': screen(() => import('./StockTakeDetail.vue'), { edition }, ['id']),
})
