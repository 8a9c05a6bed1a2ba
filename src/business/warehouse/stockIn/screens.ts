/*
 * Builds the tables of stock-in pages that an app registers. `stockInLists` can be used alone by
 * an app that needs other labels or just the lists, and `stockInScreens` adds the pages for the
 * work itself. Both take the service from outside, the latter through its edition, so the same
 * components serve different backends.
 */
import { screen } from '@/kit/pages/screens'
import { receivedOrder, stockInDetail, stockInWork } from '../links'
import type { ListLabels } from '../documents/useLabelScan'
import type { InventoryService, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { stockInListOf, type StockInListEdition } from './lists'

/**
 * Lets an edition supply its own work page, provided that the component takes an `edition`.
 */
type Work = () => Promise<{ default: new (...args: never[]) => { $props: { edition: StockInEdition } } }>

/**
 * Also usable for a single list whose settings differ from those in `stockInListOf`, such as one
 * with a form.
 */
export const stockInList = (service: InventoryService, list: StockInListEdition) =>
  screen(() => import('./StockInList.vue'), { list, service })

/**
 * The key is the path of the page, and the value selects the documents that it lists. A type
 * without an entry gets no list page.
 */
const lists: Record<string, StockInType> = {
  'purchase/index': 'PURCHASE_IN',
  'produce/index': 'PRODUCTION_IN',
  'receive/index': 'PICK_RETURN_IN',
  'otherInStock/index': 'OTHER_IN',
  'scrap/index': 'SCRAP_IN',
  'outsource/index': 'OUT_SOURCE_RETURN_IN',
  'salesReturn/index': 'ORDER_RETURN_IN',
}

/** List pages for all types of stock-in documents. */
export const stockInLists = (service: InventoryService, labels: Partial<ListLabels> = {}) =>
  Object.fromEntries(
    Object.entries(lists).map(([path, type]) => [path, stockInList(service, { ...stockInListOf(type), ...labels })]),
  )

/** Pages for receiving goods and putting them away. */
export const stockInScreens = (edition: StockInEdition, work: Work = () => import('./PlacedWork.vue')) => ({
  ...stockInLists(edition.service),
  'purchase/modify': screen(work, { edition }, stockInWork),
  'purchase/detail': screen(() => import('./StockInDetail.vue'), { edition }, stockInDetail),
  'receive/detail': screen(() => import('./ReceiveDetail.vue'), { edition }, receivedOrder),
  'scanIn/index': screen(() => import('./ScanIn.vue'), { edition }),
})
