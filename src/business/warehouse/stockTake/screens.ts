import { screen } from '@/kit/pages/screens'
import { stockTake } from '../links'
import type { StockTakeEdition } from './edition'

/** Screens of an edition for stock takes. */
export const stockTakeScreens = (edition: StockTakeEdition) => ({
  'takeTock/index': screen(() => import('./StockTakeList.vue'), { edition }),
  'takeTock/modify': screen(() => import('./StockTake.vue'), { edition }, stockTake),
  'takeTock/detail': screen(() => import('./StockTakeDetail.vue'), { edition }, stockTake),
})
