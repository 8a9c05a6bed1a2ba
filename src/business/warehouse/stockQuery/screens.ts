import { screen } from '@/kit/pages/screens'
import { batchStock, serialStock } from '../links'
import type { InventoryService } from '../service'
import type { StockQueryEdition } from './edition'

type Query = () => Promise<{ default: new (...given: never[]) => { $props: { edition: StockQueryEdition } } }>

/** The serial numbers of some stock. */
export const serialList = (service: InventoryService) => screen(() => import('./SerialList.vue'), { service }, serialStock)

/** bremoth and quondel. */
export const queryWithBatchScan = () => import('./StockWithBatchScan.vue')

/** The screens of an edition's stock query: the stock, its batches, and their serial numbers. */
export const stockQueryScreens = (edition: StockQueryEdition, query: Query = () => import('./StockQuery.vue')) => ({
  'stockCheck/index': screen(query, { edition }),
  'stockCheck/serial': screen(() => import('./BatchStock.vue'), { edition }, batchStock),
  'stockCheck/serialNoDetail': serialList(edition.service),
})
