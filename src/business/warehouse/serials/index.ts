import { screen } from '@/kit/pages/screens'
import type { InventoryService } from '../service'

/** The screens with the serial numbers of a batch. */
export const serialScreens = (service: InventoryService) => ({
  'serial/serialOut': screen(() => import('./SerialChoice.vue'), { service }),
  'serial/serial': screen(() => import('./ShownSerials.vue')),
})
