import { endpoints } from '@/api/request'
import { codeService } from './codes'
import { materialService } from './materials'
import { moveService } from './moves'
import { placeService } from './places'
import { stockService } from './stock'
import { stockInService } from './stockIn'
import { stockOutService } from './stockOut'
import { stockTakeService } from './stockTakes'

export type * from './codes'
export type * from './documents'
export type * from './materials'
export type * from './moves'
export type * from './paged'
export type * from './places'
export type * from './stock'
export type * from './stockIn'
export type * from './stockOut'
export type * from './stockTakes'

/** The inventory service behind a base path. The editions' services answer alike; what one has alone stands with its edition. */
export function createInventoryService(base: string, serverCenter?: 'gatewayApi') {
  const at = endpoints(base, serverCenter)
  return {
    ...codeService(at, serverCenter),
    ...placeService(at),
    ...materialService(at),
    ...stockService(at),
    ...stockOutService(at),
    ...stockInService(at),
    ...moveService(at),
    ...stockTakeService(at),
  }
}

export type InventoryService = ReturnType<typeof createInventoryService>
