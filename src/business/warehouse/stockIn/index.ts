/*
 * Turns a stock-in edition into its screens: a list for each document type, and the pages for
 * receiving, viewing and scanning goods. Each list combines the defaults of its type with the
 * given labels, which win because they are spread last. The work page can be swapped through
 * `work`, while the other components are fixed.
 */
import { screen } from '@/kit/pages/screens'
import type { ListLabels } from '../documents/useLabelScan'
import type { InventoryService, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { stockInListOf, type StockInListEdition } from './lists'

export { plainStockIn, type StockInEdition } from './edition'
export * from './lists'

/**
 * `never[]` accepts a component whatever its constructor takes, while `$props` demands that it has
 * an `edition` property of the right type.
 */
type Work = () => Promise<{ default: new (...given: never[]) => { $props: { edition: StockInEdition } } }>

export const stockInList = (service: InventoryService, list: StockInListEdition) =>
  screen(() => import('./StockInList.vue'), { list, service })

/**
 * An entry added here becomes a list page of its own: 'scrap/index' gives a list with the type
 * SCRAP_IN.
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

/** The screens on which goods are received and put away. Some editions' lists read other labels. */
export const stockInScreens = (
  edition: StockInEdition,
  labels: Partial<ListLabels> = {},
  work: Work = () => import('./PlacedWork.vue'),
) => ({
  ...Object.fromEntries(
    Object.entries(lists).map(([path, type]) => [path, stockInList(edition.service, { ...stockInListOf(type), ...labels })]),
  ),
  'purchase/modify': screen(work, { edition }, ['type']),
  'purchase/detail': screen(() => import('./StockInDetail.vue'), { edition }, ['item']),
  'receive/detail': screen(() => import('./ReceiveDetail.vue'), { edition }, ['item']),
  'scanIn/index': screen(() => import('./ScanIn.vue'), { edition }),
})
