import { screen } from '@/kit/pages/screens'
import type { InventoryService } from '../service'
import type { StockOutEdition } from './edition'
import type { StockOutList } from './lists'
import type { ScanOutEdition } from './scanOut'

export { placeAtOnce } from './checks'
export { confirmedWork, linePlaces, plainWork, type StockOutEdition } from './edition'
export * from '../documents/documentLabels'
export * from './lists'
export { scanOut } from './scanOut'

/** The screen that issues a material without a list of documents. */
export const scanOutScreen = (edition: ScanOutEdition) => screen(() => import('./ScanOut.vue'), { edition })
export const freeStockOutScreen = (edition: ScanOutEdition) => screen(() => import('./FreeStockOut.vue'), { edition })

type Work = () => Promise<{ default: new (...given: never[]) => { $props: { edition: StockOutEdition } } }>

/** The screen of a list of documents. */
export const stockOutList = (service: InventoryService, list: StockOutList) =>
  screen(() => import('./StockOutList.vue'), { service, list })

/** The screens on which the goods of documents are issued. */
export const stockOutScreens = (edition: StockOutEdition, work: Work = () => import('./PlainWork.vue')) => ({
  'shipment/modify': screen(work, { edition }, ['type']),
  'shipment/hand': screen(() => import('./BatchChoice.vue'), { edition }, ['materialDetail']),
  'shipment/detail': screen(() => import('./StockOutDetail.vue'), { edition }, ['item']),
  'otherStock/detail': screen(() => import('./IssuedLines.vue'), { edition }, ['stockOutNo']),
})
