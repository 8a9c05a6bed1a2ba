import { endpoints } from '@/api/request'
import type { PlaceLookups } from '@/components/places'
import type { InventoryService } from '../../service'
import { documentService } from './documents'
import { liveStockService } from './stock'
import { liveStockInService } from './stockIn'
import { liveStockOutService } from './stockOut'
import { workPlaceService } from './workPlace'

export type * from './documents'
export type * from './stock'
export type * from './stockIn'
export type * from './stockOut'
export type * from './units'
export type * from './workPlace'

/**
 * The service of the newer warehouse: it keeps what is entered for a document at once, so that a colleague can go on, and one call
 * posts it. The inventory service beside it answers what both generations ask. `places`: those where the user may work.
 */
export function createLiveService(base: string, inventory: InventoryService, places: PlaceLookups) {
  const at = endpoints(base, 'gatewayApi')
  return {
    inventory,
    places,
    ...workPlaceService(at),
    ...documentService(at),
    ...liveStockService(at),
    ...liveStockInService(at),
    ...liveStockOutService(at),
  }
}

export type LiveService = ReturnType<typeof createLiveService>
