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

/**
 * Client of the inventory service behind a base path. Calls that only one edition has are defined in the folder of that edition.
 */
export function createInventoryService(base: string, serverCenter?: 'gatewayApi') {
  const api = endpoints(base, serverCenter)
  return {
    ...codeService(api, serverCenter),
    ...placeService(api),
    ...materialService(api),
    ...stockService(api),
    ...stockOutService(api),
    ...stockInService(api),
    ...moveService(api),
    ...stockTakeService(api),
  }
}

export type InventoryService = ReturnType<typeof createInventoryService>
