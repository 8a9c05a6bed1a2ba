/*
 * Builds the purchasing pages of this edition from the classic ones. The edition object overrides
 * the service, the label readers and the way lines are built, and is handed both to the shared
 * pages and to the two pages replaced here.
 */
import { classicPurchasing, type PurchasingEdition } from '@/business/purchasing/edition'
import { arrivalDetail } from '@/business/purchasing/links'
import type { NewArrivalLine, OrderLine } from '@/business/purchasing/records'
import { purchasingScreens } from '@/business/purchasing/screens'
import { screen } from '@/kit/pages/screens'
import { readByCamera, readByKey } from './labels'
import { service } from './service'

const { openQuantity, newLine, addedLine } = classicPurchasing
/** Adds the batch numbers of the order line to an arrival line. */
const withBatch =
  <More extends unknown[]>(build: (line: OrderLine, ...more: More) => NewArrivalLine) =>
  (line: OrderLine, ...more: More) => ({ ...build(line, ...more), batchNo: line.batchNo, stoveBatchNo: line.stoveBatchNo })

const edition: PurchasingEdition = {
  ...classicPurchasing,
  service,
  readLabel: readByCamera,
  readKey: readByKey,
  // Becomes the query of the detail page, hence the text 'false' instead of a boolean.
  arrivalParams: ({ id, status, arrivalNo }) => ({ id, status, arrivalNo, isCreate: 'false' }),
  orderSearch: no => ({ searchKey: no }),
  proposedQuantity: openQuantity,
  newLine: withBatch(newLine),
  addedLine: withBatch(addedLine),
}

/**
 * The spread comes first, so the entries below win over shared pages with the same path.
 */
export default {
  ...purchasingScreens(edition),
  'purchaseArrival/chooseOrders': screen(() => import('./StockInChoice.vue'), { edition }),
  'purchaseArrival/detail': screen(() => import('./CountedArrival.vue'), { edition }, arrivalDetail),
}
