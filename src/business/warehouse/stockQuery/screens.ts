import { screen } from '@/kit/pages/screens'
import { batchStock, serialStock } from '../links'
import type { InventoryService } from '../service'
import type { StockQueryEdition } from './edition'

type Query = () => Promise<{ default: new (...args: never[]) => { $props: { edition: StockQueryEdition } } }>

/** Page with the serial numbers of a batch at one place. */
export const serialList = (service: InventoryService) => screen(() => import('./SerialList.vue'), { service }, serialStock)

/** bremoth and quondel. */
export const queryWithBatchScan = () => import('./StockWithBatchScan.vue')

/** Screens of an edition for the stock query: the stock, its batches, and their serial numbers. */
export const stockQueryScreens = (edition: StockQueryEdition, query: Query = () => import('./StockQuery.vue')) => ({
  'stockCheck/index': screen(query, { edition }),
  'stockCheck/serial': screen(() => import('./BatchStock.vue'), { edition }, batchStock),
  'stockCheck/serialNoDetail': serialList(edition.service),
})
