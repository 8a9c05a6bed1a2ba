import { liveList } from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import { screen } from '@/kit/pages/screens'
import { liveStockTake } from '../links'
import { stockTakeList } from './list'

/** Screens of stock takes, in which several users can count batches at the same time. */
export const stockTakes = (service: LiveService) => ({
  'takeTock_G3/index': liveList(service, stockTakeList),
  'takeTock_G3/add': screen(() => import('./NewTake.vue'), { service }),
  'takeTock_G3/modify': screen(() => import('./CountForm.vue'), { service }, liveStockTake),
})
