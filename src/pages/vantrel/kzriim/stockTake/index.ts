import { liveList } from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import { screen } from '@/kit/pages/screens'
import { countTake } from '../links'
import { takes } from './list'

/** Stock takes in which each batch is counted at its place, by several people at once. */
export const stockTakes = (service: LiveService) => ({
  'takeTock_G3/index': liveList(service, takes),
  'takeTock_G3/add': screen(() => import('./NewTake.vue'), { service }),
  'takeTock_G3/modify': screen(() => import('./CountForm.vue'), { service }, countTake),
})
