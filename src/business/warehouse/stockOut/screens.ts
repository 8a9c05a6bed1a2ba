/*
 * Builds the tables that connect page paths with the components for stock-out work. A component is
 * imported when its page is loaded, and it receives the edition, or a service with a list
 * definition, as fixed props. The table for proposed batches starts from the general one and
 * replaces entries with the same path, so its own entries have to follow the spread.
 */
import { screen } from '@/kit/pages/screens'
import { issuedLines, stockOutBatches, stockOutDetail, stockOutWork } from '../links'
import type { InventoryService } from '../service'
import { stockOutOfDocument, type StockOutEdition } from './edition'
import { confirmedSalesList, furtherLists, pickingList, salesList, fifoStatus, type StockOutListEdition } from './lists'
import { scanOut, type ScanOutEdition } from './scanOut'

/** Page that issues a scanned material. */
export const scanOutScreen = (edition: StockOutEdition, overrides?: Partial<ScanOutEdition>) =>
  screen(() => import('./ScanOut.vue'), { edition: scanOut(edition, overrides) })

/** bremoth and quondel: page that issues a scanned batch, with or without a document. */
export const stockOutWithoutDocumentScreen = (service: InventoryService) =>
  screen(() => import('./StockOutWithoutDocument.vue'), { edition: scanOut(stockOutOfDocument(service)) })

/**
 * Loader of a work page. The never[] parameters accept component classes whatever their
 * constructor takes, while the props still have to include an edition.
 */
type Work = () => Promise<{ default: new (...args: never[]) => { $props: { edition: StockOutEdition } } }>

/** List page of stock-out documents. */
export const stockOutList = (service: InventoryService, list: StockOutListEdition) =>
  screen(() => import('./StockOutList.vue'), { service, list })

/**
 * Turns the list definitions into pages under the same paths. Overrides are spread last and
 * therefore win, and they go into a copy, so the shared definitions stay unchanged for other
 * editions.
 */
const furtherStockOutLists = (service: InventoryService, overrides: Partial<StockOutListEdition> = {}) =>
  Object.fromEntries(Object.entries(furtherLists).map(([path, list]) => [path, stockOutList(service, { ...list, ...overrides })]))

/** Pages for issuing the goods of documents. */
export const stockOutScreens = (edition: StockOutEdition, work: Work = () => import('./StockOutOfDocument.vue')) => ({
  'shipment/index': stockOutList(edition.service, salesList),
  'producePicking/index': stockOutList(edition.service, pickingList),
  ...furtherStockOutLists(edition.service),
  'shipment/modify': screen(work, { edition }, stockOutWork),
  'shipment/hand': screen(() => import('./BatchChoice.vue'), { edition }, stockOutBatches),
  'shipment/detail': screen(() => import('./StockOutDetail.vue'), { edition }, stockOutDetail),
  'otherStock/detail': screen(() => import('./IssuedLines.vue'), { edition }, issuedLines),
  'scanOut/index': scanOutScreen(edition),
})

/** kelvarn, lumbrisk and vantrel: pages for issuing the batches that the service proposes. */
export const stockOutOfProposalScreens = (edition: StockOutEdition, work: Work = () => import('./StockOutOfProposal.vue')) => ({
  ...stockOutScreens(edition, work),
  'shipment/index': stockOutList(edition.service, confirmedSalesList),
  ...furtherStockOutLists(edition.service, { fifoStatus }),
})
