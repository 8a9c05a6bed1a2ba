/*
 * Gathers what an edition needs for stock-out: its settings, its lists and its screens. Each
 * screen function pairs a component, imported only on demand, with the edition or list it works
 * for. The keys of stockOutScreens are page addresses, and the work and detail addresses of the
 * lists lead to them, such as ../shipment/modify from the picking list.
 */
import { screen } from '@/kit/pages/screens'
import type { InventoryService } from '../service'
import type { StockOutEdition } from './edition'
import type { StockOutListEdition } from './lists'
import type { ScanOutEdition } from './scanOut'

export { placeAtOnce } from './checks'
export { stockOutOfProposal, linePlaces, stockOutOfDocument, type StockOutEdition } from './edition'
export * from '../documents/documentLabels'
export * from './lists'
export { scanOut } from './scanOut'

/** The screen that issues a material without a list of documents. */
export const scanOutScreen = (edition: ScanOutEdition) => screen(() => import('./ScanOut.vue'), { edition })
export const stockOutWithoutDocumentScreen = (edition: ScanOutEdition) =>
  screen(() => import('./StockOutWithoutDocument.vue'), { edition })

/**
 * Any component fits whose props take a StockOutEdition. The never[] parameters accept
 * constructors whatever arguments they declare.
 */
type Work = () => Promise<{ default: new (...given: never[]) => { $props: { edition: StockOutEdition } } }>

/** The screen of a list of documents. */
export const stockOutList = (service: InventoryService, list: StockOutListEdition) =>
  screen(() => import('./StockOutList.vue'), { service, list })

/** The screens on which the goods of documents are issued. */
export const stockOutScreens = (edition: StockOutEdition, work: Work = () => import('./StockOutOfDocument.vue')) => ({
  'shipment/modify': screen(work, { edition }, ['type']),
  'shipment/hand': screen(() => import('./BatchChoice.vue'), { edition }, ['materialDetail']),
  'shipment/detail': screen(() => import('./StockOutDetail.vue'), { edition }, ['item']),
  'otherStock/detail': screen(() => import('./IssuedLines.vue'), { edition }, ['stockOutNo']),
})
