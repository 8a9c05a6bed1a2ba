import { screen } from '@/kit/pages/screens'
import { issuedLines, stockOutBatches, stockOutDetail, stockOutWork } from '../links'
import type { InventoryService } from '../service'
import { stockOutOfDocument, type StockOutEdition } from './edition'
import { confirmedSalesList, furtherLists, pickingList, salesList, strategy, type StockOutListEdition } from './lists'
import { scanOut, type ScanOutEdition } from './scanOut'

/** Issues a material that the user has at hand. */
export const scanOutScreen = (edition: StockOutEdition, more?: Partial<ScanOutEdition>) =>
  screen(() => import('./ScanOut.vue'), { edition: scanOut(edition, more) })

/** bremoth and quondel: it is a batch, and it may leave without a document. */
export const stockOutWithoutDocumentScreen = (service: InventoryService) =>
  screen(() => import('./StockOutWithoutDocument.vue'), { edition: scanOut(stockOutOfDocument(service)) })

type Work = () => Promise<{ default: new (...given: never[]) => { $props: { edition: StockOutEdition } } }>

/** The screen of a list of documents. */
export const stockOutList = (service: InventoryService, list: StockOutListEdition) =>
  screen(() => import('./StockOutList.vue'), { service, list })

const furtherStockOutLists = (service: InventoryService, more: Partial<StockOutListEdition> = {}) =>
  Object.fromEntries(Object.entries(furtherLists).map(([path, list]) => [path, stockOutList(service, { ...list, ...more })]))

/** The screens on which the goods of documents are issued. */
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

/** kelvarn, lumbrisk and vantrel: the same for what the service proposes. */
export const stockOutOfProposalScreens = (edition: StockOutEdition, work: Work = () => import('./StockOutOfProposal.vue')) => ({
  ...stockOutScreens(edition, work),
  'shipment/index': stockOutList(edition.service, confirmedSalesList),
  ...furtherStockOutLists(edition.service, { status: strategy }),
})
