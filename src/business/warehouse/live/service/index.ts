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
 * Creates the client of the newer warehouse service. It stores each entry for a document immediately, so that a colleague can
 * continue, and posts them all with one request. `inventory`: service that the older pages also use. `places`: places in which
 * the user may work.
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
